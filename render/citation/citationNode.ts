import { mergeAttributes, Node, type Editor } from '@tiptap/core'
import { parseIds } from './citationIds'
import { findCitedNodes, toCitedNode, type CitationAttributes } from './citedNodes'

declare module '@tiptap/core' {
  interface Commands<ReturnType> {
    citation: {
      /** Puts a citation in place of the selection. */
      insertCitation: (attributes: Partial<CitationAttributes>) => ReturnType
    }
  }
}

interface CitationNodeOptions {
  /** Told of the works whose citations the user deletes by keyboard. */
  onDelete: (editor: Editor, entryIds: number[]) => void
}

/** A citation in the text. It shows what the document's style makes of the works that it names. */
export const CitationNode = Node.create<CitationNodeOptions>({
  name: 'citation',
  group: 'inline',
  inline: true,
  atom: true,
  selectable: true,
  draggable: true,

  addOptions: () => ({ onDelete: () => {} }),

  addAttributes() {
    return {
      citationNodeId: textAttribute('citationNodeId', 'data-citation-node-id'),
      bibliographyId: textAttribute('bibliographyId', 'data-bibliography-id'),
      entryId: textAttribute('entryId', 'data-entry-id'),
      citationText: {
        default: '',
        parseHTML: (element) => element.textContent,
        renderHTML: () => ({}),
      },
      clustered: {
        default: false,
        parseHTML: (element) => element.getAttribute('data-clustered') === 'true',
        renderHTML: ({ clustered }) => ({ 'data-clustered': String(clustered) }),
      },
      entryData: {
        default: null,
        parseHTML: (element) => parseEntryData(element.getAttribute('data-entry-data')),
        renderHTML: ({ entryData }) =>
          entryData ? { 'data-entry-data': JSON.stringify(entryData) } : {},
      },
      hidden: {
        default: false,
        parseHTML: (element) => element.getAttribute('data-citation-hidden') === 'true',
        renderHTML: ({ hidden }) => (hidden ? { 'data-citation-hidden': 'true' } : {}),
      },
    }
  },

  parseHTML: () => [{ tag: 'span[data-citation-node-id]' }],

  renderHTML({ node, HTMLAttributes }) {
    const looks = {
      class: classOf(node.attrs as CitationAttributes),
      contenteditable: 'false',
      'data-entry-count': parseIds(node.attrs.entryId).length,
    }
    return ['span', mergeAttributes(HTMLAttributes, looks), node.attrs.citationText]
  },

  /** Changes its text in place: a citation beside the caret that is drawn anew would disturb the typing. */
  addNodeView() {
    return ({ node }) => {
      const dom = document.createElement('span')
      const draw = (attrs: CitationAttributes) => {
        dom.className = classOf(attrs)
        if (dom.textContent !== attrs.citationText) dom.textContent = attrs.citationText
      }
      draw(node.attrs as CitationAttributes)
      return {
        dom,
        update(next) {
          if (next.type !== node.type) return false
          draw(next.attrs as CitationAttributes)
          return true
        },
        ignoreMutation: () => true,
      }
    }
  },

  renderText: ({ node }) => (node.attrs.hidden ? '' : node.attrs.citationText),

  addCommands() {
    return {
      insertCitation:
        (attributes) =>
        ({ commands }) =>
          commands.insertContent({ type: this.name, attrs: attributes }),
    }
  },

  addKeyboardShortcuts() {
    const deleteCitations = (side: 'nodeBefore' | 'nodeAfter') => () => {
      const { editor, options } = this
      const { selection, doc, tr } = editor.state
      const { from, to, $from } = selection
      if (!selection.empty) {
        const cited = findCitedNodes(doc).filter(({ pos }) => pos >= from && pos < to)
        if (cited.length) {
          options.onDelete(
            editor,
            cited.flatMap(({ entryIds }) => entryIds),
          )
        }
        return false
      }
      const node = $from[side]
      if (node?.type !== this.type) return false
      const pos = side === 'nodeBefore' ? from - node.nodeSize : from
      editor.view.dispatch(tr.delete(pos, pos + node.nodeSize).scrollIntoView())
      options.onDelete(editor, toCitedNode(node, pos).entryIds)
      return true
    }
    return { Backspace: deleteCitations('nodeBefore'), Delete: deleteCitations('nodeAfter') }
  },
})

function classOf({ clustered, citationNodeId, hidden }: CitationAttributes): string {
  const isMerged = clustered || citationNodeId.includes(',')
  const kind = isMerged ? 'citation-clustered' : 'citation-single'
  return `citation-node ${kind}${hidden ? ' citation-hidden' : ''}`
}

const textAttribute = (name: string, htmlName: string) => ({
  default: '',
  parseHTML: (element: HTMLElement) => element.getAttribute(htmlName) ?? '',
  renderHTML: (attributes: Record<string, unknown>) =>
    attributes[name] ? { [htmlName]: attributes[name] } : {},
})

function parseEntryData(text: string | null): unknown {
  if (!text) return null
  try {
    return JSON.parse(text)
  } catch (error) {
    console.error('Failed to parse entry data:', error)
    return null
  }
}
