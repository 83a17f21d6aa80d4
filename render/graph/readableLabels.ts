import type { GraphNode } from './graphRecords'

/** The nodes whose labels lie clear of each other; of two that do not, the more cited paper has its label. */
export function findReadableLabels(nodes: GraphNode[], fontSize: number): Set<string> {
  const placed: { x: number; y: number; reach: number }[] = []
  const readable = new Set<string>()
  const byWeight = nodes.toSorted(
    (one, other) => Number(other.isCenter) - Number(one.isCenter) || other.radius - one.radius,
  )
  for (const { id, x, y, radius, label } of byWeight) {
    const box = { x, y: y + radius, reach: (widthOf(label) * fontSize) / 2 }
    const isCovered = placed.some(
      (other) =>
        Math.abs(other.y - box.y) < fontSize * 1.2 &&
        Math.abs(other.x - box.x) < other.reach + box.reach,
    )
    if (isCovered) continue
    placed.push(box)
    readable.add(id)
  }
  return readable
}

/** About how wide a text is, in heights of its letters: ideographs are square. */
const widthOf = (text: string): number =>
  [...text].reduce((width, character) => width + (character > '\u2e80' ? 1 : 0.55), 0)
