import { shift } from '@floating-ui/dom'
import { Extension, type Editor, type Range } from '@tiptap/core'
import { PluginKey } from '@tiptap/pm/state'
import Suggestion, { type SuggestionProps } from '@tiptap/suggestion'
import { VueRenderer } from '@tiptap/vue-3'
import type { Component } from 'vue'
import { insertedKinds, textKinds } from '../editor/blockKinds'
import { runCommand } from '../editor/optionalCommands'
import SlashMentionMenu from './SlashMentionMenu.vue'

export interface SlashCommandItem {
  icon: Component
  label: string
  keywords: string[]
  command: (editor: Editor, range: Range) => void
}

/** The commands that a "/" in the text offers. */
export const getSlashCommandItems = (): SlashCommandItem[] =>
  [...textKinds, ...insertedKinds].map(({ icon, label, slashLabel = label, pinyin, apply }) => ({
    icon,
    label: slashLabel,
    keywords: [slashLabel, pinyin],
    command: (editor, range) => void apply(editor.chain().focus().deleteRange(range)).run(),
  }))

/** Those whose name or pinyin holds what was typed. */
export function findSlashCommands(query: string): SlashCommandItem[] {
  // Input methods set the syllables apart while they are typed.
  const wanted = query.toLowerCase().replaceAll("'", '')
  return getSlashCommandItems().filter(({ keywords }) =>
    keywords.some((keyword) => keyword.includes(wanted)),
  )
}

export const SlashCommand = () =>
  Extension.create({
    name: 'slashCommand',
    // Its keys come before those of the editor.
    priority: 300,

    addProseMirrorPlugins() {
      return [
        Suggestion({
          editor: this.editor,
          char: '/',
          pluginKey: new PluginKey('slash-mention-suggestion'),
          allow: ({ state }) => !state.selection.$from.parent.type.spec.code,
          flip: false,
          offset: { mainAxis: 8, crossAxis: 16 },
          floatingUi: { strategy: 'fixed', middleware: [shift({ crossAxis: true, padding: 8 })] },
          render: showMenu,
        }),
      ]
    },
  })

function showMenu() {
  let menu: VueRenderer | undefined
  let unmount: (() => void) | undefined
  const propertiesOf = ({ query, editor, range }: SuggestionProps) => ({
    items: findSlashCommands(query),
    editor,
    range,
  })

  return {
    onStart(suggestion: SuggestionProps) {
      const { editor } = suggestion
      runCommand(editor, 'setAiContinuePaused', true, 'slash start')
      menu = new VueRenderer(SlashMentionMenu, { editor, props: propertiesOf(suggestion) })
      unmount = suggestion.mount(menu.element as HTMLElement)
    },
    onUpdate: (suggestion: SuggestionProps) => menu?.updateProps(propertiesOf(suggestion)),
    onKeyDown: ({ event }: { event: KeyboardEvent }): boolean =>
      menu?.ref?.onKeyDown(event) ?? false,
    onExit({ editor }: SuggestionProps) {
      runCommand(editor, 'setAiContinuePaused', false, 'slash exit')
      unmount?.()
      menu?.destroy()
    },
  }
}
