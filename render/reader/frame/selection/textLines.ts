/** In page units, as one reads: lines follow each other downwards, whichever way the text lies on the page. */
export interface Box {
  left: number
  top: number
  right: number
  bottom: number
}

/** A piece of text as the page has it. */
export interface TextRun extends Box {
  text: string
  /** Height of its type. */
  size: number
  /** How its text lies on the page, clockwise in degrees. */
  angle: number
}

export interface TextLine<Run extends TextRun = TextRun> extends Box {
  runs: Run[]
  size: number
  angle: number
}

/** In widths of a wide letter. Gaps in a justified line are narrower, those between columns wider. */
const WIDEST_GAP = 2

/** As much of its height a raised or lowered letter shares with its line. */
const RAISED = 0.35

/** Runs stand in the order in which the page was written, which columns and footnotes follow too. */
export function findLines<Run extends TextRun>(runs: Run[]): TextLine<Run>[] {
  const lines: TextLine<Run>[] = []
  for (const run of runs) {
    const line = lines.at(-1)
    const isBlank = !run.text.trim()
    if (line && (isBlank || goesOn(line, run))) {
      line.runs.push(run)
      if (!isBlank) Object.assign(line, around(line, run))
    } else if (!isBlank) {
      const { left, top, right, bottom, size, angle } = run
      lines.push({ left, top, right, bottom, size, angle, runs: [run] })
    }
  }
  for (const line of lines) line.size = mainSize(line)
  return lines
}

function goesOn(line: TextLine, run: TextRun): boolean {
  const shared = Math.min(line.bottom, run.bottom) - Math.max(line.top, run.top)
  const gap = run.left - line.right
  return (
    run.angle === line.angle &&
    // The number of a line comes after it in some files.
    run.right > line.left &&
    shared > RAISED * Math.min(line.bottom - line.top, run.bottom - run.top) &&
    gap < WIDEST_GAP * Math.max(line.size, run.size)
  )
}

export const around = (one: Box, other: Box): Box => ({
  left: Math.min(one.left, other.left),
  top: Math.min(one.top, other.top),
  right: Math.max(one.right, other.right),
  bottom: Math.max(one.bottom, other.bottom),
})

/** That of its longest part. Raised numbers may have more signs than the words of a short line. */
function mainSize({ runs }: TextLine): number {
  const lengths = new Map<number, number>()
  for (const { size, text, left, right } of runs) {
    if (text.trim()) lengths.set(size, (lengths.get(size) ?? 0) + right - left)
  }
  return [...lengths].reduce((one, other) => (other[1] > one[1] ? other : one))[0]
}

export const textOf = ({ runs }: TextLine) => runs.map(({ text }) => text).join('')

export const middleOf = ({ top, bottom }: Box) => (top + bottom) / 2

export const lieAbove = (one: Box, other: Box) => one.left < other.right && other.left < one.right

/** As many lines before and after one show how wide its column is. */
const NEIGHBOURS = 3
/** In heights of its type: a heading stands this far from the text. */
const FARTHEST_NEIGHBOUR = 6

type Sides = Pick<Box, 'left' | 'right'>

/** Where the column of a line begins and ends, whether or not the line fills it. */
export const columnOf = (lines: TextLine[], index: number): Sides =>
  [columnTowards(-1, lines, index), columnTowards(1, lines, index)].reduce(around, lines[index])

/** How far the lines above it reach, or those below if they do so less: these may belong to something else. */
export function rightMarginOf(lines: TextLine[], index: number): number {
  const line = lines[index]
  const sides = [columnTowards(-1, lines, index), columnTowards(1, lines, index)]
  const reached = sides.filter((side) => side !== line).map(({ right }) => right)
  return reached.length ? Math.min(...reached) : line.right
}

/** The line itself where nothing like it stands on that side. */
function columnTowards(step: 1 | -1, lines: TextLine[], index: number): Box {
  const line = lines[index]
  let column: Box = line
  let last = line
  for (let count = 1; count <= NEIGHBOURS; count++) {
    const next = lines[index + step * count]
    const isNear =
      next?.angle === line.angle &&
      (next.top - last.top) * step > -0.5 * line.size &&
      Math.abs(next.top - last.top) < FARTHEST_NEIGHBOUR * line.size &&
      lieAbove(next, column)
    if (!isNear) break
    last = next
    if (isSameType(next, line)) column = around(column, next)
  }
  return column
}

export const isSameType = (one: TextLine, other: TextLine) =>
  Math.abs(one.size - other.size) < 0.05 * one.size

export type Point = [x: number, y: number]

/** Leaving a column weighs more than going up or down in it. */
const SIDEWAYS = 3
/** Decides between what stands beside each other in one column, such as a formula and its number. */
const WITHIN_COLUMN = 0.02
/** In heights of the type: the blank between two columns is no wider. */
const WIDEST_GUTTER = 3
/** How much nearer a point may be to one column and still be meant for the other. */
const MIDDLE_OF_GUTTER = 3

const NUMBER = /^\s*\d+\s*$/

/**
 * The line on which a person would say that a point lies. `pointAt` gives it as text of an angle is read. Between
 * two columns it is a line of that one to which the pointer goes, which `towards` tells.
 */
export function nearestLine<Run extends TextRun>(
  lines: TextLine<Run>[],
  pointAt: (angle: number) => Point,
  towards?: TextLine,
): TextLine<Run> | undefined {
  const distances = lines.map((line, index) => {
    const [x, y] = pointAt(line.angle)
    const fromColumn = outside(columnOf(lines, index), x)
    const fromLine = Math.abs(middleOf(line) - y)
    // Those of lines and pages are meant by nobody who points beside them.
    const isPassedOver = NUMBER.test(textOf(line)) && outside(line, x) > 0
    const distance = SIDEWAYS * fromColumn + WITHIN_COLUMN * outside(line, x) + fromLine
    return { line, fromColumn, fromLine, distance: isPassedOver ? Infinity : distance }
  })
  const nearestOf = (found: typeof distances) =>
    found.reduce((one, other) => (other.distance < one.distance ? other : one), found[0])
  const nearest = nearestOf(distances)
  if (!towards || !nearest?.fromColumn) return nearest?.line
  const there = distances.filter(
    ({ line, fromColumn, fromLine }) =>
      lieAbove(line, towards) &&
      fromLine < line.size &&
      fromColumn < Math.min(WIDEST_GUTTER * line.size, MIDDLE_OF_GUTTER * nearest.fromColumn),
  )
  return (nearestOf(there) ?? nearest).line
}

export const outside = ({ left, right }: Sides, x: number) => Math.max(left - x, 0, x - right)
