import { watch } from 'vue'
import { takeLostFocus } from './takeLostFocus'

/**
 * The button that opens something may vanish with that, and the one that closes it as well: the keyboard goes on
 * at the first control of what has come in its place, or at that itself.
 */
export function useToggledFocus(
  isOpen: () => unknown,
  present: () => HTMLElement | null | undefined,
): void {
  watch(
    isOpen,
    () => {
      const place = present()
      takeLostFocus(place?.querySelector<HTMLElement>('button, input') ?? place ?? null)
    },
    { flush: 'post' },
  )
}
