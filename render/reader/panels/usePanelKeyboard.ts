import { onScopeDispose, type Ref } from 'vue'

/** Where one goes on: a field to write in, or else the first control. */
const controlIn = (panels: HTMLElement): HTMLElement | undefined => {
  const shown = (selector: string) =>
    [...panels.querySelectorAll<HTMLElement>(selector)].find((one) => one.checkVisibility())
  return shown('textarea:enabled') ?? shown('button:enabled')
}

/**
 * Leads the keyboard from a button into the panel that it opens, as soon as that is there: its code may still be on
 * its way. Whoever goes elsewhere meanwhile is left there.
 */
export function usePanelKeyboard(panels: Readonly<Ref<HTMLElement | null>>): () => void {
  let watching: MutationObserver | undefined
  const end = () => watching?.disconnect()
  onScopeDispose(end)

  return () => {
    end()
    const button = document.activeElement
    const enter = () => {
      if (document.activeElement !== button) return end()
      const control = controlIn(panels.value!)
      if (!control) return
      end()
      control.focus({ preventScroll: true })
    }
    watching = new MutationObserver(enter)
    watching.observe(panels.value!, { childList: true, subtree: true, attributeFilter: ['style'] })
  }
}
