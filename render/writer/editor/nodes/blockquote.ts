import Blockquote from '@tiptap/extension-blockquote'
import { findWrappable } from './findWrappable'

export const WriterBlockquote = Blockquote.extend({
  addCommands() {
    return {
      ...this.parent?.(),
      setBlockquote:
        () =>
        ({ tr, dispatch }) => {
          const range = findWrappable(tr.selection, this.type)
          if (range && dispatch) tr.wrap(range, [{ type: this.type }])
          return range !== null
        },
      toggleBlockquote:
        () =>
        ({ editor, commands }) =>
          editor.isActive(this.name) ? commands.unsetBlockquote() : commands.setBlockquote(),
    }
  },
})
