import { isUsualHeading } from '../paperHeadings'
import {
  around,
  heightOf,
  overlaps,
  sharedHeight,
  sharedWidth,
  widthOf,
  type Box,
} from '../../pdf/box'
import { startsWithLabel, takeCaptions, type Caption } from './captions'
import { findHeadings, type Heading } from './headings'
import { paragraphOf, type Line, type PageText, type Paragraph } from '../../pdf/pageText'
import { withEvenSizes } from './scannedText'
import { columnOf, isSetAsBody, styleOf, type TextStyle } from './textStyle'

export interface PageLayout extends Omit<PageText, 'paragraphs'> {
  captions: Caption[]
  headings: Heading[]
  /** Running text, in the order of its drawing. */
  prose: Paragraph[]
  /** Everything else: formulas, cells of tables, words in drawings. */
  others: Paragraph[]
  /** What stands in the margins of page after page. */
  margins: Box[]
  /** All of it in the order of its drawing, which is mostly that of reading. */
  order: Paragraph[]
}

export interface Layout {
  pages: PageLayout[]
  style: TextStyle
}

/** Tells the running text of a document from its captions and from what stands in drawings and tables. */
export function layoutOf(read: PageText[]): Layout {
  const evened = withEvenSizes(read)
  const texts = evened ?? read
  const { pages, margins } = withoutMargins(texts)
  const found = styleOf(pages.flat().flatMap(({ lines }) => lines))
  const style = evened ? { ...found, fonts: new Set<string>(), isScan: true } : found
  const { captions, remaining } = takeCaptions(pages, style)
  const { headings, separated, rest } = findHeadings(remaining, style)
  return {
    style,
    pages: texts.map(({ width, height, rotation }, index) => ({
      ...{ width, height, rotation },
      captions: captions[index],
      headings: headings[index],
      margins: margins[index],
      order: separated[index],
      ...takeProse(rest[index], style),
    })),
  }
}

function takeProse(paragraphs: Paragraph[], style: TextStyle) {
  const lines = paragraphs.flatMap(({ lines }) => lines)
  const sure = paragraphs.filter((paragraph) => isProse(paragraph, lines, style))
  // Raised signs and formulas within the lines. Large brackets hang below their place, into a formula.
  const belongs = (paragraph: Paragraph) =>
    sure.includes(paragraph) ||
    (!/^[([{|}\])]$/.test(paragraph.text) &&
      sure.some(
        ({ box }) =>
          overlaps(box, paragraph.box) &&
          sharedHeight(box, paragraph.box) > heightOf(paragraph.box) * 0.3 &&
          sharedWidth(box, paragraph.box) > widthOf(paragraph.box) * 0.5,
      ))
  return {
    prose: paragraphs.filter(belongs),
    others: paragraphs.filter((paragraph) => !belongs(paragraph)),
  }
}

function isProse(paragraph: Paragraph, all: Line[], style: TextStyle): boolean {
  const { text, lines, size, box } = paragraph
  const letters = (text.match(/\p{L}/gu)?.length ?? 0) / text.replace(/\s/g, '').length
  const isFull = lines.filter(({ box }) => widthOf(box) > style.columnWidth * 0.95).length > 1
  if (letters < (isFull ? 0.35 : 0.6)) return false
  const inRows = lines.filter((line) => all.some((other) => isBeside(line, other, style)))
  if (inRows.length > lines.length / 2) return false

  const widest = Math.max(...lines.map(({ box }) => widthOf(box)))
  if (lines.length > 1 && widest > style.columnWidth * 0.7) return true
  if (!isSetAsBody(paragraph, style)) return false
  // Short paragraphs, and the end of one from the column before.
  const isAtEdge = style.columns.some((left) => Math.abs(box.left - left) < size * 2.2)
  const isSentence = /[.:;?!。：；？！]$/.test(text)
  return widest > style.columnWidth * 0.6 || (isAtEdge && isSentence) || lines.length > 2
}

/** Whether two lines stand in one row of a table: apart from each other, but not in two columns of text. */
function isBeside(line: Line, other: Line, style: TextStyle): boolean {
  if (sharedHeight(line.box, other.box) < heightOf(line.box) / 2) return false
  if (sharedWidth(line.box, other.box) > -line.size) return false
  const column = columnOf(line.box, style)?.left
  const otherColumn = columnOf(other.box, style)?.left
  return column === undefined || otherColumn === undefined || column === otherColumn
}

