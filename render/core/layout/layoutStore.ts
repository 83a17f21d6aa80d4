import { defineStore } from 'pinia'
import { ref } from 'vue'
import { onUserChange } from '../session'

export type SidePanel = 'library' | 'documents'
type LibraryTab = 'sources' | 'collections'

/** Which side panel the writer's home and the reader show, and what is typed into it. */
export const useLayoutStore = defineStore('layout', () => {
  const activePanelSecond = ref<SidePanel | null>(null)
  const libraryActiveTab = ref<LibraryTab>('sources')
  const librarySearchQuery = ref('')
  const documentsSearchQuery = ref('')

  onUserChange(() => {
    // The page that is being left would load the library's list once more, without a sign-in.
    activePanelSecond.value = null
    libraryActiveTab.value = 'sources'
    librarySearchQuery.value = ''
    documentsSearchQuery.value = ''
  })

  function setActivePanelSecond(panel: SidePanel | null) {
    activePanelSecond.value = panel
  }

  function closeSecondPanel() {
    activePanelSecond.value = null
  }

  function showSecondPanel(): boolean {
    return activePanelSecond.value !== null
  }

  return {
    activePanelSecond,
    libraryActiveTab,
    librarySearchQuery,
    documentsSearchQuery,
    setActivePanelSecond,
    closeSecondPanel,
    showSecondPanel,
  }
})
