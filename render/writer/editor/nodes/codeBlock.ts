import CodeBlock from '@tiptap/extension-code-block'
import { CodeBlockView } from './codeBlockView'
import { CodePainter, codeColours } from './codePainter'

export const WriterCodeBlock = CodeBlock.extend({
  addOptions() {
    return { ...this.parent!(), enableTabIndentation: true }
  },

  addStorage: () => ({ painter: new CodePainter() }),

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

  addNodeView() {
    return (properties) => new CodeBlockView(properties, this.storage.painter)
  },

  addProseMirrorPlugins() {
    return [...(this.parent?.() ?? []), codeColours(this.storage.painter)]
  },
})