/** Some journals give each figure and table an address, and print it below. */
const address = /^(?:https?:\/\/(?:dx\.)?doi\.org\/|doi:\s?10\.)\S+$/i

/** Drawings at the top of page after page begin with an "a" in their corner. */
const panelLetter = /^\(?\p{L}\)?$/u

const linesOf = ({ paragraphs }: PageText): Line[] => paragraphs.flatMap(({ lines }) => lines)

/** Running heads and feet stand in these shares of a page. */
const MARGIN = 0.12

/** Tables stand at the top of page after page, too. */
const isInMargin = ({ text, box: { top, bottom } }: Line, height: number) =>
  !startsWithLabel(text) &&
  !panelLetter.test(text) &&
  (bottom < height * MARGIN || top > height * (1 - MARGIN))

function recurringLines(texts: PageText[]): Line[][] {
  const keyOf = ({ text, box }: Line) =>
    `${text.replace(/\d+/g, '#').slice(0, 40)} ${Math.round(box.top / 4)}`
  const counts = new Map<string, number>()
  for (const text of texts) {
    const inMargin = linesOf(text).filter((line) => isInMargin(line, text.height))
    // The same value may stand in several cells of a row.
    for (const key of new Set(inMargin.map(keyOf))) counts.set(key, (counts.get(key) ?? 0) + 1)
  }
  const heads = texts.map(headOf)
  return texts.map((text, index) => {
    const inMargin = linesOf(text).filter((line) => isInMargin(line, text.height))
    const sure = [
      ...inMargin.filter((line) => counts.get(keyOf(line))! > Math.max(2, texts.length * 0.3)),
      ...(isRunning(heads[index], heads) ? heads[index] : []),
    ]
    return [
      // The names of chapters change from page to page.
      ...inMargin.filter(
        (one) =>
          sure.includes(one) ||
          (!isUsualHeading(one.text) &&
            sure.some(({ box }) => Math.abs(box.top - one.box.top) < 3)),
      ),
      ...linesOf(text).filter(({ text }) => address.test(text)),
    ]
  })
}

/** The first row of a page, if it stands in the margin and apart from the text. */
function headOf(text: PageText): Line[] {
  const lines = linesOf(text)
  const top = Math.min(...lines.map(({ box }) => box.top))
  const head = lines.filter(({ box, size }) => box.top < top + size / 2)
  const { bottom } = around(head.map(({ box }) => box))
  const isApart = !lines.some(
    (line) => !head.includes(line) && line.box.top < bottom + line.size * 0.8,
  )
  return isApart && head.every((line) => isInMargin(line, text.height)) ? head : []
}

/** Whatever they say, running heads stand at one height on most pages. The first one has another. */
function isRunning([line]: Line[], heads: Line[][]): boolean {
  const alike = heads.filter(
    ([other]) => line && other && Math.abs(line.box.top - other.box.top) < line.size / 2,
  )
  return alike.length > Math.max(2, heads.length / 2)
}

/** Takes out titles, numbers and notices that stand in the same place on page after page. */
function withoutMargins(texts: PageText[]) {
  const recurring = recurringLines(texts)

  const pages = texts.map(({ paragraphs }, index) =>
    paragraphs.flatMap(({ lines }) => {
      const kept = lines.filter((line) => !recurring[index].includes(line))
      return kept.length ? [paragraphOf(kept)] : []
    }),
  )
  // Rules and emblems stand beside them.
  const edges = pages.map((paragraphs) => around(paragraphs.map(({ box }) => box)))
  const inner = edges.slice(1).filter(({ top }) => Number.isFinite(top))
  const { left, top, right, bottom } = around(inner)
  const margins = texts.map(({ width, height }, index) => {
    const all = { left: 0, right: width }
    const numbers = recurring[index].map(({ box }) => box)
    return [
      ...numbers,
      ...(left < width * 0.2 && numbers.some((box) => box.right < left)
        ? [{ left: 0, top: 0, right: left - 3, bottom: height }]
        : []),
      ...(right > width * 0.8 && numbers.some((box) => box.left > right)
        ? [{ left: right + 3, top: 0, right: width, bottom: height }]
        : []),
      ...(index && top < height * 0.2 ? [{ ...all, top: 0, bottom: top - 3 }] : []),
      ...(index && bottom > height * 0.8 ? [{ ...all, top: bottom + 3, bottom: height }] : []),
    ]
  })
  return { pages, margins }
}
