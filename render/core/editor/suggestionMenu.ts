import type { Middleware } from '@floating-ui/dom'
import type { EditorState, Plugin, PluginKey, Transaction } from '@tiptap/pm/state'
import Suggestion, { type SuggestionOptions, type SuggestionProps } from '@tiptap/suggestion'
import { VueRenderer } from '@tiptap/vue-3'
import type { Component } from 'vue'
import { runCommand } from './optionalCommands'

interface SuggestionMenuOptions extends Omit<SuggestionOptions, 'render' | 'placement'> {
  pluginKey: PluginKey
  /** Says who holds up the continuation by AI. */
  name: string
  /** Offers `onKeyDown`, which answers whether it has handled a key of the text. */
  menu: Component
  /** Keeps it in the window. */
  placement: Middleware[]
  propertiesOf: (suggestion: SuggestionProps) => Record<string, unknown>
}

/** A menu at a character typed into the text, which keeps the focus and lends the menu its keys. */
export const suggestionMenu = ({
  name,
  menu: component,
  placement,
  propertiesOf,
  ...options
}: SuggestionMenuOptions): Plugin =>
  Suggestion({
    offset: { mainAxis: 8, crossAxis: 16 },
    flip: false,
    floatingUi: { strategy: 'fixed', middleware: placement },
    shouldShow: ({ editor, transaction }) =>
      options.pluginKey.getState(editor.state)?.active || isTyped(transaction),
    ...options,
    render() {
      let menu: VueRenderer | undefined
      let unmount: (() => void) | undefined
      return {
        onStart(suggestion: SuggestionProps) {
          const { editor } = suggestion
          runCommand(editor, 'setAiContinuePaused', true, `${name} start`)
          menu = new VueRenderer(component, { editor, props: propertiesOf(suggestion) })
          unmount = suggestion.mount(menu.element as HTMLElement)
        },
        onUpdate: (suggestion: SuggestionProps) => menu?.updateProps(propertiesOf(suggestion)),
        onKeyDown: ({ event }: { event: KeyboardEvent }): boolean =>
          menu?.ref?.onKeyDown(event) ?? false,
        onExit({ editor }: SuggestionProps) {
          runCommand(editor, 'setAiContinuePaused', false, `${name} exit`)
          unmount?.()
          menu?.destroy()
        },
      }
    },
  })

/** A caret that passes, text that undo brings back, or a change of the page's own does not ask for a menu. */
function isTyped(transaction: Transaction): boolean {
  const cause: Transaction = transaction.getMeta('appendedTransaction') ?? transaction
  const isUndo = cause.getMeta('history$') !== undefined
  return cause.docChanged && !isUndo && cause.getMeta('addToHistory') !== false
}

/** Code has slashes and "@" of its own. */
export function isInCode({ selection: { $from }, storedMarks }: EditorState): boolean {
  const marks = storedMarks ?? $from.marks()
  return Boolean($from.parent.type.spec.code) || marks.some(({ type }) => type.name === 'code')
}
