import { around, grown, heightOf, overlaps, sharedHeight, widthOf, type Box } from './box'
import { columnOf, type PageLayout, type TextStyle } from './layout'
import { formulaNumber, type Line } from './pageText'

/** A formula that stands by itself, with its number. */
export interface Formula {
  /** As printed, without its brackets. */
  number: string
  /** Without the number. */
  box: Box
}

export const mayHoldFormula = ({ others }: PageLayout): boolean =>
  others.some(({ lines }) => lines.some(({ text }) => formulaNumber.test(text)))

/** Finds formulas by the numbers at the right edge of their column. */
export function findFormulas(
  { others, prose, headings, captions }: PageLayout,
  ink: Box[],
  style: TextStyle,
): Formula[] {
  const text = [...prose, ...headings, ...captions].map(({ box }) => grown(box, -2))
  const numbered = others
    .flatMap(({ lines }) => lines)
    .flatMap((line) => {
      const [, number] = formulaNumber.exec(line.text) ?? []
      const column = columnOf(line.box, style)
      return number && column ? [{ number, column, line }] : []
    })
  const numbers = numbered.filter(({ column, line }) => {
    const isAtEdge = column.right - line.box.right < style.size
    // Tables have errors and test values in brackets, side by side.
    const isCell = numbered.some(
      (other) =>
        other.line !== line &&
        other.column.left === column.left &&
        sharedHeight(other.line.box, line.box) > heightOf(line.box) / 2,
    )
    return isAtEdge && !isCell
  })
  return numbers.flatMap(({ number, column, line }) => {
    const rivals = numbers.filter((other) => other.line !== line).map((other) => other.line.box)
    const possible = ink
      .filter(
        (part) =>
          part.left > column.left - line.size &&
          part.right < column.right + line.size * 2 &&
          heightOf(part) < line.size * 15 &&
          !overlaps(part, line.box),
      )
      .flatMap((part) => ownPart(part, line.box, rivals))
    const box = rowAround(line, possible, text)
    return box ? [{ number, box }] : []
  })
}

/** Signs of formulas that stand close together may touch: each gets its half. */
function ownPart(part: Box, number: Box, rivals: Box[]): Box[] {
  const touched = rivals.filter((rival) => sharedHeight(rival, part) > 0)
  if (!touched.length) return [part]
  if (sharedHeight(number, part) <= 0) return []
  const own = { ...part }
  for (const rival of touched) {
    if (rival.bottom <= number.top + 1) own.top = Math.max(own.top, (rival.bottom + number.top) / 2)
    if (rival.top >= number.bottom - 1)
      own.bottom = Math.min(own.bottom, (rival.top + number.bottom) / 2)
  }
  return [own]
}

function rowAround({ box, size }: Line, possible: Box[], text: Box[]): Box | undefined {
  let row = box
  let parts: Box[] = []
  for (;;) {
    // Limits of a sum, what stands above and below a line, and further lines.
    const near = grown(row, size * 0.5)
    const found = possible.filter(
      (part) =>
        parts.includes(part) ||
        (sharedHeight(near, part) > 0 &&
          !text.some((box) => overlaps(box, around([...parts, part])))),
    )
    if (found.length === parts.length) break
    parts = found
    row = around(parts)
  }
  return parts.length && widthOf(row) > size ? row : undefined
}
