import { mergeAttributes, Node } from '@tiptap/core'

/** Known so that stored documents can name it; no block admits it. */
export const Figcaption = Node.create({
  name: 'figcaption',
  content: 'inline*',
  marks: 'link',
  selectable: false,
  draggable: false,
  parseHTML: () => [{ tag: 'figcaption' }],
  renderHTML: ({ HTMLAttributes }) => ['figcaption', mergeAttributes(HTMLAttributes), 0],
})
