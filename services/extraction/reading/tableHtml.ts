import { escapeHtml } from '../../../render/core/text/escapeHtml'
import { around, heightOf, sharedHeight, sharedWidth, widthOf, type Box } from './box'
import type { Rules } from './pagePicture'
import { partOf, type Line } from './pageText'
import { joinHead, joinWrapped, placeCells, placesOf, rowsOf, type Cell } from './tableRows'

export interface TableMarkup {
  html: string
  /** Whether every cell fills one place. */
  isSimple: boolean
  /** What stands below the last line across the table. */
  notes: Line[]
}

/** Puts the words of a table into rows and columns by their places; nothing when they form none. */
export function writeTable(words: Line[], rules: Rules): TableMarkup | undefined {
  const lines = words.flatMap((line) => {
    const pieces = line.pieces.filter((piece) => piece.text.trim() && !isDrawn(piece))
    return pieces.length ? partOf(line, pieces) : []
  })
  if (!lines.length) return undefined
  const level = [...rules.level, ...words.filter(isDrawn).map(({ box }) => box)]
  const across = linesAcross(level, around(lines.map(({ box }) => box)))
  const partial = level.filter(({ top }) => !across.some((height) => Math.abs(height - top) < 4))

  const { head, body, notes } = partsOf(lines, across)
  const cellsOf = (line: Line) => splitAtGaps(line, rules.upright)
  const bodyRows = rowsOf(body.flatMap(cellsOf))
  const isGrid = across.length > 3 && rules.upright.length > 2
  const columns = isGrid ? columnsBetween(rules.upright, body) : columnsOf(bodyRows)
  const headRows = joinHead(rowsOf(head.flatMap(cellsOf)), columns, {
    level: partial,
    upright: isGrid ? rules.upright : [],
  })
  const rows = bodyRows.map((row) => placeCells(row, columns))
  const joined = joinWrapped(rows, columns, across, isGrid)
  if (headRows.length + joined.length < 2 || columns.length < 2) return undefined
  const html = [
    ...headRows.map((row) => rowHtml(row, 'th', columns.length)),
    ...joined.map((row) => rowHtml(row, 'td', columns.length)),
  ]
  const isSimple = [...headRows, ...joined].flat().every(({ span }) => span === 1)
  return { html: `<table>${html.join('')}</table>`, isSimple, notes }
}

function rowHtml(row: Cell[], name: 'th' | 'td', width: number): string {
  const empty = (count: number) => `<${name}></${name}>`.repeat(count)
  let markup = ''
  let next = 0
  for (const { first, span, text } of row) {
    markup += empty(first - next)
    markup += `<${name}${span > 1 ? ` colspan="${span}"` : ''}>${escapeHtml(text)}</${name}>`
    next = first + span
  }
  return `<tr>${markup}${empty(width - next)}</tr>`
}

/** Some lines are drawn with dots. */
const isDrawn = ({ text }: { text: string }) => /^(?:[.·_–—-] ?){6,}$/.test(text)

/** The heights of the lines that reach over the whole table, also in parts. */
function linesAcross(level: Box[], table: Box): number[] {
  const heights: number[] = []
  for (const { top } of level) {
    const beside = level.filter((rule) => Math.abs(rule.top - top) < 2)
    const width = beside.reduce((sum, rule) => sum + Math.max(0, sharedWidth(rule, table)), 0)
    if (width > widthOf(table) * 0.85 && !heights.some((height) => Math.abs(height - top) < 4))
      heights.push(top)
  }
  return heights.sort((one, other) => one - other)
}

const middleOf = ({ box }: Line) => (box.top + box.bottom) / 2

function partsOf(lines: Line[], across: number[]) {
  const notes = notesOf(lines, across)
  const table = lines.filter((line) => !notes.includes(line))
  const head = headOf(table, across)
  return { head, body: table.filter((line) => !head.includes(line)), notes }
}

/** Below one of the last lines, they have no cells beside each other. */
function notesOf(lines: Line[], across: number[]): Line[] {
  let notes: Line[] = []
  for (const height of across.slice(1).reverse()) {
    const below = lines.filter((line) => middleOf(line) > height)
    if (rowsOf(below).some((row) => row.length > 1)) break
    notes = below
  }
  return notes
}

/** What stands above the first line below it, or is set in a font of its own; at least the first row. */
function headOf(lines: Line[], across: number[]): Line[] {
  const above = (end: number) => lines.filter((line) => middleOf(line) < end)
  const rows = rowsOf(lines)
  const lower = rows.slice(Math.floor(rows.length / 2)).flat()
  const fonts = new Set(lower.map(({ font }) => font))
  const firstPlain = rows.find((row) => row.some(({ font }) => fonts.has(font)))
  const ends = [
    across.find((height) => above(height).length),
    firstPlain && firstPlain[0].box.top,
    rows.at(1)?.[0].box.top,
  ]
  const heads = ends.map((end) => (end === undefined ? [] : above(end)))
  return heads.find(({ length }) => length && length < lines.length * 0.75) ?? []
}

/** Words of two columns may stand closer to each other than two columns of text. */
function splitAtGaps(line: Line, upright: Box[]): Line[] {
  const between = upright.filter((rule) => sharedHeight(rule, line.box) > heightOf(line.box) / 2)
  const parts: Line['pieces'][] = []
  for (const piece of line.pieces) {
    const last = parts.at(-1)?.at(-1)
    const isApart =
      last &&
      (piece.x - last.end > line.size * 0.7 ||
        between.some(({ left }) => left > last.end - 2 && left < piece.x + 2))
    if (!last || isApart) parts.push([])
    parts.at(-1)!.push(piece)
  }
  return parts.map((pieces) => partOf(line, pieces))
}

function columnsBetween(upright: Box[], lines: Line[]): Box[] {
  const table = around([...upright, ...lines.map(({ box }) => box)])
  const edges = [table.left, ...upright.map(({ left }) => left), table.right]
    .sort((one, other) => one - other)
    .filter((left, index, all) => !index || left - all[index - 1] > 4)
  return edges
    .slice(1)
    .map((right, index) => ({ ...table, left: edges[index] + 2, right: right - 1 }))
    .filter((column) => lines.some(({ box }) => sharedWidth(box, column) > 0))
}

/** The columns as the fullest rows have them, as wide as their cells in all rows. */
function columnsOf(rows: Line[][]): Box[] {
  const lengths = rows.map(({ length }) => length).sort((one, other) => other - one)
  // A single row may have wide gaps between its words.
  const most = lengths[Math.min(Math.floor(rows.length / 8), 1)]
  const columns: Box[] = []
  const full = rows.filter(({ length }) => length === most).flat()
  for (const { box } of full.sort((one, other) => one.box.left - other.box.left)) {
    const last = columns.at(-1)
    if (last && sharedWidth(last, box) > 0) Object.assign(last, around([last, box]))
    else columns.push({ ...box })
  }
  for (const { box } of rows.flat()) {
    const [place, ...others] = placesOf(box, columns)
    const wider = around([columns[place], box])
    if (!others.length && placesOf(wider, columns).length === 1) columns[place] = wider
  }
  return columns
}
