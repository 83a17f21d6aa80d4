import { computed, ref, watch } from 'vue'
import { useMediaQuery } from '../../../core/widgets/useMediaQuery'
import type { ReaderOptions } from '../reader'

/**
 * Whether the side bar is open, and how wide. In a narrow window it lies over the pages, and only for the
 * moment: the user's choice is about windows with room for both.
 */
export function useSidebar({ sidebarOpen, sidebarWidth, events }: ReaderOptions) {
  const isNarrow = useMediaQuery('(width < 620px)')
  const isWanted = ref(sidebarOpen)
  const isCovering = ref(false)
  watch(isNarrow, () => (isCovering.value = false))

  const width = ref(sidebarWidth)

  return {
    isOpen: computed(() => (isNarrow.value ? isCovering.value : isWanted.value)),
    width,
    /** What it takes from the pages. */
    widthBeside: computed(() => (isWanted.value && !isNarrow.value ? width.value : 0)),

    toggle() {
      if (isNarrow.value) {
        isCovering.value = !isCovering.value
      } else {
        isWanted.value = !isWanted.value
        events.sidebarToggled(isWanted.value)
      }
    },

    /** The user goes on with the pages. */
    uncover: () => (isCovering.value = false),
  }
}
