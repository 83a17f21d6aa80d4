import { onScopeDispose, ref, watch } from 'vue'

/**
 * The words marked in the results: those of the query on screen, once the user pauses, and at once
 * when other results come.
 */
export function useMarkedWords(query: () => string, results: () => unknown) {
  const markedWords = ref('')
  let pause: ReturnType<typeof setTimeout>
  const mark = () => (markedWords.value = query())

  watch(query, () => {
    clearTimeout(pause)
    pause = setTimeout(mark, 200)
  })
  watch(results, mark)
  onScopeDispose(() => clearTimeout(pause))

  return markedWords
}
