import { Extension } from '@tiptap/core'
import type { Node } from '@tiptap/pm/model'
import { Plugin } from '@tiptap/pm/state'

/**
 * Each `paragraphId` stands once in a document, whatever undo, a merge or text from elsewhere bring
 * together: the service would take two blocks for one.
 */
export const UniqueIds = Extension.create({
  name: 'uniqueIds',
  addProseMirrorPlugins: () => [
    new Plugin({
      appendTransaction(_transactions, before, { doc, tr, storedMarks }) {
        if (before.doc === doc || hasOnlyTyping(before.doc, doc)) return
        for (const pos of doublesIn(doc, new Set(before.doc.children))) {
          tr.setNodeAttribute(pos, 'paragraphId', crypto.randomUUID())
        }
        return tr.docChanged ? tr.setStoredMarks(storedMarks) : undefined
      },
    }),
  ],
})

/** By far the most frequent change: one paragraph has other words. */
function hasOnlyTyping(before: Node, after: Node): boolean {
  if (before.childCount !== after.childCount) return false
  const changed = after.children.filter((block, index) => block !== before.child(index))
  const [block] = changed
  return (
    changed.length === 1 &&
    block.isTextblock &&
    block.attrs.paragraphId === before.child(after.children.indexOf(block)).attrs.paragraphId
  )
}

/** Of several nodes with one id a block that was there before keeps it, else the first that has words. */
function doublesIn(doc: Node, known: Set<Node>): number[] {
  const owners = new Map<unknown, { pos: number; rank: number }>()
  const doubles: number[] = []
  doc.forEach((block, start) => {
    const isKnown = known.has(block)
    for (const { id, offset, isEmpty } of namesIn(block)) {
      const node = { pos: start + offset, rank: isKnown ? 2 : isEmpty ? 0 : 1 }
      const owner = owners.get(id)
      if (!owner || node.rank > owner.rank) owners.set(id, node)
      if (owner) doubles.push(node.rank > owner.rank ? owner.pos : node.pos)
    }
  })
  return doubles
}

interface Name {
  id: unknown
  offset: number
  isEmpty: boolean
}

const names = new WeakMap<Node, Name[]>()

/** The ids of a block and of everything in it. */
function namesIn(block: Node): Name[] {
  let found = names.get(block)
  if (!found) {
    found = []
    const add = (node: Node, offset: number) => {
      const id: unknown = node.attrs.paragraphId
      if (id) found!.push({ id: String(id), offset, isEmpty: !node.content.size })
    }
    add(block, 0)
    block.descendants((node, pos) => void add(node, pos + 1))
    names.set(block, found)
  }
  return found
}
