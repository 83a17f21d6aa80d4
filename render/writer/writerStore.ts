import { defineStore } from 'pinia'
import { computed, ref, shallowRef } from 'vue'

/** The document that is being written, as others need it before it goes. */
export interface OpenDocument {
  /** Saves what the service lacks; false when it still lacks something. */
  save(): Promise<boolean>
}

/** How far the open document is in step with the service. */
export const useWriterStore = defineStore('writer', () => {
  /** "保存中...", "已保存" or "保存失败"; empty before the first change. */
  const saveStatus = ref('')
  const setSaveStatus = (text: string) => void (saveStatus.value = text)

  const runningUploads = ref(0)
  /** Whether pictures are on their way, which leaving the writer would lose. */
  const isSyncing = computed(() => runningUploads.value > 0)
  const startSyncing = () => void runningUploads.value++
  const finishSyncing = () => void runningUploads.value--

  const openDocument = shallowRef<OpenDocument | null>(null)
  const saveOpenDocument = async () => (await openDocument.value?.save()) ?? true

  return {
    saveStatus,
    setSaveStatus,
    isSyncing,
    startSyncing,
    finishSyncing,
    openDocument,
    saveOpenDocument,
  }
})
