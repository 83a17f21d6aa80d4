import { mergeAttributes } from '@tiptap/core'
import StockRule from '@tiptap/extension-horizontal-rule'
import { NodeSelection, TextSelection } from '@tiptap/pm/state'

export const HorizontalRule = StockRule.extend({
  renderHTML({ HTMLAttributes }) {
    const attributes = mergeAttributes(this.options.HTMLAttributes, HTMLAttributes, {
      'data-type': this.name,
    })
    return ['div', attributes, ['hr']]
  },

  addCommands() {
    const stock = this.parent!()
    return {
      ...stock,
      /** The library selects the table or list that follows, which the next key would replace. */
      setHorizontalRule: () => (properties) => {
        const isSet = stock.setHorizontalRule!()(properties)
        const { tr, state, dispatch } = properties
        const { selection } = tr
        if (isSet && dispatch && selection instanceof NodeSelection) {
          tr.insert(selection.from, state.schema.nodes.paragraph.create())
          tr.setSelection(TextSelection.create(tr.doc, selection.from + 1))
        }
        return isSet
      },
    }
  },
})
