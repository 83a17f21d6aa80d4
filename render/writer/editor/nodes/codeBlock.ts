import { getTextSerializersFromSchema, InputRule, type Attributes } from '@tiptap/core'
import CodeBlock from '@tiptap/extension-code-block'
import { Fragment, Slice } from '@tiptap/pm/model'
import { Plugin, type Transaction } from '@tiptap/pm/state'
import type { EditorView } from '@tiptap/pm/view'
import { canHold } from '../../../core/editor/canHold'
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
    return [
      ...(this.parent?.() ?? []),
      codeColours(this.storage.painter),
      new Plugin({ props: { transformPasted: breakLines } }),
    ]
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

/** Code that is pasted where it can't be a block of its own breaks its lines as text does, or not at all. */
function breakLines(slice: Slice, { state }: EditorView): Slice {
  const { schema, selection } = state
  const { $from } = selection
  const { parent } = $from
  const [code, ...others] = slice.content.content
  if (!slice.openStart || !code?.type.spec.code || others.length) return slice
  const isBlock =
    !parent.isTextblock ||
    parent.type.spec.code ||
    (!parent.childCount &&
      $from.node(-1).canReplaceWith($from.index(-1), $from.indexAfter(-1), code.type))
  if (isBlock) return slice
  const lineBreak = canHold(state, 'hardBreak') ? schema.nodes.hardBreak.create() : schema.text(' ')
  const parts = code.textContent.split(/(\n)/).filter(Boolean)
  const text = parts.map((part) => (part === '\n' ? lineBreak : schema.text(part)))
  const line = schema.nodes.paragraph.create(null, text)
  return new Slice(Fragment.from(line), slice.openStart, slice.openEnd)
}
