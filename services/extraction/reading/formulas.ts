import { centreOf, isFunction, isTall, middleOf } from './atoms'
import {
  around,
  contains,
  overlaps,
  grown,
  heightOf,
  sharedHeight,
  sharedWidth,
  widthOf,
  type Box,
} from '../../pdf/box'
import type { Glyph, PageSigns } from '../../pdf/glyphs'
import { writeLatex } from './latex'
import type { PageLayout } from './layout'
import { orPicture } from './orPicture'
import { formulaNumber, type Line } from '../../pdf/pageText'
import type { TextStyle } from './textStyle'

/** A formula that stands by itself, with its number. */
export interface Formula {
  /** As printed, without its brackets. */
  number: string
  /** Without the number. */
  box: Box
  /** Empty where it can't be read surely. */
  latex: string
}

export const mayHoldFormula = ({ others, prose }: PageLayout): boolean =>
  [...others, ...prose].some(({ lines }) => lines.some(({ text }) => formulaNumber.test(text)))

/** Finds formulas by the numbers at an edge of their column. */
export function findFormulas(page: PageLayout, signs: PageSigns, style: TextStyle): Formula[] {
  const possible = numbersOn(page, style).filter(({ line }) => !isInTable(line.box, page, signs))
  const lines = textOn(page, possible, style)
  const text = [...lines, ...fractionsIn(lines, signs.rules, style)]
  // Lines of text may end with the number of another formula.
  const numbers = possible.filter(({ line }) => !text.some((row) => isIn(row, line.box)))
  // Raised signs reach out of their line, and large signs hang down from theirs.
  const isOf = (line: Box, glyph: Glyph) =>
    sharedWidth(line, glyph.box) > 0 &&
    !isTall(glyph) &&
    glyph.line > line.top &&
    glyph.line < line.bottom
  const glyphs = signs.glyphs.filter(
    (glyph) =>
      !text.some((line) => isOf(line, glyph) || isIn(line, glyph.box)) &&
      !numbers.some(({ line }) => isIn(line.box, glyph.box)),
  )
  // Some programs write no signs but draw them, or put in a picture of the whole formula.
  const drawings = signs.drawings.filter((part) => !text.some((line) => overlaps(line, part)))
  const parts = [...glyphs.map(({ box }) => box), ...drawings]
  const rowOf = ({ column, line }: Numbered): Box | undefined => {
    const rivals = numbers.filter(
      (other) =>
        other.line !== line &&
        other.column.right === column.right &&
        // Nothing reaches over running text.
        !text.some(
          (between) =>
            sharedWidth(between, column) > line.size &&
            isBetween(between, other.line.box, line.box),
        ),
    )
    const next = Math.min(...style.columns.filter((left) => left > column.right))
    const isWithin = (part: Box) =>
      part.left > column.left - line.size &&
      part.right < Math.min(column.right + line.size * 2, next)
    const own = bandsOf(parts.filter(isWithin), line.size * 0.2).filter((band) =>
      rivals.every((other) => distance(other.line.box, band) >= distance(line.box, band)),
    )
    return rowAround(line, own, text)
  }
  return numbers.flatMap((own) => {
    const { size } = own.line
    const gap = gapBefore(own.column, style)
    const narrow = rowOf(own)
    // Long formulas reach over two columns.
    const isLong = narrow && gap && parts.some((part) => isIn({ ...narrow, ...gap }, part))
    const row = isLong ? rowOf({ ...own, column: { ...own.column, left: gap.start } }) : narrow
    if (!row) return []
    const isInside = (part: Box) => isIn(grown(row, 2), part)
    const rules = signs.rules.filter((rule) => contains(grown(row, size / 2), rule))
    const isDrawing = signs.drawings.some(isInside)
    const inside = glyphs.filter((glyph) => isInside(glyph.box))
    const latex =
      isDrawing || style.isScan ? '' : (orPicture(() => writeLatex(inside, rules)) ?? '')
    return { number: own.number, box: around([row, ...rules]), latex }
  })
}

/** The white between a column and the one before it. */
function gapBefore({ left }: Box, { columns, columnWidth, size }: TextStyle) {
  const start = Math.max(...columns.filter((other) => other < left - size))
  return Number.isFinite(start)
    ? { start, left: start + columnWidth + size * 0.2, right: left - size * 0.2 }
    : undefined
}

const isIn = (line: Box, part: Box) => {
  const [x, y] = [middleOf(part), centreOf(part)]
  return x > line.left && x < line.right && y > line.top && y < line.bottom
}

const isBetween = (part: Box, one: Box, other: Box) =>
  (centreOf(part) - centreOf(one)) * (centreOf(part) - centreOf(other)) < 0

/** How far a number is from a part of a formula; where they stand side by side, their middles count. */
const distance = (number: Box, part: Box) =>
  sharedHeight(number, part) > 0
    ? Math.abs(centreOf(number) - centreOf(part)) / 1000
    : 1 - sharedHeight(number, part)

