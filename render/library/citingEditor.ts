import { shallowRef } from 'vue'
import { toast } from '../core/feedback/toast'
import type { Entry } from '../entries/entry'

/** What the library asks of the open document's editor, which hands itself to the sources store. */
export interface CitingEditor {
  /** Whether a citation beside the cursor or in the selection already cites the entry. */
  isEntryCitedAtCursor(entryId: number): boolean
  /** Cites the entry at the cursor; answers nothing when it did not. Tells its failures itself. */
  insertCitation(entry: Entry): Promise<Entry | undefined>
}

/** Cites entries of the library in the open document. */
export function useCitingEditor() {
  const documentEditorRef = shallowRef<CitingEditor | null>(null)

  function setDocumentEditorRef(editor: CitingEditor | null) {
    documentEditorRef.value = editor
  }

  /** Cites the entry at the cursor; with `fromBulk` also where it is cited already. */
  async function handleCite(entry: Entry, { fromBulk = false } = {}) {
    const editor = documentEditorRef.value
    if (!editor) return warn('文档编辑器未就绪，请先打开文档')
    try {
      if (!fromBulk && editor.isEntryCitedAtCursor(entry.id)) return warn('此处已引用这条文献')
      await editor.insertCitation(entry)
    } catch (error) {
      console.error('插入引文失败:', error)
      toast.error('插入引文失败')
    }
  }

  return { documentEditorRef, setDocumentEditorRef, handleCite }
}

const warn = (message: string) => void toast.show({ message, type: 'warning' })
