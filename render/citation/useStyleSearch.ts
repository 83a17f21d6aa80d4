import { computed, ref } from 'vue'
import { useCSLStore } from './cslStore'
import type { CslStyle } from './cslStyle'

/** The styles that a picker offers: the user's own, or those found among all public ones. */
export function useStyleSearch() {
  const store = useCSLStore()
  const foundStyles = ref<CslStyle[] | null>(null)
  const displayStyles = computed(() => foundStyles.value ?? store.styles)
  const searchLoading = ref(false)
  let lastQuery = ''

  async function handleSearchStyles(query: string): Promise<void> {
    lastQuery = query = query.trim()
    searchLoading.value = query !== ''
    const found = query ? await store.searchStyles(query) : null
    if (query !== lastQuery) return
    foundStyles.value = found
    searchLoading.value = false
  }

  return { displayStyles, searchLoading, handleSearchStyles }
}
