import type { Editor } from '@tiptap/core'
import type { Node } from '@tiptap/pm/model'
import { NodeSelection } from '@tiptap/pm/state'
import { parseIds } from './citationIds'

/** The works cited in the selection and directly beside its start, or beside a given position. */
export function getCitationEntryIdsAroundCursor(editor: Editor, position?: number): number[] {
  const { doc, selection } = editor.state
  const nodes: (Node | null | undefined)[] = []
  if (position === undefined) {
    if (selection instanceof NodeSelection) nodes.push(selection.node)
    else doc.nodesBetween(selection.from, selection.to, (node) => void nodes.push(node))
  }
  const start = Math.max(0, Math.min(position ?? selection.from, doc.content.size))
  const { nodeBefore, nodeAfter } = doc.resolve(start)
  const cited = [...nodes, nodeBefore, nodeAfter].filter((node) => node?.type.name === 'citation')
  return [...new Set(cited.flatMap((node) => parseIds(node!.attrs.entryId)))]
}
