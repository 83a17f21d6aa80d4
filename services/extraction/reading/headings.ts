import { isOpening, isReferences, isUsualHeading } from '../paperHeadings'
import { heightOf, sharedHeight, sharedWidth, widthOf, type Box } from './box'
import { columnOf, hasFont, isSetAsBody, type TextStyle } from './layout'
import { paragraphOf, partOf, type Line, type Paragraph } from './pageText'

export interface Heading extends Paragraph {
  /** From 1 on. */
  level: number
}

const numbered =
  /^(?:(?<number>\d{1,2}(?:\.\d{1,2}){0,3})[.．、]?|(?<roman>[IVX]{1,5})\.|(?<letter>[A-H])\.|第[一二三四五六七八九十\d]+[章节]|(?<chinese>[一二三四五六七八九十]+)、)(?:\s*(?=\p{Script=Han})|(?<=[.、])(?=\p{Lu})|\s+(?=\p{Lu}))/u

const styleOf = ({ font, size }: Paragraph) => `${font} ${size.toFixed(1)}`

/** Takes the headings out of the paragraphs of a document's pages. */
export function findHeadings(pages: Paragraph[][], style: TextStyle) {
  const isBody = (paragraph: Paragraph) =>
    style.fonts.size > 0 && isSetAsBody(paragraph, style) && !isCapital(paragraph.text)
  // Lists of commands hold such words as well.
  const isUsual = ({ text }: Paragraph) => !/^\p{Ll}/u.test(text) && isUsualHeading(text)
  /** The number says enough: "2.1 数据来源" may be set as the text is. */
  const isPart = ({ text, box }: Paragraph) =>
    /^\d+\.\d/.test(text) && numbered.test(text) && widthOf(box) < style.columnWidth * 0.6

  const separated = pages.map((paragraphs) =>
    joinHanging(
      paragraphs.flatMap((paragraph) => splitOff(paragraph, style.fonts)),
      style,
    ),
  )
  const possible = separated.map((paragraphs) =>
    paragraphs.filter(
      (paragraph) =>
        isShort(paragraph) &&
        (isUsual(paragraph) || isPart(paragraph) || !isBody(paragraph)) &&
        isUnfilled(paragraph, style) &&
        isAlone(paragraph, paragraphs, style) &&
        !hasPageNumber(paragraph, paragraphs, style),
    ),
  )
  const belowOf = new Map(
    possible.flatMap((paragraphs, page) =>
      paragraphs.map((one) => [one, nearestBelow(one, separated[page], style)] as const),
    ),
  )
  const isLeading = (paragraph: Paragraph) => {
    const below = belowOf.get(paragraph)
    return below && leads(paragraph, below, style)
  }
  const isLarge = ({ size }: Paragraph) => size > style.size * 0.88
  const isNamed = (paragraph: Paragraph) =>
    isLarge(paragraph) && (numbered.test(paragraph.text) || isUsual(paragraph))
  const styles = new Map<string, { all: number; leading: number; sure: number }>()
  for (const paragraph of possible.flat()) {
    const count = styles.get(styleOf(paragraph)) ?? { all: 0, leading: 0, sure: 0 }
    count.all++
    if (isLeading(paragraph)) count.leading++
    if (isLeading(paragraph) || isNamed(paragraph)) count.sure++
    styles.set(styleOf(paragraph), count)
  }
  const isHeading = (paragraph: Paragraph) => {
    const { all, leading, sure } = styles.get(styleOf(paragraph))!
    return (
      isLeading(paragraph) ||
      leading > all / 2 ||
      (isNamed(paragraph) && (isUsual(paragraph) || sure > all / 2))
    )
  }
  /** Above the first part of a section stands the heading of the section. */
  const isAboveHeading = (paragraph: Paragraph) => {
    const below = belowOf.get(paragraph)
    return below && belowOf.has(below) && isHeading(below) && paragraph.size > below.size * 1.05
  }

  const found = withoutLists(
    possible.map((paragraphs) => paragraphs.filter((one) => isHeading(one) || isAboveHeading(one))),
  )
  return {
    headings: withLevels(found),
    separated,
    rest: separated.map((paragraphs, page) =>
      paragraphs.filter((one) => !found[page].includes(one)),
    ),
  }
}

