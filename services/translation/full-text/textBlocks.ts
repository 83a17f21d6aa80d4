import { joinPieces, type TextLine } from '../../library/pdf/pageText'
import type { Drawing, Piece } from '../../library/pdf/textPainter'

/** A paragraph, a heading or a caption as it stands on a page, in page units. */
export interface TextBlock {
  text: string
  left: number
  right: number
  /** The first and the last baseline. */
  top: number
  bottom: number
  size: number
  color: string
  /** What draws it. */
  drawings: Set<Drawing>
}

/** The texts of a page that can be taken out of it, in the order of their drawing: column by column. */
export const textBlocks = (pieces: Piece[]): TextBlock[] => separable(allTextBlocks(pieces))

/** Also those that can't be taken out, such as the texts in forms. */
export function allTextBlocks(pieces: Piece[]): TextBlock[] {
  const lines = joinPieces(pieces.filter(({ isVisible }) => isVisible))
  return paragraphsOf(lines).map(blockOf)
}

/** Puts together the lines of each paragraph, heading and caption. */
export function paragraphsOf(lines: TextLine[]): TextLine[][] {
  const groups: TextLine[][] = []
  for (const line of lines) {
    const group = groups.at(-1)
    if (group && continues(group, line)) group.push(line)
    else groups.push([line])
  }
  return groups
}

/** Begins the list of works at the end of a paper. */
export const referencesHeading = /^(?:\d+\.? )?(?:references|bibliography|参考文献)$/i
const listItem = /^(?:\d+(?:\.\d+)*\.? \p{Lu}|[•\u2013-] |\[\d+\])/u
const near = (one: number, other: number, distance: number) => Math.abs(one - other) < distance

function continues(group: TextLine[], next: TextLine): boolean {
  const last = group[group.length - 1]
  const { size } = last
  const step = last.y - next.y
  if (!near(size, next.size, size * 0.1) || step < size * 0.7 || step > size * 1.7) return false

  // A heading in bold letters, and points of a list.
  if (last.font !== next.font && last.end < next.end - size * 2) return false
  if (referencesHeading.test(next.text)) return false
  if (listItem.test(group[0].text) && listItem.test(next.text)) return false

  const right = Math.max(...group.map(({ end }) => end))
  const isCentred = near(last.x + last.end, next.x + next.end, size) && !near(last.x, next.x, 1)
  if (isCentred) return true
  // The first line may stand further in than the others, or further out.
  const isAligned =
    group.length > 1 ? near(last.x, next.x, size * 0.7) : near(last.x, next.x, size * 3)
  const isIndented = next.x - last.x > size * 0.7
  const isEnded = /[.!?:。！？：]$/.test(last.text) && last.end < right - size * 2
  return isAligned && !isIndented && !isEnded
}

/** The running text of a paragraph, without the hyphens at the ends of its lines. */
export const textOfLines = (lines: TextLine[]): string =>
  lines.map(({ text }) => text).reduce(joinLines)

function blockOf(lines: TextLine[]): TextBlock {
  const pieces = lines.flatMap((line) => line.pieces)
  const [first] = lines
  return {
    text: textOfLines(lines),
    left: Math.min(...lines.map(({ x }) => x)),
    right: Math.max(...lines.map(({ end }) => end)),
    top: first.y,
    bottom: lines[lines.length - 1].y,
    size: first.size,
    color: first.color,
    drawings: new Set(pieces.flatMap(({ drawing }) => drawing ?? [])),
  }
}

export function joinLines(text: string, next: string): string {
  if (/\p{L}-$/u.test(text) && /^\p{Ll}/u.test(next)) return text.slice(0, -1) + next
  const isChinese = /[\u3000-\u9fff\uff00-\uffef]$/.test(text) && /^[\u3000-\u9fff]/.test(next)
  return text + (isChinese ? '' : ' ') + next
}

/** Some programs draw cells of a table, or both columns, at once: one cannot go without the other. */
function separable(blocks: TextBlock[]): TextBlock[] {
  const users = new Map<Drawing, number>()
  for (const drawing of blocks.flatMap(({ drawings }) => [...drawings])) {
    users.set(drawing, (users.get(drawing) ?? 0) + 1)
  }
  return blocks.filter(
    ({ drawings }) => drawings.size && [...drawings].every((drawing) => users.get(drawing) === 1),
  )
}
