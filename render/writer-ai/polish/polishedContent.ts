import { Fragment, type Mark, type Node } from '@tiptap/pm/model'
import diff from 'fast-diff'
import { splitPositionedTextToSentences } from '../../core/text/splitSentences'
import { textChunks } from '../../core/editor/textChunks'
import { getPositionedSelectionText } from './selectionText'
import type { TrackedRange } from './polishSuggestions'

/** With more new words than this share nobody knows any more for which of them a citation stood. */
const MANY_NEW = 0.1

export const isCitation = ({ type }: Node): boolean => type.name === 'citation'

/**
 * A sentence of the document with new words. Only what differs is written, so that formulas and formatting
 * stay, and citations too while most words are the same. Otherwise they gather before the mark that ends the
 * sentence, as do those behind it.
 */
export function polishedContent(doc: Node, { from, to }: TrackedRange, polished: string): Fragment {
  if (!polished) return Fragment.empty
  const { text, positions } = getPositionedSelectionText(doc, from, to)
  const changes = diff(text, polished)
  const nodes = writeDifferences(doc, { from, to }, positions, changes)
  const isNew = ([kind]: diff.Diff) => kind !== diff.EQUAL
  const newWords = changes.filter(isNew).reduce((sum, [, part]) => sum + part.length, 0)
  const end = nodes.findLastIndex((node) => node.isText)
  const isMoved = (node: Node, index: number) =>
    isCitation(node) && (index > end || newWords > MANY_NEW * polished.length)

  const sentence = doc
    .resolve(from)
    .parent.copy(Fragment.from(nodes.filter((node, index) => !isMoved(node, index))))
  const last = splitPositionedTextToSentences(textChunks(sentence), Infinity).at(-1)
  const place = last?.insertPos ?? sentence.content.size
  return sentence.content
    .cut(0, place)
    .append(Fragment.from(nodes.filter(isMoved)))
    .append(sentence.content.cut(place))
}

/** Whatever stands before the changed words, such as a formula or a line break, stays before them. */
function writeDifferences(
  doc: Node,
  { from, to }: TrackedRange,
  positions: number[],
  changes: diff.Diff[],
): Node[] {
  const nodes: Node[] = []
  let offset = 0
  let pos = from
  /** The place and the formatting of words that were just left out. */
  let replaced: { place: number; marks: readonly Mark[] } | undefined
  const take = (end: number) => {
    // The blank that stands for several nodes may be behind already.
    const start = pos
    pos = Math.max(start, end)
    return doc.slice(start, pos).content.content
  }
  for (const [kind, part] of changes) {
    if (kind === diff.INSERT) {
      const marks = replaced?.marks ?? doc.resolve(pos).marks()
      if (!replaced) nodes.push(...take(nextText(doc, pos, to)))
      nodes.splice(replaced?.place ?? nodes.length, 0, doc.type.schema.text(part, marks))
      continue
    }
    offset += part.length
    const taken = take(positions[offset - 1] + 1)
    const first = kind === diff.DELETE ? taken.findIndex((node) => node.isText) : -1
    replaced = first < 0 ? undefined : { place: nodes.length + first, marks: taken[first].marks }
    nodes.push(...taken.filter((node) => kind === diff.EQUAL || !node.isText))
  }
  return [...nodes, ...take(to)]
}

/** The place behind all that is no text. */
function nextText(doc: Node, pos: number, end: number): number {
  let next = pos
  while (next < end && !doc.resolve(next).nodeAfter?.isText) next++
  return next
}
