import { nextTick, onBeforeUnmount, onMounted, type Ref } from 'vue'
import { keyOwner } from '../../core/widgets/keyOwner'

const STOPS = 'a[href], button:enabled, summary, [tabindex]:not([tabindex="-1"])'

/**
 * While the pane is there the keys of the whole page work on it, unless a field, a menu or a dialog has
 * them. The focus goes into the pane and, when it closes, back to where it was.
 */
export function usePaneKeys(
  pane: Readonly<Ref<HTMLElement | null>>,
  { close, step }: { close: () => void; step: (direction: -1 | 1) => boolean },
) {
  let opener = document.activeElement as HTMLElement | null

  /** Another citation may be opened while the pane is there. */
  function noteOpener({ target }: FocusEvent) {
    if (!pane.value?.contains(target as Element)) opener = target as HTMLElement
  }

  const stops = () => [...(pane.value?.querySelectorAll<HTMLElement>(STOPS) ?? [])]

  function handleKey(event: KeyboardEvent) {
    if (event.defaultPrevented || event.isComposing) return
    const owner = keyOwner(event)
    if (owner && owner !== pane.value) return
    if (handle(event)) event.preventDefault()
  }

  /** False leaves the key to the page. */
  function handle({ key, shiftKey }: KeyboardEvent): boolean {
    if (key === 'ArrowLeft') return step(-1)
    if (key === 'ArrowRight') return step(1)
    if (key === 'Tab') return keepInside(shiftKey)
    if (key === 'Escape') close()
    return key === 'Escape'
  }

  function keepInside(isBackwards: boolean): boolean {
    const all = stops()
    const current = all.indexOf(document.activeElement as HTMLElement)
    const isInside = pane.value?.contains(document.activeElement)
    const edge = isBackwards ? 0 : all.length - 1
    if (all.length === 0 || (isInside && current !== edge)) return false
    all.at(isInside && isBackwards ? -1 : 0)!.focus()
    return true
  }

  onMounted(() => {
    window.addEventListener('keydown', handleKey)
    window.addEventListener('focusin', noteOpener)
    void nextTick(() => stops()[0]?.focus())
  })
  onBeforeUnmount(() => {
    window.removeEventListener('keydown', handleKey)
    window.removeEventListener('focusin', noteOpener)
    // What the pane had hidden is there again a moment later.
    void nextTick(() => opener?.focus())
  })
}
