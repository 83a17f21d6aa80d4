import { joinLines } from '../../translation/full-text/textBlocks'
import { around, heightOf, sharedHeight, sharedWidth, widthOf, type Box } from './box'
import type { Rules } from './pagePicture'
import type { Line } from './pageText'

export interface Cell {
  text: string
  box: Box
  /** Where its last line ends. */
  end: number
  /** Its first column, and over how many it reaches. */
  first: number
  span: number
}

/** Raised marks, and names in the middle of several rows, stand a little higher or lower than the rest. */
export function rowsOf(lines: Line[]): Line[][] {
  const rows: Line[][] = []
  for (const line of lines.toSorted((one, other) => one.box.top - other.box.top)) {
    const row = rows.find(
      (row) =>
        row.some(({ box }) => sharedHeight(box, line.box) > heightOf(smaller(box, line.box)) / 4) &&
        !row.some(
          ({ box }) => sharedWidth(box, line.box) > 1 && line.box.top - box.top > heightOf(box) / 4,
        ),
    )
    if (row) row.push(line)
    else rows.push([line])
  }
  return rows.map((row) => row.toSorted((one, other) => one.box.left - other.box.left))
}

const smaller = (one: Box, other: Box) => (heightOf(one) < heightOf(other) ? one : other)

/** The columns over which a box reaches, or the nearest. */
export function placesOf(box: Box, columns: Box[]): number[] {
  const shared = columns.map((column) => sharedWidth(column, box))
  const reached = shared.flatMap((width, index) => (width > 0 ? index : []))
  return reached.length ? reached : [shared.indexOf(Math.max(...shared))]
}

/** The cells of a row. Words that come to the same place share one. */
export function placeCells(row: Pick<Line, 'text' | 'box' | 'end'>[], columns: Box[]): Cell[] {
  const cells: Cell[] = []
  for (const { text, box, end } of row) {
    const last = cells.at(-1)
    const next = last ? last.first + last.span : 0
    const places = placesOf(box, columns).filter((place) => place >= next)
    if (places.length) cells.push({ text, box, end, first: places[0], span: places.length })
    else Object.assign(last!, { text: `${last!.text} ${text}`, box: around([last!.box, box]), end })
  }
  return cells
}

const isAbove = (one: Cell, other: Cell) =>
  one.first < other.first + other.span && other.first < one.first + one.span

/** Cells of several lines are put together again: a line goes on where the next word had no room in it. */
export function joinWrapped(
  rows: Cell[][],
  columns: Box[],
  across: number[],
  isGrid: boolean,
): Cell[][] {
  const joined: Cell[][] = []
  const steps = rows.map((row, index) =>
    index ? row[0].box.bottom - rows[index - 1][0].box.bottom : 0,
  )
  const usual = steps.toSorted((one, other) => one - other)[Math.floor(steps.length * 0.75)]
  const closest = Math.min(
    ...steps.filter((step, index) => step > heightOf(rows[index][0].box) * 0.9),
  )
  for (const [index, row] of rows.entries()) {
    const last = joined.at(-1)
    const { box } = row[0]
    const isClose = steps[index] < usual * 0.85
    const isNext = steps[index] < Math.min(heightOf(box) * 1.5, closest * 1.2)
    const goesOn =
      last &&
      !across.some((height) => height < box.top + 2 && height > box.top - steps[index]) &&
      (isGrid ||
        (isNext &&
          (isClose || row.length < last.length) &&
          row.every((cell) => isRestOf(last, cell, columns, isClose || row[0].first > 0))))
    if (goesOn) joined[joined.length - 1] = joinRows(last, row)
    else joined.push(row)
  }
  return joined
}

/** Numbers only go on behind a sign that says so. Other words may begin a line of their own in a cell. */
function isRestOf(last: Cell[], cell: Cell, columns: Box[], mayBegin: boolean): boolean {
  const [above, ...others] = last.filter((other) => isAbove(other, cell))
  if (!above || others.length || isOutdented(cell.box, above.box)) return false
  if (/[-–(/,]$/.test(above.text)) return true
  const [word] = /^(?:\p{Script=Han}|\S+)/u.exec(cell.text)!
  const width = (widthOf(cell.box) * (word.length + 1)) / (cell.text.length + 1)
  const isFull = columns[above.first].right - above.end < width
  return /\p{L}/u.test(cell.text) && (isFull || mayBegin)
}

/** Lines below each other may also have the same middle. */
const isOutdented = (box: Box, above: Box): boolean =>
  box.left < above.left - 1 &&
  Math.abs(box.left + box.right - above.left - above.right) > heightOf(box)

/** All lines of a head are one row, but for what stands below a cell that reaches over several columns. */
export function joinHead(rows: Line[][], columns: Box[], rules: Rules): Cell[][] {
  const joined: Cell[][] = []
  for (const row of rows) {
    const wide = row.map((line) => ({ ...line, box: reachOf(line.box, rules) }))
    const cells = placeCells(wide, columns)
    const last = joined.at(-1)
    const isPart = cells.some((cell) =>
      last?.some(
        (above) =>
          isAbove(above, cell) && (above.span > cell.span || sharedWidth(above.box, cell.box) <= 0),
      ),
    )
    if (!last || isPart) joined.push(cells)
    else joined[joined.length - 1] = joinRows(last, cells)
  }
  return joined
}

/** A line below a head, or those beside it, tell over which columns it reaches. */
function reachOf(box: Box, { level, upright }: Rules): Box {
  const below = level.find(
    (line) =>
      line.top > box.bottom - 3 &&
      line.top < box.bottom + heightOf(box) &&
      sharedWidth(line, box) > widthOf(box) * 0.9,
  )
  if (below) return { ...box, left: below.left, right: below.right }
  const beside = upright.filter((line) => sharedHeight(line, box) > heightOf(box) / 2)
  const before = beside.filter(({ left }) => left < box.left + 2).map(({ right }) => right)
  const behind = beside.filter(({ right }) => right > box.right - 2).map(({ left }) => left)
  const isBetween = before.length > 0 && behind.length > 0
  return isBetween ? { ...box, left: Math.max(...before), right: Math.min(...behind) } : box
}

function joinRows(last: Cell[], row: Cell[]): Cell[] {
  const joined = last.map((cell) => ({ ...cell }))
  for (const cell of row) {
    const [above, ...others] = joined.filter((other) => isAbove(other, cell))
    if (!above) {
      joined.push(cell)
      continue
    }
    Object.assign(above, { text: joinLines(above.text, cell.text), end: cell.end })
    if (others.length) continue
    const first = Math.min(above.first, cell.first)
    const span = Math.max(above.first + above.span, cell.first + cell.span) - first
    Object.assign(above, { box: around([above.box, cell.box]), first, span })
  }
  return joined.sort((one, other) => one.first - other.first)
}
