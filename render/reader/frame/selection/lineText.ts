import { normalizeUnicode } from 'pdfjs-dist'
import { readLine } from '../../../core/text/printedLine'
import { characterForBlank, usualSigns } from '../../../core/text/printedText'
import type { PrintedRun } from './printedRuns'
import type { TextLine } from './textLines'

/** A text as one reads it. */
export interface ReadText {
  text: string
  /** For each of its signs, where the one that it comes from stands in the text of the page. */
  places: number[]
}

const known = new WeakMap<TextLine<PrintedRun>, ReadText>()

export function readTextOf(line: TextLine<PrintedRun>): ReadText {
  let text = known.get(line)
  if (!text) known.set(line, (text = read(line.runs)))
  return text
}

/** Blanks come and go, but the signs stand in the same order in both texts: so they are counted. */
function read(runs: PrintedRun[]): ReadText {
  const text = readLine(
    runs.map(({ printed, left, right, size }) => ({ text: printed, x: left, end: right, size })),
  )
  const stored = runs.flatMap(({ text, place }) =>
    text.split('').map((sign, index) => ({ sign, place: place + index })),
  )
  const line = stored.map(({ sign }) => sign).join('')
  const blanks = new Set([...line.matchAll(characterForBlank)].map(({ index }) => index))
  const origins = stored.flatMap(({ sign, place }, index) =>
    new Array<number>(blanks.has(index) ? 0 : countOf(sign)).fill(place),
  )
  const places: number[] = []
  let count = 0
  for (const sign of text) {
    const place = origins[Math.min(count, origins.length - 1)]
    for (let unit = 0; unit < sign.length; unit++) places.push(place)
    count += countOf(sign)
  }
  return { text, places }
}

const counts = new Map<string, number>()

/** How many signs it takes, with its accents apart. */
function countOf(sign: string): number {
  let count = counts.get(sign)
  if (count === undefined) {
    count = usualSigns(normalizeUnicode(sign)).normalize('NFD').replace(/\s/g, '').length
    counts.set(sign, count)
  }
  return count
}
