import { getTextSerializersFromSchema, InputRule, type Attributes } from '@tiptap/core'
import CodeBlock from '@tiptap/extension-code-block'
import type { Transaction } from '@tiptap/pm/state'
import { CodeBlockView } from './codeBlockView'
import { CodePainter, codeColours } from './codePainter'

export const WriterCodeBlock = CodeBlock.extend({
  addOptions() {
    return { ...this.parent!(), enableTabIndentation: true }
  },

  addStorage: () => ({ painter: new CodePainter() }),

  addAttributes() {
    const stock: Attributes = this.parent!()
    return {
      ...stock,
      language: { ...stock.language, validate: 'string|null' },
      /** Whether long lines go on below. */
      wrap: {
        default: true,
        parseHTML: (element: HTMLElement) => element.getAttribute('data-wrap') !== 'false',
        renderHTML: ({ wrap }: { wrap?: boolean }) => ({ 'data-wrap': String(wrap) }),
      },
    }
  },

  addCommands() {
    const stock = this.parent!()
    return {
      ...stock,
      toggleCodeBlock: (attributes) => (properties) => {
        if (properties.dispatch) spellOut(properties.tr)
        return stock.toggleCodeBlock!(attributes)(properties)
      },
    }
  },

  addInputRules() {
    return this.parent!().map(
      ({ find, handler }) =>
        new InputRule({
          find,
          handler(typed) {
            spellOut(typed.state.tr)
            return handler(typed)
          },
        }),
    )
  },

  addNodeView() {
    return (properties) => new CodeBlockView(properties, this.storage.painter)
  },

  addProseMirrorPlugins() {
    return [...(this.parent?.() ?? []), codeColours(this.storage.painter)]
  },
})

/** Code is plain text: formulas and citations stay in it as they read. */
function spellOut(tr: Transaction) {
  const { $from, $to } = tr.selection
  const { doc } = tr
  const { schema } = doc.type
  const serializers = getTextSerializersFromSchema(schema)
  const start = tr.steps.length
  doc.nodesBetween($from.start(), $to.end(), (node, pos, parent, index) => {
    const serialize = serializers[node.type.name]
    if (!node.isInline || !node.isLeaf || node.isText || !serialize || !parent) return
    const text = serialize({ node, pos, parent, index, range: { from: pos, to: pos + 1 } })
    const place = tr.mapping.slice(start).map(pos)
    tr.replaceWith(place, place + 1, text ? schema.text(text) : [])
  })
}
