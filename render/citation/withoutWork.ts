import type { EditorState, Transaction } from '@tiptap/pm/state'
import { mergeIds, parseStringIds } from './citationIds'
import { findCitedNodes, type CitationData, type CitedNode } from './citedNodes'

/**
 * Takes one work out of the text. The citation at the position goes, or loses the work when it cites others
 * too; so do merged citations elsewhere. Those that cite it alone are hidden.
 */
export function withoutWork(
  { doc, tr }: EditorState,
  pos: number,
  entryId: number,
  /** What a citation remembers of its first work. */
  dataOf: (entryId: number) => CitationData,
): Transaction {
  const cited = findCitedNodes(doc).filter(({ entryIds }) => entryIds.includes(entryId))
  for (const node of cited.reverse()) {
    const isOnly = node.entryIds.every((id) => id === entryId)
    if (!isOnly) tr.setNodeMarkup(node.pos, null, remaining(node, entryId, dataOf))
    else if (node.pos === pos) tr.delete(pos, pos + node.node.nodeSize)
    else tr.setNodeAttribute(node.pos, 'hidden', true)
  }
  return tr
}

function remaining(
  { node, attrs, entryIds }: CitedNode,
  entryId: number,
  dataOf: (entryId: number) => CitationData,
) {
  const isKept = (_id: unknown, index: number) => entryIds[index] !== entryId
  const left = entryIds.filter(isKept)
  return {
    ...node.attrs,
    citationNodeId: mergeIds(parseStringIds(attrs.citationNodeId).filter(isKept)),
    // The next renumbering names the remaining records.
    bibliographyId: '',
    entryId: mergeIds(left),
    clustered: left.length > 1,
    entryData: Array.isArray(attrs.entryData) ? attrs.entryData.filter(isKept) : dataOf(left[0]),
  }
}
