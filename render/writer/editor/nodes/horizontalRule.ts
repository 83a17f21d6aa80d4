import { mergeAttributes } from '@tiptap/core'
import StockRule from '@tiptap/extension-horizontal-rule'
import { goOnBelow } from './goOnBelow'

export const HorizontalRule = StockRule.extend({
  renderHTML({ HTMLAttributes }) {
    const attributes = mergeAttributes(this.options.HTMLAttributes, HTMLAttributes, {
      'data-type': this.name,
    })
    return ['div', attributes, ['hr']]
  },

  addCommands() {
    return {
      setHorizontalRule:
        () =>
        ({ chain }) =>
          chain().insertContent({ type: this.name }).command(goOnBelow).run(),
    }
  },
})
