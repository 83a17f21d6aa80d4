import { isUsualHeading } from '../paperHeadings'
import { heightOf, sharedHeight, sharedWidth, widthOf } from './box'
import { columnOf, isSetAsBody, type TextStyle } from './layout'
import { paragraphOf, type Paragraph } from './pageText'

export interface Heading extends Paragraph {
  /** From 1 on. */
  level: number
}

const numbered =
  /^(?:(?<number>\d{1,2}(?:\.\d{1,2}){0,3})[.、]?|(?<roman>[IVX]{1,5})\.|(?<letter>[A-H])\.|第[一二三四五六七八九十\d]+[章节]|(?<chinese>[一二三四五六七八九十]+)、)(?:\s*(?=\p{Script=Han})|(?<=[.、])(?=\p{Lu})|\s+(?=\p{Lu}))/u

/** Takes the headings out of the paragraphs of a document's pages. */
export function findHeadings(pages: Paragraph[][], style: TextStyle) {
  const styleOf = ({ font, size }: Paragraph) => `${font} ${size.toFixed(1)}`
  const isBody = (paragraph: Paragraph) => style.fonts.size > 0 && isSetAsBody(paragraph, style)
  const isShort = ({ lines, text }: Paragraph) =>
    lines.length < 4 &&
    text.length < 150 &&
    /^(?=[\p{L}\p{N}]).*\p{L}{2}/u.test(text) &&
    !/[.,;:，。；：]$/.test(text)
  /** In a table of contents, that of its page stands at the end of the same line, or of the next. */
  const hasPageNumber = ({ box }: Paragraph, others: Paragraph[]) =>
    others.some(
      (other) =>
        /^\d+$/.test(other.text) &&
        other.box.left > box.right &&
        sharedHeight(other.box, { ...box, bottom: box.bottom + style.size }) > style.size / 2 &&
        columnOf(other.box, style)?.left === columnOf(box, style)?.left,
    )
  const isAlone = (paragraph: Paragraph, others: Paragraph[]) =>
    !others.some(
      ({ box }) =>
        box !== paragraph.box &&
        sharedHeight(box, paragraph.box) > heightOf(paragraph.box) / 2 &&
        // A column of text beside it is farther away than its own width.
        sharedWidth(box, paragraph.box) > -style.size * 6 &&
        widthOf(box) < style.columnWidth * 0.6,
    )
  // Lists of commands hold such words as well.
  const isUsual = ({ text }: Paragraph) => !/^\p{Ll}/u.test(text) && isUsualHeading(text)
  const named = (paragraph: Paragraph) => numbered.test(paragraph.text) || isUsual(paragraph)

  const separated = pages.map((paragraphs) => paragraphs.flatMap(splitOff))
  const possible = separated.map((paragraphs) =>
    paragraphs.filter(
      (paragraph) =>
        isShort(paragraph) &&
        paragraph.size > style.size * 0.9 &&
        isAlone(paragraph, paragraphs) &&
        !hasPageNumber(paragraph, paragraphs),
    ),
  )
  const styles = new Map<string, { named: number; all: number }>()
  for (const paragraph of possible.flat()) {
    if (isBody(paragraph) && !isCapital(paragraph.text)) continue
    const count = styles.get(styleOf(paragraph)) ?? { named: 0, all: 0 }
    count.all++
    if (named(paragraph)) count.named++
    styles.set(styleOf(paragraph), count)
  }
  const areNumbered = possible.flat().filter(({ text }) => numbered.test(text)).length > 3
  const isAtEdge = ({ box }: Paragraph) =>
    style.columns.some((left) => Math.abs(left - box.left) < 2)
  const isHeading = (paragraph: Paragraph) => {
    if (isUsual(paragraph)) return true
    if (isBody(paragraph) && !isCapital(paragraph.text)) return false
    const count = styles.get(styleOf(paragraph))
    // Where headings are numbered, the others in their style are something else.
    if (count && count.named > count.all / 2) return named(paragraph)
    const isLarger = paragraph.size > style.size * 1.05 && isAtEdge(paragraph)
    return Boolean(count?.named) || (!areNumbered && isLarger)
  }

  const found = possible.map((paragraphs) => paragraphs.filter(isHeading))
  return {
    headings: withLevels(found),
    separated,
    rest: separated.map((paragraphs, page) =>
      paragraphs.filter((one) => !found[page].includes(one)),
    ),
  }
}

const isCapital = (text: string) => /\p{Lu}{3}/u.test(text) && !/\p{Ll}{2}/u.test(text)

/** A centred heading in capitals stands like the first lines of the paragraph below it. */
function splitOff(paragraph: Paragraph): Paragraph[] {
  const { lines } = paragraph
  const end = lines.findIndex(({ text }) => !isCapital(text))
  if (end < 1 || !numbered.test(lines[0].text)) return [paragraph]
  return [paragraphOf(lines.slice(0, end)), paragraphOf(lines.slice(end))]
}

/** Numbers tell the level; where there are none, the size does. */
function withLevels(pages: Paragraph[][]): Heading[][] {
  const sizes = [...new Set(pages.flat().map(({ size }) => Math.round(size)))].sort(
    (one, other) => other - one,
  )
  return pages.map((paragraphs) =>
    paragraphs.map((paragraph) => {
      const { number, letter, roman } = numbered.exec(paragraph.text)?.groups ?? {}
      const level = number
        ? number.split('.').length
        : roman
          ? 1
          : letter
            ? 2
            : 1 + sizes.indexOf(Math.round(paragraph.size))
      return { ...paragraph, level }
    }),
  )
}
