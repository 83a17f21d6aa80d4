import { watch, type Ref } from 'vue'
import { useMediaQuery } from '../../core/widgets/useMediaQuery'

/** In a narrower window a conversation between two panes could not be read. */
const NARROW = '(width < 1180px)'

/** In a narrow window the pane that is opened closes the other one. Of two open ones `later` stays. */
export function useOneSidePane(other: Ref<boolean>, later: Ref<boolean>): void {
  const isNarrow = useMediaQuery(NARROW)

  watch(
    [isNarrow, other, later],
    ([isNarrowNow, isOther, isLater], [, wasOther]) => {
      if (!isNarrowNow || !isOther || !isLater) return
      const isNew = wasOther === false
      if (isNew) later.value = false
      else other.value = false
    },
    { immediate: true },
  )
}
