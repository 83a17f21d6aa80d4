import type { EditorState } from '@tiptap/pm/state'

/**
 * Whether a formula or a citation can stand at the end of the selection. Code and the head of a collapsible
 * block hold words alone: anything else would part them in two.
 */
export function canHold({ schema, selection }: EditorState, inline: string): boolean {
  const { isTextblock, type } = selection.$to.parent
  return !isTextblock || type.contentMatch.matchType(schema.nodes[inline]) !== null
}
