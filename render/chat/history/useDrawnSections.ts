import { computed, nextTick, ref, watch } from 'vue'
import type { Section } from './composedRecords'

/** Milliseconds after which a section is drawn, however busy the page is. */
const PATIENCE = 300

/** A long text takes its time to be drawn: after the first section the others follow while nothing else happens. */
export function useDrawnSections(sections: () => Section[]) {
  const count = ref(1)
  const drawn = computed(() => sections().slice(0, count.value))

  watch(sections, () => (count.value = 1))
  watch(
    [sections, count],
    (_now, _before, onCleanup) => {
      if (count.value >= sections().length) return
      const request = requestIdleCallback(() => count.value++, { timeout: PATIENCE })
      onCleanup(() => cancelIdleCallback(request))
    },
    { immediate: true, flush: 'post' },
  )

  async function drawAll(): Promise<void> {
    count.value = sections().length
    await nextTick()
  }

  return { drawn, drawAll }
}
