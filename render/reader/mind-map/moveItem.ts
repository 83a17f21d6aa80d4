/** What begins an item of a list; what lies below the item begins where its text does. */
const ITEM = /^ *(?:[-*+]|\d{1,9}[.)]) +/

const indentOf = (line: string) => line.search(/\S/)

/**
 * Moves the item that begins the chosen lines, with all below it, a step inwards or outwards. Gives the lines
 * anew, the same ones where there is no further step; nothing when they begin with no item.
 */
export function moveItem(
  lines: string[],
  [first, last]: [number, number],
  direction: 'in' | 'out',
): string[] | undefined {
  if (!ITEM.test(lines[first])) return undefined
  const indent = indentOf(lines[first])
  const wanted = newIndent(lines, first, direction)

  let end = first + 1
  const belongs = (line: string) => !line.trim() || indentOf(line) > indent
  while (end < lines.length && (end <= last || belongs(lines[end]))) end++

  const move = (line: string) =>
    line.trim() && ' '.repeat(Math.max(0, indentOf(line) + wanted - indent)) + line.trimStart()
  return lines.map((line, number) => (number >= first && number < end ? move(line) : line))
}

/** Inwards it goes below the item before it, outwards beside the one that it lies below. */
function newIndent(lines: string[], first: number, direction: 'in' | 'out'): number {
  const indent = indentOf(lines[first])
  const highest = direction === 'in' ? indent : indent - 1
  const above = lines.slice(0, first).findLast((line) => line.trim() && indentOf(line) <= highest)
  const [mark] = ITEM.exec(above ?? '') ?? []
  if (!above || !mark) return indent
  if (direction === 'out') return indentOf(above)
  return indentOf(above) === indent ? mark.length : indent
}
