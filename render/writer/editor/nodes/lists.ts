import { Extension, mergeAttributes, Node, type Editor } from '@tiptap/core'
import { BulletList, ListItem, OrderedList } from '@tiptap/extension-list'
import type { Node as TextNode, ResolvedPos } from '@tiptap/pm/model'
import { TextSelection } from '@tiptap/pm/state'

const content = '(listItem | listParagraph)+'

export const MixedBulletList = BulletList.extend({ content })
export const MixedOrderedList = OrderedList.extend({ content })
export const WriterListItem = ListItem.extend({ content: '(paragraph|heading) block*' })

/** The key that moves items deeper does not lead out of the text where an item can't go deeper. */
export const ListTab = Extension.create({
  name: 'listTab',
  // Asked after the items themselves.
  priority: 50,
  addKeyboardShortcuts: () => ({
    Tab: ({ editor }) => editor.isActive('listItem') || editor.isActive('taskItem'),
  }),
})

/** Under the text of the item above, where its bullet would stand. */
const BESIDE_BULLET = '-35px'

/** A paragraph inside a list without a bullet of its own, so that an item's text can go on below it. */
export const ListParagraph = Node.create({
  name: 'listParagraph',
  content: 'inline*',

  addAttributes() {
    return {
      'data-list-paragraph': {
        default: 'true',
        parseHTML: (element) => element.dataset.listParagraph === 'true',
        renderHTML: () => ({ 'data-list-paragraph': 'true' }),
      },
      marginLeft: {
        default: null,
        parseHTML: (element) => element.style.marginLeft,
        renderHTML: ({ marginLeft }) =>
          marginLeft ? { style: `margin-left: ${BESIDE_BULLET}` } : {},
      },
    }
  },

  parseHTML: () => [{ tag: 'p[data-list-paragraph]' }],
  renderHTML: ({ HTMLAttributes }) => ['p', mergeAttributes(HTMLAttributes), 0],

  addKeyboardShortcuts: () => ({ Backspace: ({ editor }) => loosenFromList(editor) }),

  // Asked before the keys of the lists themselves.
  priority: 200,
})

/**
 * Backspace at the start of a list item takes its bullet away; once more, and its text joins the item above.
 * Everything that the item holds besides stays.
 */
function loosenFromList(editor: Editor): boolean {
  const { selection } = editor.state
  const { $from } = selection
  if (!selection.empty || $from.parentOffset > 0) return false
  const itemDepth = depthOf($from, 'listItem')
  if (itemDepth) {
    const isFirstBlock = $from.depth === itemDepth + 1 && $from.index(itemDepth) === 0
    return isFirstBlock && loosenChild(editor, itemDepth)
  }
  if ($from.parent.type.name !== 'listParagraph') return false
  return $from.index(-1) === 0 ? loosenChild(editor, $from.depth) : joinChildAbove(editor)
}

/** The first child of a list leaves it as a paragraph; others stay in it without a bullet. */
function loosenChild(editor: Editor, depth: number): boolean {
  const { tr, schema, selection } = editor.state
  const { $from } = selection
  const list = $from.node(depth - 1)
  const child = $from.node(depth)
  const text = $from.parent.content
  const further = child.type.name === 'listItem' ? childrenOf(child).slice(1) : []

  const isFirst = $from.index(depth - 1) === 0
  const start = $from.before(isFirst ? depth - 1 : depth)
  if (isFirst) {
    const rest = list.copy(list.content.cut(child.nodeSize))
    const before = [schema.nodes.paragraph.create(null, text), ...further]
    tr.replaceWith(start, $from.after(depth - 1), rest.childCount ? [...before, rest] : before)
  } else {
    const { listParagraph } = schema.nodes
    const loosened = listParagraph.create({ marginLeft: BESIDE_BULLET }, text)
    tr.replaceWith(start, $from.after(depth), [loosened, ...further.flatMap(asListChildren)])
  }
  tr.setSelection(TextSelection.create(tr.doc, start + 1))
  editor.view.dispatch(tr.scrollIntoView())
  return true
}

/** What an item held below its text, in the form in which it can stand in the list itself. */
function asListChildren(block: TextNode): TextNode[] {
  const { listItem, listParagraph, paragraph } = block.type.schema.nodes
  if (block.firstChild?.type === listItem) return childrenOf(block)
  if (block.type === paragraph) return [listParagraph.create(null, block.content)]
  return [listItem.create(null, [paragraph.create(), block])]
}

const childrenOf = ({ content }: TextNode): TextNode[] => [...content.content]

function joinChildAbove(editor: Editor): boolean {
  const { tr, selection } = editor.state
  const { $from } = selection
  const above = $from.node(-1).child($from.index(-1) - 1)
  const target = above.type.name === 'listItem' ? above.firstChild : above
  if (!target?.isTextblock) return false
  const aboveStart = $from.before() - above.nodeSize
  const join = aboveStart + (above === target ? 1 : 2) + target.content.size
  const text = $from.parent.content
  tr.delete($from.before(), $from.after()).insert(join, text)
  tr.setSelection(TextSelection.create(tr.doc, join))
  editor.view.dispatch(tr.scrollIntoView())
  return true
}

function depthOf(position: ResolvedPos, type: string): number {
  for (let depth = position.depth; depth > 0; depth--) {
    if (position.node(depth).type.name === type) return depth
  }
  return 0
}
