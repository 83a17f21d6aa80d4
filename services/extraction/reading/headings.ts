import { isReferences, isUsualHeading } from '../paperHeadings'
import { heightOf, sharedHeight, sharedWidth, widthOf, type Box } from './box'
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
    !/[.,;:，。；：]$/.test(text) &&
    !/^(?:key\s?words|arxiv|contents$|关键词)/i.test(text)
  /** In a table of contents, that of its page stands at the end of the same line, or of the next. */
  const hasPageNumber = ({ box }: Paragraph, others: Paragraph[]) =>
    others.some(
      (other) =>
        /^\d+$/.test(other.text) &&
        other.box.left > box.right &&
        sharedHeight(other.box, { ...box, bottom: box.bottom + style.size }) > style.size / 2 &&
        columnOf(other.box, style)?.left === columnOf(box, style)?.left,
    )
  const areInTwoColumns = (one: Box, other: Box) => {
    const [column, next] = [columnOf(one, style), columnOf(other, style)]
    const isBesideAll = one.right < Math.min(...style.columns)
    return isBesideAll || (column && next && column.left !== next.left)
  }
  const isAlone = (paragraph: Paragraph, others: Paragraph[]) =>
    !others.some(
      ({ box }) =>
        box !== paragraph.box &&
        sharedHeight(box, paragraph.box) > heightOf(paragraph.box) / 2 &&
        // A column of text beside it is farther away than its own width.
        sharedWidth(box, paragraph.box) > -style.size * 6 &&
        !areInTwoColumns(box, paragraph.box) &&
        widthOf(box) < style.columnWidth * 0.6,
    )
  // Lists of commands hold such words as well.
  const isUsual = ({ text }: Paragraph) => !/^\p{Ll}/u.test(text) && isUsualHeading(text)
  const named = (paragraph: Paragraph) => numbered.test(paragraph.text) || isUsual(paragraph)

  const separated = pages.map((paragraphs) =>
    paragraphs.flatMap((paragraph) => splitOff(paragraph, style.fonts)),
  )
  const possible = separated.map((paragraphs) =>
    paragraphs.filter(
      (paragraph) =>
        isShort(paragraph) &&
        paragraph.size > style.size * 0.9 &&
        isAlone(paragraph, paragraphs) &&
        !hasPageNumber(paragraph, paragraphs),
    ),
  )
  const styles = new Map<string, { named: number; numbered: number; all: number }>()
  for (const paragraph of possible.flat()) {
    if (isBody(paragraph) && !isCapital(paragraph.text)) continue
    const count = styles.get(styleOf(paragraph)) ?? { named: 0, numbered: 0, all: 0 }
    count.all++
    if (named(paragraph)) count.named++
    if (numbered.test(paragraph.text)) count.numbered++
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
    if (count && count.numbered > count.all / 2) return named(paragraph)
    const isLarger = paragraph.size > style.size * 1.05 && isAtEdge(paragraph)
    return Boolean(count?.named) || (!areNumbered && isLarger)
  }

  const found = withoutLists(
    possible.map((paragraphs) => paragraphs.filter(isHeading)),
    styleOf,
  )
  return {
    headings: withLevels(found),
    separated,
    rest: separated.map((paragraphs, page) =>
      paragraphs.filter((one) => !found[page].includes(one)),
    ),
  }
}

/**
 * Authors' addresses before the abstract and works behind the references are numbered as headings are. The
 * works are set in another way.
 */
function withoutLists(pages: Paragraph[][], styleOf: (paragraph: Paragraph) => string) {
  const all = pages.flat()
  const abstract = all.findIndex(({ text }) => /^(?:abstract|摘\s*要)$/i.test(text))
  // They stand in the table of contents, too.
  const last = all.findLast(({ text }) => isReferences(text))
  const references = all.findIndex(
    (one) => last && isReferences(one.text) && styleOf(one) === styleOf(last),
  )
  const styles = new Set(all.slice(0, references + 1).map(styleOf))
  const isListed = (paragraph: Paragraph) => {
    const index = all.indexOf(paragraph)
    if (index < abstract) return numbered.test(paragraph.text)
    return (
      references >= 0 &&
      index > references &&
      !isUsualHeading(paragraph.text) &&
      !styles.has(styleOf(paragraph))
    )
  }
  return pages.map((paragraphs) => paragraphs.filter((paragraph) => !isListed(paragraph)))
}

const isCapital = (text: string) => /\p{Lu}{3}/u.test(text) && !/\p{Ll}{2}/u.test(text)

/** A heading may stand above another, or above its text, as near as the lines of a paragraph. */
function splitOff(paragraph: Paragraph, bodyFonts: Set<string>): Paragraph[] {
  const { lines } = paragraph
  const [{ text, font }] = lines
  const isNumbered = numbered.test(text)
  const isUsual = /^\p{Lu}/u.test(text) && isUsualHeading(text)
  const isInOwnFont = bodyFonts.size > 0 && !bodyFonts.has(font)
  const ends = [
    isNumbered || isUsual ? lines.findIndex(({ text }) => !isCapital(text)) : 0,
    isNumbered && isInOwnFont ? lines.findIndex(({ font }) => bodyFonts.has(font)) : 0,
    isUsual ? 1 : 0,
  ]
  const end = ends.find((end) => end > 0) ?? 0
  if (!end || end === lines.length) return [paragraph]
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