const isShort = ({ lines, text }: Paragraph) =>
  lines.length < 4 &&
  text.length < 150 &&
  (numbered.test(text) || /^[\p{Lu}\p{Lo}]/u.test(text)) &&
  /\p{L}{2}|\p{Lo} \p{Lo}/u.test(text) &&
  !/[.,;:，。；：]$|[=∑√\u{1d400}-\u{1d7ff}]|(?:[.·…]\s?){4}/u.test(text) &&
  !/^(?:key\s?words|arxiv|contents$|received|关键词|目\s*录)/i.test(text)

/** What fills its line as the text does goes on in the next. */
const isUnfilled = ({ lines }: Paragraph, { fonts, columnWidth }: TextStyle) =>
  widthOf(lines.at(-1)!.box) < columnWidth * 0.9 ||
  (fonts.size > 0 && !lines.some(({ pieces }) => hasFont(pieces, fonts)))

/** In a table of contents, that of its page stands at the end of the same line, or of the next. */
const hasPageNumber = ({ box }: Paragraph, others: Paragraph[], style: TextStyle) =>
  others.some(
    (other) =>
      /^\d+$/.test(other.text) &&
      other.box.left > box.right &&
      sharedHeight(other.box, { ...box, bottom: box.bottom + style.size }) > style.size / 2 &&
      columnOf(other.box, style)?.left === columnOf(box, style)?.left,
  )

/** Whether it is no part of a line, and nothing stands beside it as the next cell of a table does. */
const isAlone = ({ box, size, text }: Paragraph, others: Paragraph[], style: TextStyle) =>
  !others.some((other) => {
    const gap = -sharedWidth(other.box, box)
    if (sharedHeight(other.box, box) < heightOf(box) / 2 || gap < -size / 4) return false
    // A named one may stand before its text.
    if (gap < size * 0.8) return !numbered.test(text) && !isUsualHeading(text)
    return (
      // A column of text beside it is farther away than its own width.
      gap < style.size * 6 &&
      other.lines.length < 5 &&
      !areInTwoColumns(other.box, box, style) &&
      widthOf(other.box) < style.columnWidth * 0.6
    )
  })

function areInTwoColumns(one: Box, other: Box, style: TextStyle) {
  const [column, next] = [columnOf(one, style), columnOf(other, style)]
  const isBesideAll = one.right < Math.min(...style.columns)
  return isBesideAll || (column && next && column.left !== next.left)
}

/** What follows in the same column, unless it is far away. */
function nearestBelow({ box, size }: Paragraph, others: Paragraph[], style: TextStyle) {
  const column = columnOf(box, style) ?? box
  const below = others.filter(
    (other) =>
      other.box.top > box.bottom - size / 2 &&
      other.box.top < box.bottom + style.size * 2.5 &&
      sharedWidth(other.box, column) > 0,
  )
  const top = Math.min(...below.map(({ box }) => box.top))
  // The number or the mark of a first point stands before its text.
  return below
    .filter(({ box }) => box.top < top + size / 2)
    .toSorted((one, other) => widthOf(other.box) - widthOf(one.box))
    .at(0)
}

/** The further lines of a numbered heading, or of a point in a list, may stand further in. */
function joinHanging(paragraphs: Paragraph[], style: TextStyle): Paragraph[] {
  const joined: Paragraph[] = []
  for (const paragraph of paragraphs) {
    const last = joined.at(-1)
    const goesOn =
      last &&
      numbered.test(last.text) &&
      !numbered.test(paragraph.text) &&
      isCapital(paragraph.text) === isCapital(last.text) &&
      (last.font === paragraph.font || !style.fonts.size) &&
      paragraph.size < last.size * 1.05 &&
      paragraph.box.left > last.box.left + 2 &&
      paragraph.box.top > last.box.top &&
      paragraph.box.top - last.box.bottom < last.size / 2
    if (goesOn) joined[joined.length - 1] = paragraphOf([...last.lines, ...paragraph.lines])
    else joined.push(paragraph)
  }
  return joined
}

/** Whether a line is set in another way than the running text below it. */
function leads(heading: Paragraph, text: Paragraph, style: TextStyle): boolean {
  // What stands in small print in a paper is about its making.
  const isText =
    (text.size > style.size * 0.87 || isUsualHeading(heading.text)) &&
    widthOf(text.box) > style.columnWidth * 0.6
  const isOther = style.fonts.size > 0 && heading.font !== text.font
  return isText && heading.size > text.size * (isOther ? 0.88 : 1.05)
}

