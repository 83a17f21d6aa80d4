import { Details } from '@tiptap/extension-details'
import { TextSelection } from '@tiptap/pm/state'
import { findWrappable } from './findWrappable'

/** A block that opens and closes below a line of its own. */
export const WriterDetails = Details.extend({
  addCommands() {
    return {
      ...this.parent?.(),
      setDetails:
        () =>
        ({ tr, dispatch, state: { schema } }) => {
          const range = findWrappable(tr.selection, this.type)
          if (!range || !dispatch) return range !== null
          const { detailsSummary, detailsContent } = schema.nodes
          const taken = tr.doc.slice(range.start, range.end).content
          const content = [detailsSummary.create(), detailsContent.create(null, taken)]
          // Open at first, so that the text that it takes in stays in sight.
          tr.replaceWith(range.start, range.end, this.type.create({ open: true }, content))
          tr.setSelection(TextSelection.create(tr.doc, range.start + 2))
          return true
        },
    }
  },
}).configure({
  persist: true,
  openWithoutDelay: true,
  HTMLAttributes: { class: 'details' },
  renderToggleButton: ({ element, isOpen }) => (element.ariaLabel = isOpen ? '收起' : '展开'),
})
