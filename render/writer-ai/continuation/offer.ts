import { Plugin, PluginKey, type EditorState, type Transaction } from '@tiptap/pm/state'
import { Decoration, DecorationSet } from '@tiptap/pm/view'
import type { Entry } from '../../entries/entry'

export interface Continuation {
  text: string
  /** The work that the text relies on. */
  citedEntry?: Entry | null
}

/** What is offered at the caret: one text out of those that retries have brought. */
export interface Offer {
  pos: number
  continuations: Continuation[]
  index: number
  isRetrying: boolean
}

const pluginKey = new PluginKey<Offer | null>('ai-continue')

export const currentOffer = (state: EditorState): Offer | null => pluginKey.getState(state) ?? null

/** Shows another offer, or none. */
export const setOffer = (transaction: Transaction, offer: Offer | null): Transaction =>
  transaction.setMeta(pluginKey, offer)

/** Draws the offered text behind the caret, without a change of the document. */
export const offerPlugin = () =>
  new Plugin<Offer | null>({
    key: pluginKey,
    state: {
      init: () => null,
      apply(transaction, offer) {
        const next = transaction.getMeta(pluginKey) as Offer | null | undefined
        if (next !== undefined) return next
        // It goes with the next letter, wherever that comes from, and with the caret.
        return transaction.docChanged || transaction.selectionSet ? null : offer
      },
    },
    props: {
      decorations(state) {
        const offer = currentOffer(state)
        return offer && DecorationSet.create(state.doc, [drawText(offer)])
      },
    },
  })

function drawText({ pos, continuations, index }: Offer): Decoration {
  const { text } = continuations[index]
  const draw = () => {
    const ghost = document.createElement('span')
    ghost.className = 'ai-continue-text'
    ghost.textContent = text
    return ghost
  }
  return Decoration.widget(pos, draw, { side: 1, key: text })
}
