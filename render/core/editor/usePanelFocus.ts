import type { Editor } from '@tiptap/core'
import { nextTick, onBeforeUnmount, watch, type Ref } from 'vue'

/**
 * The keyboard follows into a panel that it has opened beside the text, and goes back when that closes. The
 * text keeps it where the panel was opened by mouse.
 */
export function usePanelFocus(
  panel: Readonly<Ref<HTMLElement | null>>,
  editor: Editor,
  /** Changes with each request for the panel; false while it is closed. */
  request: () => unknown,
): void {
  const leave = () => {
    if (panel.value?.contains(document.activeElement)) editor.commands.focus()
  }
  watch(
    request,
    async (isWanted) => {
      if (!isWanted) return leave()
      await nextTick()
      if (!editor.isFocused) panel.value?.focus({ preventScroll: true })
    },
    { immediate: true },
  )
  onBeforeUnmount(leave)
}
