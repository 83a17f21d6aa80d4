import { Editor } from '@tiptap/core'
import { afterEach, expect, it } from 'vitest'
import { createWriterExtensions } from '../../writer/editor/writerExtensions'
import { insertBelow, replaceSelection, selectedText } from './applyResult'

let editor: Editor
afterEach(() => editor.destroy())

/** An editor in which the text from one square bracket to the next is selected. */
function open(html: string) {
  editor = new Editor({ extensions: createWriterExtensions(), content: html })
  const places: number[] = []
  editor.state.doc.descendants((node, pos) => {
    for (const { index } of node.text?.matchAll(/[[\]]/g) ?? []) places.push(pos + index)
  })
  const [from, to] = places
  const { tr } = editor.state
  editor.view.dispatch(
    tr
      .delete(to, to + 1)
      .delete(from, from + 1)
      .setMeta('addToHistory', false),
  )
  editor.commands.setTextSelection({ from, to: to - 1 })
}

/** The blocks without their attributes. */
const html = () =>
  editor
    .getHTML()
    .replace(/<(\w+) [^>]*>/g, '<$1>')
    .replace(/<p><\/p>$/, '')

it.each([
  ['<p>a [b] c</p>', 'x', '<p>a x c</p>'],
  [
    '<p>a <strong>[b] c</strong></p>',
    '<i>x</i>',
    '<p>a <strong>&lt;i&gt;x&lt;/i&gt; c</strong></p>',
  ],
  ['<h2>[a]</h2><p>b</p>', 'x', '<h2>x</h2><p>b</p>'],
  ['<p>a [b] c</p>', 'x\n\n**y**\n', '<p>a x</p><p>**y** c</p>'],
  ['<p>a [b</p><p>c] d</p>', 'x', '<p>a x d</p>'],
])('in %j puts %j in place of the selection', (content, text, result) => {
  open(content)
  const before = html()
  replaceSelection(editor, text)
  expect(html()).toBe(result)
  editor.commands.undo()
  expect(html()).toBe(before)
})

it.each([
  ['<p>Hello [wo]rld</p><p>b</p>', '<p>Hello world</p><p>x</p><p>y</p><p>b</p>'],
  ['<ul><li><p>[a]</p></li></ul>', '<ul><li><p>a</p><p>x</p><p>y</p></li></ul>'],
  [
    '<details open><summary>[a]</summary><div data-type="detailsContent"><p>b</p></div></details>',
    '<details><summary>a</summary><div><p>b</p></div></details><p>x</p><p>y</p>',
  ],
])('in %j adds a text below the block', (content, result) => {
  open(content)
  insertBelow(editor, 'x\ny')
  expect(html()).toBe(result)
})

it('sends the words of the selection', () => {
  open('<p>一[二<br>三</p><p>四]五</p>')
  expect(selectedText(editor)).toBe('二\n三 四')
})
