import { toast } from '../../core/feedback/toast'
import {
  DEFAULT_DOCUMENT_TITLE,
  useDocumentsStore,
  type DocumentItem,
} from '../documents/documentsStore'
import { useWriterStore } from '../writerStore'

/** Keeps the title of one document; saves follow one another, so that the last title wins. */
export function useTitleSaving({ id, title }: DocumentItem, typedTitle: () => string) {
  const documents = useDocumentsStore()
  const { setSaveStatus } = useWriterStore()
  let savedTitle = title
  let lastSave = Promise.resolve(true)

  const titleToSave = () => typedTitle().trim() || DEFAULT_DOCUMENT_TITLE

  /** False when the service did not take the title. */
  const saveTitle = (): Promise<boolean> => (lastSave = lastSave.then(save))

  async function save(): Promise<boolean> {
    const newTitle = titleToSave()
    if (newTitle === savedTitle) return true
    setSaveStatus('保存中...')
    try {
      await documents.updateDocument(id, { title: newTitle })
      savedTitle = newTitle
      setSaveStatus('已保存')
      return true
    } catch (error) {
      console.error('更新标题失败:', error)
      setSaveStatus('保存失败')
      toast.error('更新标题失败')
      return false
    }
  }

  return { saveTitle }
}
