import { Extension } from '@tiptap/core'
import { isHistoryTransaction } from '@tiptap/pm/history'
import { Plugin, PluginKey, type Transaction } from '@tiptap/pm/state'
import type { StepMap, Transform } from '@tiptap/pm/transform'

/** A part of the document whose words were written elsewhere. */
type Range = [from: number, to: number]

const key = new PluginKey<Range[]>('ownUndo')

/** Tells of a transaction which of its steps bring in what was written elsewhere. */
export function markForeign(
  transaction: Transaction,
  first = 0,
  count = transaction.steps.length,
): Transaction {
  return transaction.setMeta('addToHistory', false).setMeta(key, { first, end: first + count })
}

/**
 * Undo takes back only what was written here. It stops before a change that holds words from elsewhere by
 * now, such as a paragraph that was moved here and written on in another window.
 */
export const OwnUndo = Extension.create({
  name: 'ownUndo',
  addProseMirrorPlugins: () => [
    new Plugin<Range[]>({
      key,
      state: {
        init: () => [],
        apply(transaction, ranges) {
          if (!transaction.docChanged) return ranges
          const foreign = transaction.getMeta(key) as { first: number; end: number } | undefined
          if (!ranges.length && !foreign) return ranges
          return rangesAfter(transaction, ranges, foreign)
        },
      },
      filterTransaction: (transaction, state) =>
        !isHistoryTransaction(transaction) || !removesAny(transaction, key.getState(state)!),
    }),
  ],
})

function rangesAfter(
  { mapping }: Transform,
  ranges: Range[],
  foreign = { first: 0, end: 0 },
): Range[] {
  return mapping.maps.reduce((current, map, index) => {
    const isForeign = index >= foreign.first && index < foreign.end
    return throughStep(map, current, isForeign)
  }, ranges)
}

/** What a step writes belongs to whoever made it, also in the middle of other words. */
function throughStep(map: StepMap, ranges: Range[], isForeign: boolean): Range[] {
  let result = ranges.map(([from, to]): Range => [map.map(from, 1), map.map(to, -1)])
  map.forEach((_from, _to, start, end) => {
    result = result.flatMap(([from, to]): Range[] =>
      end <= from || start >= to
        ? [[from, to]]
        : [
            [from, start],
            [end, to],
          ],
    )
    if (isForeign) result.push([start, end])
  })
  return result.filter(([from, to]) => from < to)
}

function removesAny({ mapping }: Transform, ranges: Range[]): boolean {
  let current = ranges
  return mapping.maps.some((map) => {
    let isHit = false
    map.forEach((start, end) => {
      isHit ||= current.some(([from, to]) => start < to && end > from)
    })
    current = throughStep(map, current, false)
    return isHit
  })
}
