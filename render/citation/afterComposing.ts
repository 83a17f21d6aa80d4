import type { EditorView } from '@tiptap/pm/view'

/** Milliseconds after which the editor has taken over what an input method wrote. */
const TAKE_OVER = 50

/**
 * Runs at once, or when the input method has finished its word: it loses its place when the text around
 * it changes.
 */
export function afterComposing(view: EditorView, run: () => void): void {
  if (view.isDestroyed) return
  if (!view.composing) return run()
  const retry = () => setTimeout(() => afterComposing(view, run), TAKE_OVER)
  view.dom.addEventListener('compositionend', retry, { once: true })
}