/**
 * Before the abstract stand the title, the authors and their addresses. Works behind the references may be
 * numbered as headings are, but are set in another way.
 */
function withoutLists(pages: Paragraph[][]) {
  const all = pages.flat()
  const opening = all.findIndex(({ text }) => isOpening(text))
  const first = opening < all.length / 2 ? opening : 0
  // They stand in the table of contents, too.
  const last = all.findLast(({ text }) => isReferences(text))
  const references = all.findIndex(
    (one) => last && isReferences(one.text) && styleOf(one) === styleOf(last),
  )
  const styles = new Set(all.slice(0, references + 1).map(styleOf))
  const isListed = (paragraph: Paragraph) =>
    references >= 0 &&
    all.indexOf(paragraph) > references &&
    !isUsualHeading(paragraph.text) &&
    !styles.has(styleOf(paragraph))
  return pages.map((paragraphs) =>
    paragraphs.filter((paragraph) => all.indexOf(paragraph) >= first && !isListed(paragraph)),
  )
}

const isCapital = (text: string) => /\p{Lu}{3}/u.test(text) && !/\p{Ll}{2}/u.test(text)

/** A heading may stand above another, or above its text, as near as the lines of a paragraph. */
function splitOff(paragraph: Paragraph, bodyFonts: Set<string>): Paragraph[] {
  const { lines } = paragraph
  const [first] = lines
  const isUsual = /^\p{Lu}/u.test(first.text) && isUsualHeading(first.text)
  const ends = [
    numbered.test(first.text) || isUsual ? lines.findIndex(({ text }) => !isCapital(text)) : 0,
    lines.findIndex(({ pieces }) => hasFont(pieces, bodyFonts)),
    isUsual ? 1 : 0,
  ]
  const end = ends.find((end) => end > 0) ?? 0
  if (end && end < lines.length)
    return [paragraphOf(lines.slice(0, end)), paragraphOf(lines.slice(end))]
  const [heading, rest] = splitRunIn(first, bodyFonts)
  return heading ? [paragraphOf([heading]), paragraphOf([rest, ...lines.slice(1)])] : [paragraph]
}

/** The text may begin behind its heading: "2.1. Sites. The lakes are …". */
function splitRunIn(line: Line, bodyFonts: Set<string>): [Line | undefined, Line] {
  const at = line.pieces.findIndex((piece) => hasFont([piece], bodyFonts))
  if (at < 1) return [undefined, line]
  const heading = partOf(line, line.pieces.slice(0, at))
  const text = heading.text.replace(/\s*[.:：—–]$/, '')
  if (text === heading.text || !(numbered.test(text) || isUsualHeading(text)))
    return [undefined, line]
  return [{ ...heading, text }, partOf(line, line.pieces.slice(at))]
}

/**
 * Numbers tell the level. The others stand as high as numbered ones of their style, or by their size; at the
 * same size, the style of "Methods" is above the rest.
 */
function withLevels(pages: Paragraph[][]): Heading[][] {
  const all = pages.flat()
  const usual = new Set(all.filter(({ text }) => isUsualHeading(text)).map(styleOf))
  const rankOf = (paragraph: Paragraph) =>
    Math.round(paragraph.size) + (usual.has(styleOf(paragraph)) ? 0.5 : 0)
  const levels = new Map<string, number>()
  for (const paragraph of all) {
    const level = numberedLevel(paragraph.text)
    if (level) levels.set(styleOf(paragraph), level)
  }
  const others = all.filter((paragraph) => !levels.has(styleOf(paragraph)))
  const ranks = [...new Set(others.map(rankOf))].sort((one, other) => other - one)
  return pages.map((paragraphs) =>
    paragraphs.map((paragraph) => ({
      ...paragraph,
      level:
        numberedLevel(paragraph.text) ??
        levels.get(styleOf(paragraph)) ??
        1 + ranks.indexOf(rankOf(paragraph)),
    })),
  )
}

function numberedLevel(text: string): number | undefined {
  const { number, letter, roman, chinese } = numbered.exec(text)?.groups ?? {}
  if (number) return number.split('.').length
  return roman || chinese ? 1 : letter ? 2 : undefined
}
