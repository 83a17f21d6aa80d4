import type { Command } from '@tiptap/core'
import { NodeSelection, TextSelection } from '@tiptap/pm/state'

/** The next key would replace what is selected as a whole: the caret goes behind it, below a block. */
export const goOnBelow: Command = ({ tr, state: { schema } }) => {
  const { selection } = tr
  if (!(selection instanceof NodeSelection)) return true
  const { node, to } = selection
  const { paragraph } = schema.nodes
  if (node.isBlock && tr.doc.nodeAt(to)?.type !== paragraph) tr.insert(to, paragraph.create())
  tr.setSelection(TextSelection.create(tr.doc, node.isBlock ? to + 1 : to))
  return true
}