/** What stands side by side belongs together, and the limits of sums to these. */
function bandsOf(parts: Box[], gap: number): Box[] {
  const bands: Box[] = []
  for (const part of parts.toSorted((one, other) => one.top - other.top)) {
    const last = bands.at(-1)
    if (last && sharedHeight(last, part) > -gap) Object.assign(last, around([last, part]))
    else bands.push({ ...part })
  }
  return bands
}

interface Numbered {
  /** As printed, without its brackets. */
  number: string
  column: Box
  line: Line
}

function numbersOn({ others, prose }: PageLayout, style: TextStyle): Numbered[] {
  const lines = [...others, ...prose].flatMap((paragraph) => paragraph.lines)
  const numbered = lines.filter(({ text }) => formulaNumber.test(text))
  return numbered.flatMap((line) => {
    const column = columnBeside(line.box, style)
    const beside = lines.filter(
      ({ box }) =>
        box !== line.box &&
        sharedWidth(column ?? box, box) > 0 &&
        sharedHeight(box, line.box) > heightOf(line.box) / 2,
    )
    // Tables have errors and test values in brackets, side by side.
    const isCell = beside.some((other) => numbered.includes(other))
    const isPoint = beside.some(({ text, box }) => {
      const gap = box.left - line.box.right
      return gap > 0 && gap < line.size * 3 && BEGINNING.test(text)
    })
    const [, number] = formulaNumber.exec(line.text)!
    return column && !isCell && !isPoint ? [{ number, column, line }] : []
  })
}

/** The first words of a point in a list. */
const BEGINNING = /^(?:\p{L}+,? \p{L}{2}|\p{Script=Han})/u

/** Even and odd pages may have their columns in other places. */
function columnBeside(box: Box, { columns, columnWidth, size }: TextStyle): Box | undefined {
  const left = columns.find((left) => {
    const gap = left + columnWidth - box.right
    return (gap > -size && gap < size * 1.5) || Math.abs(box.left - left) < size
  })
  return left === undefined ? undefined : { ...box, left, right: left + columnWidth }
}

/** Between two lines that reach over it, a number stands in a table. */
function isInTable(number: Box, { prose }: PageLayout, { rules }: PageSigns): boolean {
  const over = rules.filter((rule) => sharedWidth(rule, number) > widthOf(number) - 1)
  const above = Math.max(...over.map(({ top }) => top).filter((top) => top < number.top + 2))
  const below = Math.min(...over.map(({ top }) => top).filter((top) => top > number.bottom - 2))
  const between = { ...number, top: above, bottom: below }
  return Number.isFinite(above + below) && !prose.some(({ box }) => overlaps(box, between))
}

/** The running text, with short lines such as "and therefore" between formulas. */
function textOn(page: PageLayout, numbers: Numbered[], style: TextStyle): Box[] {
  const { others, prose, headings, captions, margins } = page
  // Now and then a sign of a formula is taken for the end of a paragraph.
  const isStray = ({ text, box, size }: Line) =>
    !/\p{L}{3}/u.test(text) && widthOf(box) < size * 6 && indentOf(box, style) > 2
  const known = [...prose, ...headings, ...captions].flatMap(({ lines }) => lines)
  const rows = rowsOf([...known, ...others.flatMap(({ lines }) => lines)], style)
  // Beside a number, parts of a formula may look like a heading or the end of a paragraph.
  const isNumbered = (row: Line[]) =>
    numbers.some(
      ({ column, line }) =>
        !row.includes(line) &&
        row.some(({ box }) => sharedWidth(column, box) > 0 && sharedHeight(line.box, box) > 0),
    )
  const text = rows.filter((row) =>
    isNumbered(row)
      ? isText(row, style, true)
      : row.some((line) => known.includes(line) && !isStray(line)) || isText(row, style, false),
  )
  // What goes on behind words, such as "in (1)", belongs to their line.
  const isBehind = (row: Line[]) =>
    text.some(
      ([line]) =>
        line.box.left < row[0].box.left &&
        edgeOf(line.box, style) === edgeOf(row[0].box, style) &&
        row.some(({ y }) => Math.abs(y - line.y) < 1),
    )
  const ends = rows.filter((row) => !text.includes(row) && !isNumbered(row) && isBehind(row))
  const whole = [...text, ...ends].flat()
  return [
    ...rowsOf(whole, style, PICTURE_GAP).map((row) => around(row.map(({ box }) => box))),
    ...margins,
  ]
}

/** Fractions within the text reach into the formulas above and below it. */
const fractionsIn = (text: Box[], rules: Box[], { size }: TextStyle): Box[] =>
  rules
    .filter((rule) =>
      text.some(
        (line) =>
          Math.abs(centreOf(rule) - centreOf(line)) < heightOf(line) / 4 &&
          rule.left > line.left &&
          rule.left < line.right + size / 2,
      ),
    )
    .map((rule) => ({ ...rule, top: rule.top - size, bottom: rule.bottom + size }))

