import { widthOf } from '../../pdf/box'
import { paragraphOf, type Line, type PageText } from '../../pdf/pageText'
import { paragraphsOf } from '../../pdf/paragraphs'
import { styleOf } from './textStyle'

/** A line that fills its column is text, unless it is so much larger or smaller, in sizes of the text. */
const FULL_LINE = 0.5
const SHORT_LINE = 0.2

/**
 * Whoever reads the letters of a scanned page measures each line by itself, so that the lines of one paragraph
 * differ in size. They get the size of the running text again.
 */
export function withEvenSizes(texts: PageText[]): PageText[] {
  const lines = texts.flatMap(linesOf)
  if (!isFromScan(lines)) return texts
  const { size, columnWidth } = styleOf(lines)
  const evened = (line: Line): Line => {
    const isFull = widthOf(line.box) > columnWidth * 0.9
    const difference = Math.abs(line.size - size) / size
    return difference < (isFull ? FULL_LINE : SHORT_LINE) ? { ...line, size } : line
  }
  return texts.map((text) => ({
    ...text,
    paragraphs: (paragraphsOf(linesOf(text).map(evened)) as Line[][]).map(paragraphOf),
  }))
}

const linesOf = ({ paragraphs }: PageText): Line[] => paragraphs.flatMap(({ lines }) => lines)

/** All of its text has one font, in many sizes. */
const isFromScan = (lines: Line[]): boolean =>
  new Set(lines.flatMap(({ pieces }) => pieces.map(({ font }) => font))).size === 1 &&
  new Set(lines.map(({ size }) => Math.round(size))).size > 4
