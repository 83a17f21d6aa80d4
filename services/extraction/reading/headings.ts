import { isChinese } from '../../../render/core/text/printedText'
import { isAboutPaper, isOpening, isReferences, isUsualHeading } from '../paperHeadings'
import { heightOf, sharedHeight, sharedWidth, widthOf, type Box } from '../../pdf/box'
import { styleOf, withoutFalse } from './falseHeadings'
import { isChapterInChinese, numbered, numberedLevel } from './headingNumbers'
import { paragraphOf, type Line, type Paragraph } from '../../pdf/pageText'
import { isReadable } from '../readableText'
import { findRunIns, isAboutFile, isStatement } from './runInHeadings'
import { columnOf, hasFont, isNear, type TextStyle } from './textStyle'

export interface Heading extends Paragraph {
  /** From 1 on. */
  level: number
}

/** Takes the headings out of the paragraphs of a document's pages. */
export function findHeadings(pages: Paragraph[][], style: TextStyle) {
  const isBody = (paragraph: Paragraph) =>
    style.fonts.size > 0 &&
    isNear(paragraph.size, style.size) &&
    isInFont(paragraph, style.fonts) &&
    !isCapital(paragraph.text)
  // Lists of commands hold such words as well.
  const isUsual = ({ text }: Paragraph) => !/^\p{Ll}/u.test(text) && isUsualHeading(text)
  /** The number says enough: "2.1 数据来源" may be set as the text is. */
  const isPart = ({ text }: Paragraph) => /^\d+\.\s?\d/.test(text) && numbered.test(text)

  const parted = pages.map((paragraphs) =>
    paragraphs.flatMap((paragraph) => splitOff(paragraph, style.fonts)),
  )
  const runIns = findRunIns(parted, style)
  const isRunIn = new Set([...runIns.values()].map(([heading]) => heading))
  const separated = parted.map((paragraphs) =>
    joinHanging(
      paragraphs.flatMap((paragraph) => runIns.get(paragraph) ?? withTitleFont(paragraph, style)),
      style,
    ),
  )
  const possible = separated.map((paragraphs) =>
    paragraphs.filter(
      (paragraph) =>
        isRunIn.has(paragraph) ||
        (isShort(paragraph) &&
          (isUsual(paragraph) || isPart(paragraph) || !isBody(paragraph)) &&
          isUnfilled(paragraph, style) &&
          !goesOn(paragraph, paragraphs) &&
          isAlone(paragraph, paragraphs, style) &&
          !hasPageNumber(paragraph, paragraphs, style)),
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
    if (style.isScan) return isNamed(paragraph)
    return (
      isRunIn.has(paragraph) ||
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

  const likely = possible.map((paragraphs) =>
    paragraphs.filter((one) => isHeading(one) || isAboveHeading(one)),
  )
  const found = withoutFalse(likely, separated, style)
  return {
    headings: withLevels(found, isRunIn),
    separated,
    rest: separated.map((paragraphs, page) =>
      paragraphs.filter((one) => !found[page].includes(one)),
    ),
  }
}

/** A sentence, a formula, an address with its postal code, or the dots before the number of a page. */
const noHeading =
  /\d{6}$|[.,;:，。；：]$|\p{Script=Han}.*[，。；]|[=∑√\u{1d400}-\u{1d7ff}]|(?:[.·…⋯：。]\s?){4}/u

const isShort = ({ lines, text }: Paragraph) =>
  lines.length < 4 &&
  text.length < 150 &&
  // Other headings don't go on behind a sentence.
  (numbered.test(text) || /^(?!.*\p{Ll}{3}\. \p{Lu})[\p{Lu}\p{Lo}]/u.test(text)) &&
  /\p{L}{3}|\p{Lo} ?\p{Lo}/u.test(text) &&
  !noHeading.test(text) &&
  !/^(?:contents$|目\s*录)/i.test(text) &&
  !isAboutFile(text) &&
  !isStatement(text) &&
  isReadable(text)

/** What fills its line as the text does goes on in the next. */
const isUnfilled = (paragraph: Paragraph, { fonts, columnWidth }: TextStyle) =>
  widthOf(paragraph.lines.at(-1)!.box) < columnWidth * 0.9 ||
  (fonts.size > 0 && !isInFont(paragraph, fonts))

/** The number of a heading may be set as the text is. */
const isInFont = ({ lines, font, text }: Paragraph, fonts: Set<string>) =>
  numbered.test(text) ? fonts.has(font) : lines.some(({ pieces }) => hasFont(pieces, fonts))

/** What stands right below a text without an end, in the same font, is its next line. */
function goesOn({ box, font, size }: Paragraph, others: Paragraph[]): boolean {
  return others.some(
    (other) =>
      !isShort(other) &&
      other.lines.at(-1)!.pieces.at(-1)!.font === font &&
      !/[.:?!。：？！]$/.test(other.text) &&
      box.top > other.box.top &&
      box.top - other.box.bottom < size / 2 &&
      sharedWidth(other.box, box) > 0,
  )
}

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
  isOpening(text) ||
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

/** Numbered headings have the font of their title. The sign behind a heading is no part of it. */
function withTitleFont(paragraph: Paragraph, { fonts }: TextStyle): Paragraph {
  const { text, lines } = paragraph
  const name = text.replace(/\s*[:：]$/, '')
  if (name !== text && isUsualHeading(name)) return { ...paragraph, text: name }
  if (lines.length > 3 || !fonts.size || !numbered.test(text)) return paragraph
  const { font } = lines
    .flatMap(({ pieces }) => pieces)
    .reduce((one, other) => (other.text.length > one.text.length ? other : one))
  const isDotted = /^\d+\.\d/.test(text) && !fonts.has(font)
  return { ...paragraph, font, text: isDotted ? text.replace(/\.$/, '') : text }
}

/** In Chinese, the first line of a text stands further in as well, but below a heading that leaves room. */
const hasRoom = ({ lines, text, size }: Paragraph, style: TextStyle): boolean => {
  const { box } = lines.at(-1)!
  return isChinese(text) && (columnOf(box, style) ?? box).right - box.right > size * 3
}

/** The further lines of a numbered heading, or of a point in a list, may stand further in, or behind the number. */
function joinHanging(paragraphs: Paragraph[], style: TextStyle): Paragraph[] {
  const joined: Paragraph[] = []
  for (const paragraph of paragraphs) {
    const last = joined.at(-1)
    const isBehindNumber =
      last &&
      /^\d{1,2}(?:\.\d{1,2})*\.?$/.test(last.text) &&
      // Chinese characters have another font than their number.
      (last.font === paragraph.font || isChinese(paragraph.text)) &&
      ![last.font, paragraph.font].some((font) => style.fonts.has(font)) &&
      paragraph.box.left > last.box.right &&
      paragraph.box.left - last.box.right < last.size * 4 &&
      sharedHeight(paragraph.box, last.box) > last.size / 2
    const goesOn =
      last &&
      numbered.test(last.text) &&
      !numbered.test(paragraph.text) &&
      !hasRoom(last, style) &&
      isCapital(paragraph.text) === isCapital(last.text) &&
      (last.font === paragraph.font || !style.fonts.size) &&
      paragraph.size < last.size * 1.05 &&
      paragraph.box.left > last.box.left + 2 &&
      paragraph.box.top > last.box.top &&
      paragraph.box.top - last.box.bottom < last.size / 2
    if (goesOn || isBehindNumber)
      joined[joined.length - 1] = paragraphOf([...last.lines, ...paragraph.lines])
    else joined.push(paragraph)
  }
  return joined
}

/** Whether a line is set in another way than the running text below it. */
function leads(heading: Paragraph, text: Paragraph, style: TextStyle): boolean {
  // What stands in small print in a paper is about its making. Capitals are higher than other letters.
  const isText =
    (text.size > style.size * 0.87 || isUsualHeading(heading.text)) &&
    widthOf(text.box) > style.columnWidth * 0.6 &&
    !/^[a-z]{2}/.test(text.text)
  const isOther = style.fonts.size > 0 && heading.font !== text.font
  return (
    isText && heading.size > text.size * (isOther ? (isCapital(heading.text) ? 0.78 : 0.88) : 1.05)
  )
}

export const isCapital = (text: string) => /\p{Lu}{3}/u.test(text) && !/\p{Ll}{2}/u.test(text)

/** Whether "2.1 Sites" follows "2 Methods", or "1. 数据" a "（一）方法". */
function isFirstPart(text: string, above: string): boolean {
  const { number } = numbered.exec(text)?.groups ?? {}
  const outer = numbered.exec(above)?.groups
  return outer?.number ? number === `${outer.number}.1` : number === '1' && Boolean(outer?.second)
}

/** In Chinese, the heading of a part may be set as the text is, and stand right below the last sentence above it. */
function isPartBelow(lines: Line[]): boolean {
  const [above, last] = lines.slice(-2)
  return (
    last !== undefined &&
    /^\d+\.\d/.test(last.text) &&
    numbered.test(last.text) &&
    isChinese(last.text) &&
    /[。.]$/.test(above.text) &&
    !/[。，；.]/.test(last.text.replace(/^[\d.]+/, ''))
  )
}

/** A heading may stand above another, or above its text, as near as the lines of a paragraph. */
function splitOff(paragraph: Paragraph, bodyFonts: Set<string>): Paragraph[] {
  const { lines } = paragraph
  const [first] = lines
  const isUsual = /^\p{Lu}/u.test(first.text) && isUsualHeading(first.text)
  const isInBody = ({ pieces, text }: Line) =>
    hasFont(pieces.length > 1 && numbered.test(text) ? pieces.slice(1) : pieces, bodyFonts)
  const isAnew = (line: Line, index: number) => {
    const before = lines[index - 1]
    if (!before || !bodyFonts.size) return false
    if (isInBody(first)) return numbered.test(line.text) && !isInBody(line)
    if (index > 3) return false
    const start = line.pieces.find(({ text }) => /\p{L}/u.test(text)) ?? line.pieces[0]
    const fonts = before.pieces.map(({ font }) => font)
    return (
      bodyFonts.has(start.font) ||
      (!/^\p{Ll}/u.test(line.text) &&
        (!isNear(line.size, before.size) || !line.pieces.some(({ font }) => fonts.includes(font))))
    )
  }
  const ends = [
    lines.length > 1 && isFirstPart(lines[1].text, first.text) ? 1 : 0,
    isPartBelow(lines) ? lines.length - 1 : 0,
    numbered.test(first.text) || isUsual ? lines.findIndex(({ text }) => !isCapital(text)) : 0,
    lines.findIndex(isAnew),
    isUsual && !/^appendix/i.test(first.text) ? 1 : 0,
  ]
  const end = ends.find((end) => end > 0) ?? 0
  // No text begins with a small letter.
  return end && end < lines.length && !/^[a-z]{2}/.test(lines[end].text)
    ? [paragraphOf(lines.slice(0, end)), ...splitOff(paragraphOf(lines.slice(end)), bodyFonts)]
    : [paragraph]
}

/**
 * Numbers tell the level. The others stand as high as numbered ones of their style, or by their size; at the
 * same size, the style of "Methods" is above the rest. Those that run into their text are below the others.
 */
function withLevels(pages: Paragraph[][], isRunIn: Set<Paragraph>): Heading[][] {
  const all = pages.flat()
  const styleOf = ({ font, size, text }: Paragraph) =>
    `${font} ${size.toFixed(1)} ${/\p{Ll}/u.test(text) ? '' : 'capitals'}`
  const usual = new Set(all.filter(({ text }) => isUsualHeading(text)).map(styleOf))
  const rankOf = (paragraph: Paragraph) =>
    Math.round(paragraph.size) + (usual.has(styleOf(paragraph)) ? 0.5 : 0)
  const levels = new Map<string, number>()
  const hasChineseChapters = all.some(({ text }) => isChapterInChinese(text))
  const levelOf = (text: string) => numberedLevel(text, hasChineseChapters)
  for (const paragraph of all) {
    const level = levelOf(paragraph.text)
    if (level) levels.set(styleOf(paragraph), level)
  }
  const isTop = (paragraph: Paragraph) =>
    [isOpening, isReferences, isAboutPaper].some((isIt) => isIt(paragraph.text))
  const others = all.filter(
    (paragraph) =>
      (levels.get(styleOf(paragraph)) ?? 1) === 1 && !isTop(paragraph) && !isRunIn.has(paragraph),
  )
  const ranks = [...new Set(others.map(rankOf))].sort((one, other) => other - one)
  let above = 0
  return pages.map((paragraphs) =>
    paragraphs.map((paragraph) => {
      const own = levelOf(paragraph.text) ?? (isTop(paragraph) ? 1 : undefined)
      if (!own && isRunIn.has(paragraph)) return { ...paragraph, level: above + 1 }
      above = own ?? levels.get(styleOf(paragraph)) ?? 1 + ranks.indexOf(rankOf(paragraph))
      return { ...paragraph, level: above }
    }),
  )
}