/** Within a line, drawn signs leave such a gap at most, in sizes of the text. */
const PICTURE_GAP = 15

/** Formulas within a line break it into several. */
function rowsOf(lines: Line[], { columns }: TextStyle, gap = 1.1): Line[][] {
  const rows: Line[][] = []
  const beginsColumn = ({ box }: Line) => columns.some((left) => Math.abs(box.left - left) < 1)
  for (const line of lines.toSorted((one, other) => one.box.left - other.box.left)) {
    const row = rows.find((row) => {
      const right = Math.max(...row.map(({ box }) => box.right))
      const isLevel = ({ box }: Line) =>
        sharedHeight(box, line.box) > Math.min(heightOf(box), heightOf(line.box)) / 2
      return row.some(isLevel) && line.box.left - right < line.size * gap
    })
    if (row && !beginsColumn(line)) row.push(line)
    else rows.push([line])
  }
  return rows
}

const LONG_WORD = /(?<!\S)(?!\S*\p{Script=Greek})\p{L}{4,}(?![^\s,.:;])/gu

/** Chinese lines are filled by spaces between their characters. */
const SPACED_HAN = /(?<=\p{Script=Han})\s+(?=[\p{Script=Han}，。：；、])/gu

function isText(whole: Line[], style: TextStyle, isNumbered: boolean): boolean {
  // Indices and remarks below braces may be words as well.
  const row = whole.filter(({ size }) => size > style.size * 0.78)
  // Names of variables stand in other fonts than the words of the text, and are short.
  const isOfBody = ({ font }: { font: string }) => !style.fonts.size || style.fonts.has(font)
  const pieces = row
    .flatMap(({ pieces }) => pieces)
    .map(({ text, font }) => ({ text: text.replace(SPACED_HAN, ''), font }))
  const words = pieces
    .flatMap((piece) => piece.text.match(isOfBody(piece) ? /\p{L}{2,}/gu : LONG_WORD) ?? [])
    .filter((word) => !isFunction(word))
  if (!words.length) return false
  const box = around(whole.map(({ box }) => box))
  const indent = indentOf(box, style)
  const signs = pieces
    .map(({ text }) => text.replace(/\s/g, ''))
    .join('')
    // The points of a list.
    .replace(/^[(（]\d[)）]/, '')
  const isWordy = words.join('').length > signs.length * 0.6
  const isWide = widthOf(box) > style.columnWidth * 0.6
  const sentence = row
    .map(({ text }) => text.replace(/\p{L}+/gu, (word) => (isFunction(word) ? '+' : word)))
    .join(' ')
  // Names of several letters have signs between them.
  const pairs = sentence.match(/(?<!\S)\p{L}{2,}(?=\s+\p{L}{2,}(?!\S))/gu) ?? []
  // "where" begins many a line of which the rest is formulas.
  const mayBeIndented =
    !isNumbered && ((isWide && pairs.length > 0) || /^\p{Script=Han}/u.test(signs))
  const isBegun = signs.startsWith(words[0]) && indent < (mayBeIndented ? style.size * 2.2 : 2)
  const isSentence =
    /(?:\p{L}{2,}\s+){4}\p{L}{2}/u.test(sentence) ||
    (!isNumbered && /\p{Script=Han}(?:[，。：；、]|\p{Script=Han}{4})/u.test(sentence))
  // Formulas may begin at the edge as well, but hardly have words side by side or at their end.
  const last = words[words.length - 1]
  const isEnded = last.length > 2 && signs.replace(/[,:]$/, '').endsWith(last)
  const hasPair = pairs.some((word) => !/\p{Lu}/u.test(word))
  const isAtEdge = !isNumbered && indent < 2 && (hasPair || isEnded)
  return (
    isBegun ||
    isAtEdge ||
    isSentence ||
    (!isNumbered && (new Set(words).size > 4 || pairs.length > 2)) ||
    (isWordy && (pairs.length > 0 || !isNumbered) && (isWide || indent < style.size * 2.2))
  )
}

/** Where the column of something begins. */
const edgeOf = (box: Box, { columns, size }: TextStyle): number =>
  Math.max(...columns.filter((left) => left < box.left + size))

const indentOf = (box: Box, style: TextStyle): number => box.left - edgeOf(box, style)

/** Limits of a sum, what stands above and below a line, and further lines. */
function rowAround({ box, size }: Line, possible: Box[], text: Box[]): Box | undefined {
  let row = box
  let parts: Box[] = []
  for (;;) {
    const found = possible.filter((part) => {
      if (parts.includes(part)) return true
      // Whole lines may stand farther away than what is left over from the text.
      const near = grown(row, size * (widthOf(part) > size * 4 ? 1.25 : 0.85))
      const whole = around([...parts, part])
      return sharedHeight(near, part) > 0 && !text.some((line) => isIn(whole, line))
    })
    if (found.length === parts.length) break
    parts = found
    row = around(parts)
  }
  return parts.length && widthOf(row) > size ? row : undefined
}
