import type { TextContent, TextItem } from 'pdfjs-dist/types/src/display/api'
import type { PrintedPiece } from '../../../core/text/printedLine'
import { withTrueWidths } from '../../../core/text/wideLetters'
import type { PageRect } from '../../annotation'
import type { Point, TextRun } from './textLines'

/** A text as the file draws it. */
export interface PrintedRun extends TextRun {
  /** How much stands before it in the text of its page. */
  place: number
  /** What it looks like: some presses show only by the distance of their letters where a word ends. */
  printed: string
}

/** Letters reach so far above and below their line, in sizes of the text. */
const ASCENT = 0.85
const DESCENT = 0.2

/** Characters whose steps are a smaller part of their width than this lie over each other. */
const OVERLAPPING = 0.85

/** All texts of a page, in the order in which it is drawn. */
export function printedRuns({ items, styles }: TextContent): PrintedRun[] {
  const texts = items.filter((item): item is TextItem => 'str' in item)
  const angles = texts.map(({ transform: [a, b], fontName }) => {
    const turn = (Math.atan2(-b, a) * 180) / Math.PI + (styles[fontName]?.vertical ? 90 : 0)
    return (Math.round(turn) + 360) % 360
  })
  const pieces = texts.map(({ str, transform, width, height, fontName }, index): PrintedPiece => {
    const [, , c, d, left, bottom] = transform as number[]
    const [x, y] = asRead([left, bottom], angles[index])
    const length = styles[fontName]?.vertical ? height : width
    return { text: str, x, y: -y, end: x + length, size: Math.hypot(c, d), font: fontName }
  })
  const shown = withTrueWidths(withTrueSizes(pieces))
  let place = 0
  return shown.map(({ text: printed, x, y, end, size }, index) => {
    const { text } = pieces[index]
    place += text.length
    return {
      ...{ text, printed, size, angle: angles[index], place: place - text.length },
      ...{ left: x, top: -y - size * ASCENT, right: end, bottom: -y + size * DESCENT },
    }
  })
}

/** How far along its line and how far down the text a point of the page lies, for text of an angle; and back. */
export function asRead([x, y]: Point, angle: number): Point {
  const turn = (angle * Math.PI) / 180
  const [along, across] = [Math.cos(turn), Math.sin(turn)]
  return [x * along - y * across, -x * across - y * along]
}

/** The same for a box. */
export function turned([x1, y1, x2, y2]: PageRect, angle: number): PageRect {
  const [one, other] = [asRead([x1, y1], angle), asRead([x2, y2], angle)]
  return [
    Math.min(one[0], other[0]),
    Math.min(one[1], other[1]),
    Math.max(one[0], other[0]),
    Math.max(one[1], other[1]),
  ]
}

/** A font whose characters lie over each other draws them smaller than it tells. */
function withTrueSizes(pieces: PrintedPiece[]): PrintedPiece[] {
  const steps = new Map<string, number[]>()
  for (const [index, { text, x, y, end, font }] of pieces.entries()) {
    const next = pieces[index + 1]
    if (!/^\p{Script=Han}$/u.test(text) || next?.y !== y || next.x <= x) continue
    if (!steps.has(font)) steps.set(font, [])
    steps.get(font)!.push((next.x - x) / (end - x))
  }
  const scales = new Map(
    [...steps].map(([font, parts]) => [font, parts.sort((one, other) => one - other)[parts.length >> 1]]),
  )
  return pieces.map((piece) => {
    const scale = Math.min(1, scales.get(piece.font) ?? 1)
    if (scale > OVERLAPPING) return piece
    return { ...piece, size: piece.size * scale, end: piece.x + (piece.end - piece.x) * scale }
  })
}
