import { TextStyle } from '@tiptap/extension-text-style'

/** Pages give nearly every piece of text a style; only those with a colour matter here. */
export const ColouredText = TextStyle.extend({
  parseHTML: () => [
    {
      tag: 'span',
      consuming: false,
      getAttrs: (element) => (element.style.color ? null : false),
    },
  ],
})
