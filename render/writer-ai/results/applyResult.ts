import type { Editor } from '@tiptap/core'
import { Fragment, Slice, type Mark, type Node, type Schema } from '@tiptap/pm/model'
import { TextSelection, type Transaction } from '@tiptap/pm/state'

/** The selected words, with blocks joined by a blank. Citations and pictures say nothing here. */
export function selectedText({ state }: Editor): string {
  const { from, to } = state.selection
  const ofLeaf = ({ type }: Node) => (type.name === 'hardBreak' ? '\n' : '')
  return state.doc.textBetween(from, to, ' ', ofLeaf)
}

/** Puts a text in place of the selection, whose first words it looks like. */
export function replaceSelection(editor: Editor, text: string): void {
  const { tr, schema, selection } = editor.state
  const { $from, $to, from, to } = selection
  const marks = $from.marksAcross($to) ?? []
  const paragraphs = toParagraphs(schema, text, marks)
  tr.replace(from, to, new Slice(Fragment.from(paragraphs), 1, 1))
  finish(editor, tr, tr.mapping.map(to))
}

/** Adds a text below the block in which the selection ends. */
export function insertBelow(editor: Editor, text: string): void {
  const { tr, schema, selection } = editor.state
  const { $to } = selection
  const paragraphs = Fragment.from(toParagraphs(schema, text))
  // Some blocks, such as the summary of a collapsible one, have no room for another below them.
  const hasRoomBelow = (depth: number) => {
    const after = $to.indexAfter(depth - 1)
    return $to.node(depth - 1).canReplace(after, after, paragraphs)
  }
  let depth = $to.depth
  while (depth > 0 && !hasRoomBelow(depth)) depth--
  const place = depth ? $to.after(depth) : $to.pos
  tr.insert(place, paragraphs)
  finish(editor, tr, place + paragraphs.size)
}

/** The caret goes behind the new text. */
function finish(editor: Editor, tr: Transaction, end: number) {
  tr.setSelection(TextSelection.near(tr.doc.resolve(end), -1))
  editor.view.dispatch(tr.scrollIntoView())
  editor.view.focus()
}

/** One for each line that says something. */
function toParagraphs(schema: Schema, text: string, marks: readonly Mark[] = []): Node[] {
  const lines = text.split(/\s*\n\s*/).filter(Boolean)
  return lines.map((line) => schema.nodes.paragraph.create(null, schema.text(line, marks)))
}
