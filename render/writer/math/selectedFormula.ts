import type { Editor } from '@tiptap/core'
import type { Node } from '@tiptap/pm/model'
import { NodeSelection } from '@tiptap/pm/state'

/** The formula, within a line or on its own, that is selected as a whole. */
export function selectedFormula({ state }: Editor): Node | undefined {
  const node = state.selection instanceof NodeSelection ? state.selection.node : undefined
  return node && ['inlineMath', 'blockMath'].includes(node.type.name) ? node : undefined
}
