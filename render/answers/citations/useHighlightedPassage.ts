import { computed, ref } from 'vue'
import type { ResponseEnvelope } from '../../core/http/types'
import { useLatest } from '../../core/useLatest'
import type { DocHighlight } from '../../records/docHighlight'

/**
 * Where a source bears a sentence out, for the card of its citation. Until that is found, and without an
 * answer, all that is known of the source has to do.
 */
export function useHighlightedPassage(
  whole: string,
  find?: () => Promise<ResponseEnvelope<DocHighlight | null>>,
) {
  const latest = useLatest()
  const highlight = ref<DocHighlight | null>(null)
  const isLoading = ref(false)
  const fragments = computed(() =>
    (highlight.value?.contents ?? []).map((fragment) => fragment.trim()).filter(Boolean),
  )
  const passage = computed(
    () => highlight.value?.citation?.trim() || fragments.value.join(' ') || whole,
  )

  async function load(ask: NonNullable<typeof find>): Promise<void> {
    const signal = latest.start()
    isLoading.value = true
    const { code, data } = await ask()
    if (signal.aborted) return
    isLoading.value = false
    if (code === 0) highlight.value = data
  }
  if (find) void load(find)

  return { passage, fragments, isLoading }
}
