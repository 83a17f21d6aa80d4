import {
  AtSign,
  Code,
  Heading1,
  Heading2,
  Heading3,
  Heading4,
  Heading5,
  Heading6,
  Image,
  List,
  ListCollapse,
  ListOrdered,
  ListTodo,
  Minus,
  Pilcrow,
  Radical,
  Redo2,
  SquareCode,
  Table,
  TextAlignCenter,
  TextAlignEnd,
  TextAlignJustify,
  TextAlignStart,
  TextQuote,
  Undo2,
} from '@lucide/vue'
import type { ChainedCommands, Editor } from '@tiptap/core'
import type { Node } from '@tiptap/pm/model'
import { TextSelection } from '@tiptap/pm/state'
import type { Component } from 'vue'
import { hasCommand, runCommand } from '../editor/optionalCommands'
import { openMathFormulaDialog } from '../math/mathDialog'
import { selectedFormula } from '../math/selectedFormula'

/** One control of the toolbar, as a button or as a row of a menu. */
export interface ToolbarItem {
  icon: Component
  label: string
  /** "Mod", "Shift", "Alt" or a letter; shown beside the label. */
  keyboardShortcut?: string[]
  command: () => void
  isActive?: () => boolean
  disabled?: () => boolean
}

/** The controls that work on the text, in the groups in which the toolbar shows them. */
export function createToolbarItems(editor: Editor) {
  const run = (edit: (chain: ChainedCommands) => ChainedCommands) => () =>
    void edit(editor.chain().focus()).run()

  const history: ToolbarItem[] = [
    {
      icon: Undo2,
      label: '撤销',
      keyboardShortcut: ['Mod', 'Z'],
      command: run((chain) => chain.undo()),
      disabled: () => !editor.can().undo(),
    },
    {
      icon: Redo2,
      label: '重做',
      keyboardShortcut: ['Mod', 'Shift', 'Z'],
      command: run((chain) => chain.redo()),
      disabled: () => !editor.can().redo(),
    },
  ]

  const headings = headingRows.map(([level, label, icon]): ToolbarItem => ({
    icon,
    label,
    command: run((chain) => chain.toggleHeading({ level })),
    isActive: () => editor.isActive('heading', { level }),
  }))

  const textStyles: ToolbarItem[] = [
    {
      icon: Pilcrow,
      label: '正文',
      command: run((chain) => chain.setParagraph()),
      isActive: () => editor.isActive('paragraph'),
    },
    ...headings,
    {
      icon: List,
      label: '无序列表',
      command: run((chain) => chain.toggleBulletList()),
      isActive: () => editor.isActive('bulletList'),
      disabled: () => !editor.can().toggleBulletList(),
    },
    {
      icon: ListOrdered,
      label: '有序列表',
      command: run((chain) => chain.toggleOrderedList()),
      isActive: () => editor.isActive('orderedList'),
      disabled: () => !editor.can().toggleOrderedList(),
    },
    {
      icon: ListTodo,
      label: '任务列表',
      command: run((chain) => chain.toggleTaskList()),
      isActive: () => editor.isActive('taskList'),
      disabled: () => !editor.can().toggleTaskList(),
    },
    {
      icon: ListCollapse,
      label: '折叠列表',
      command: run((chain) => chain.setDetails()),
      disabled: () => !editor.can().setDetails(),
    },
  ]

  const alignments = alignmentRows.map(([value, label, icon]): ToolbarItem => {
    const isActive = () => editor.isActive({ textAlign: value })
    return {
      icon,
      label,
      command: run((chain) => (isActive() ? chain.unsetTextAlign() : chain.setTextAlign(value))),
      isActive,
    }
  })

  const hasCitationMenu = editor.extensionManager.extensions.some(
    ({ name }) => name === 'citationCommand',
  )
  const citing: ToolbarItem | undefined = hasCitationMenu
    ? { icon: AtSign, label: '引用', command: run((chain) => chain.insertContent('@')) }
    : undefined

  const emptyTable = { rows: 3, cols: 3, withHeaderRow: false }
  const image: ToolbarItem = {
    icon: Image,
    label: '图片',
    command() {
      editor.commands.focus()
      runCommand(editor, 'setImageUpload')
    },
  }
  const insertions: ToolbarItem[] = [
    {
      icon: Table,
      label: '表格',
      command: run((chain) => chain.insertTable(emptyTable)),
      disabled: () => !editor.can().insertTable(emptyTable),
    },
    ...(hasCommand(editor, 'setImageUpload') ? [image] : []),
    {
      icon: Radical,
      label: 'LaTeX公式',
      command: () => insertFormula(editor),
      isActive: () => selectedFormula(editor) !== undefined,
    },
    {
      icon: Minus,
      label: '水平线',
      command: run((chain) => chain.setHorizontalRule()),
    },
    {
      icon: Code,
      label: '行内代码',
      command: run((chain) => chain.toggleCode()),
      isActive: () => editor.isActive('code'),
    },
    {
      icon: SquareCode,
      label: '代码块',
      command: run((chain) => chain.toggleCodeBlock()),
      isActive: () => editor.isActive('codeBlock'),
    },
    {
      icon: TextQuote,
      label: '引用内容',
      command: run((chain) => chain.toggleBlockquote()),
      isActive: () => editor.isActive('blockquote'),
    },
  ]

  return { history, citing, textStyles, alignments, insertions }
}

const headingRows: [1 | 2 | 3 | 4 | 5 | 6, string, Component][] = [
  [1, '一级标题', Heading1],
  [2, '二级标题', Heading2],
  [3, '三级标题', Heading3],
  [4, '四级标题', Heading4],
  [5, '五级标题', Heading5],
  [6, '六级标题', Heading6],
]

const alignmentRows: [string, string, Component][] = [
  ['left', '左对齐', TextAlignStart],
  ['center', '居中对齐', TextAlignCenter],
  ['right', '右对齐', TextAlignEnd],
  ['justify', '两端对齐', TextAlignJustify],
]

const formulaSource = ({ attrs }: Node): string => attrs.latex ?? ''

/** Selected text becomes a formula; without any the user is asked for one. */
function insertFormula(editor: Editor): void {
  const formula = selectedFormula(editor)
  if (formula) return openMathFormulaDialog(formula.attrs.latex, true)

  const { selection, doc } = editor.state
  const { from, to } = selection
  // Pictures and table cells are selected too, but they hold nothing that a formula could replace.
  const isText = selection instanceof TextSelection
  const latex = isText ? doc.textBetween(from, to, ' ', formulaSource).trim() : ''
  if (!latex) return openMathFormulaDialog()
  editor
    .chain()
    .focus()
    .insertContentAt({ from, to }, { type: 'inlineMath', attrs: { latex } })
    .run()
}
