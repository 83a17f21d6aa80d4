import CodeBlock from '@tiptap/extension-code-block'

export const WriterCodeBlock = CodeBlock.extend({
  addAttributes() {
    return {
      ...this.parent?.(),
      /** Whether long lines go on below. */
      wrap: {
        default: true,
        parseHTML: (element: HTMLElement) => element.getAttribute('data-wrap') !== 'false',
        renderHTML: ({ wrap }: { wrap?: boolean }) => ({ 'data-wrap': String(wrap) }),
      },
    }
  },
})
