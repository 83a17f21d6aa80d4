import { NodeRange, type NodeType } from '@tiptap/pm/model'
import type { Selection } from '@tiptap/pm/state'

/**
 * The selected blocks that a block of the type can take in. The text of a list item can't leave its item,
 * so that its whole list goes.
 */
export function findWrappable({ $from, $to }: Selection, type: NodeType): NodeRange | null {
  for (let depth = $from.blockRange($to)?.depth ?? -1; depth >= 0; depth--) {
    const range = new NodeRange($from, $to, depth)
    if (range.parent.canReplaceWith(range.startIndex, range.endIndex, type)) return range
  }
  return null
}
