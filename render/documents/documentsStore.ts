import type { Editor } from '@tiptap/core'
import { defineStore } from 'pinia'
import { computed, nextTick, onScopeDispose, ref, shallowRef } from 'vue'
import { useCSLStore } from '../citation/cslStore'
import { useDocumentSettingsStore } from '../citation/documentSettingsStore'
import { isPlainBrowser } from '../core/bridge/browserBridge'
import { askToConfirm } from '../core/feedback/askToConfirm'
import { toast } from '../core/feedback/toast'
import { currentSession, currentToken, onUserChange } from '../core/session'
import { useLatest } from '../core/useLatest'
import * as requests from './documentRequests'
import type { DocumentFields, DocumentRecord } from './documentRequests'
import type { NodeJson } from './documentJson'
import { DocumentPen } from './documentPen'
import { deleteDrafts } from './drafts'
import type { Block } from './heldParagraphs'
import type { HeldState } from './heldState'
import { openText, type OpenedText } from './openText'
import { replayDrafts } from './replayDrafts'
import { useWriterStore } from './writerStore'

export interface DocumentItem {
  id: number
  title: string
  description: string
  status: string
  createdAt: string
  updatedAt: string
}

/**
 * What the editor needs to go on where the service, an earlier page or another window has stopped. Where
 * another window has the pen, that is only the text as it stands there.
 */
export interface OpenedDocument extends Partial<OpenedText> {
  pen: DocumentPen
  blocks: NodeJson[]
  /** What an earlier page has left unsaved. */
  left?: HeldState
  /** The document as it is now; the list may be old. */
  record?: DocumentRecord
}

interface LoadOptions {
  query?: string
  /** Adds the next page of the list on screen. */
  loadMore?: boolean
  /** The document to open once the list is there, in place of the first. */
  targetDocument?: DocumentItem | null
  /** Opens a document also when one is open. */
  forceUpdateCurrentDocument?: boolean
}

export const DEFAULT_DOCUMENT_TITLE = '未命名文档'
const PAGE_SIZE = 20

/** The user's documents as the side panel lists them, and the one that is open in the writer. */
export const useDocumentsStore = defineStore('documents', () => {
  const documents = ref<DocumentItem[]>([])
  const total = ref(0)
  const isLoading = ref(false)
  const hasMore = computed(() => documents.value.length < total.value)
  /** The text that the list on screen was searched with. */
  let listQuery = ''
  let currentPage = 1
  const latestList = useLatest()

  const currentDocument = ref<DocumentItem | null>(null)
  /** The text of the open document, until an editor takes it over. */
  let openedText: OpenedDocument | null = null
  /** True until a first document has been opened. */
  const isDocumentLoading = ref(true)
  const hasDocumentFailed = ref(false)
  /** The document asked for last, which may still be loading. */
  let wantedId: number | null = null
  const latestOpening = useLatest()
  /** Documents of which the user knows that they were deleted. */
  const goneIds = new Set<number>()
  /** Saves that go on after their editor has gone. */
  const lastSaves = new Map<number, Promise<unknown>>()

  const writer = useWriterStore()
  const titleEditor = shallowRef<Editor | null>(null)

  onUserChange(() => {
    latestList.cancel()
    isLoading.value = false
    documents.value = []
    total.value = 0
    listQuery = ''
    void setCurrentDocument(null)
    isDocumentLoading.value = true
    hasDocumentFailed.value = false
  })

  /** Loads a page of the list. */
  async function loadDocuments({
    query = '',
    loadMore = false,
    targetDocument = null,
    forceUpdateCurrentDocument = false,
  }: LoadOptions = {}): Promise<void> {
    const signal = latestList.start()
    const page = loadMore ? currentPage + 1 : 1
    const known = new Set(idsOf(documents.value))
    isLoading.value = true
    try {
      const { code, data } = await requests.getDocumentList({ query, page, page_size: PAGE_SIZE })
      if (signal.aborted || code === 401) return
      if (code !== 0) throw new Error(`The list was answered with code ${code}`)
      const items = data.documents.map(toItem)
      // Documents created meanwhile are missing in a first page, and move the others of a next one.
      const kept = documents.value.filter(({ id }) => loadMore || !known.has(id))
      const keptIds = idsOf(kept)
      documents.value = [...kept, ...items.filter(({ id }) => !keptIds.includes(id))]
      total.value = data.total
      currentPage = page
      listQuery = query
    } catch (error) {
      if (signal.aborted) return
      console.error('加载文档列表失败:', error)
      toast.error('加载文档列表失败')
      if (!currentDocument.value) showFailure()
      return
    } finally {
      if (!signal.aborted) isLoading.value = false
    }

    const opensOne = page === 1 && !currentDocument.value
    if (documents.value.length === 0 && !query) await createFirstDocument()
    else if (documents.value.length === 0 && opensOne && wantedId === null) {
      return openLatestDocument()
    } else if (documents.value.length && (opensOne || forceUpdateCurrentDocument)) {
      await setCurrentDocument(targetDocument ?? documents.value[0])
    }
    if (page === 1 && !query && !signal.aborted) {
      void replayDrafts(userId(), finishLastSave, keepAsNewDocument)
    }
  }

  const performSearch = (query: string) => loadDocuments({ query })

  async function loadMoreDocuments(): Promise<void> {
    if (!isLoading.value && hasMore.value) await loadDocuments({ query: listQuery, loadMore: true })
  }

  /** For the writer beside a list that was searched for what no document has any more. */
  async function openLatestDocument() {
    try {
      const { data } = await requests.getDocumentList({ query: '', page: 1, page_size: 1 })
      const [latest] = data.documents
      await (latest ? setCurrentDocument(toItem(latest)) : createFirstDocument())
    } catch (error) {
      console.error('打开文档失败:', error)
      showFailure()
    }
  }

  async function createFirstDocument() {
    try {
      await createNewDocument({ title: DEFAULT_DOCUMENT_TITLE, description: '', status: 'draft' })
    } catch (error) {
      console.error('自动创建默认文档失败:', error)
      showFailure()
    }
  }

  /** Creates a document and opens it. */
  async function createNewDocument(fields: DocumentFields): Promise<number> {
    const token = currentToken()
    const item = toItem(await requests.createDocument(fields))
    // It belongs to whoever asked for it.
    if (currentToken() !== token) return item.id
    documents.value.unshift(item)
    total.value++
    await setCurrentDocument(item)
    return item.id
  }

  /** Opens a document that came about elsewhere, such as by an import. */
  async function openCreatedDocument(id: number): Promise<void> {
    await setCurrentDocument(toItem(await requests.getDocumentDetail(id)))
    await loadDocuments()
  }

  async function updateDocument(id: number, changes: Partial<DocumentFields>): Promise<void> {
    showItem(toItem(await requests.updateDocument(id, changes)))
  }

  function showItem(item: DocumentItem) {
    documents.value = documents.value.map((known) => (known.id === item.id ? item : known))
    if (currentDocument.value?.id === item.id) currentDocument.value = item
  }

  /** Another window has given the open document this title. */
  function showTitle(title: string): void {
    const current = currentDocument.value
    if (current && current.title !== title) showItem({ ...current, title })
  }

  /** Deletes a document; when it was open, the next one in the list takes its place. */
  async function deleteDocument(id: number): Promise<void> {
    await requests.deleteDocument(id)
    goneIds.add(id)
    const next = documents.value[documents.value.findIndex((item) => item.id === id) + 1]
    if (currentDocument.value?.id === id) await setCurrentDocument(null)
    void forgetDrafts(id)
    void loadDocuments({ query: listQuery, targetDocument: next })
  }

  /** Somebody has deleted the document elsewhere; what was written here needn't go with it. */
  async function keepAsNewDocument(id: number, blocks: () => Block[]): Promise<void> {
    if (goneIds.has(id)) return
    goneIds.add(id)
    const token = currentToken()
    const { title = DEFAULT_DOCUMENT_TITLE } =
      currentDocument.value?.id === id ? currentDocument.value : {}
    const isWanted = await askToConfirm({
      title: '文档已在别处删除',
      text: '这里的文字还在，可以保存为新文档。',
      confirm: '保存为新文档',
    })
    if (!isWanted || currentToken() !== token) return
    try {
      const { document_id } = await requests.createDocument({
        title,
        description: '',
        status: 'draft',
      })
      const contents = blocks().flatMap((block) => block.contents)
      await requests.batchCreateParagraphs(
        document_id,
        contents.map((content, index) => ({ content, sort_order: index * 1000 })),
      )
      await openCreatedDocument(document_id)
      void forgetDrafts(id)
    } catch (error) {
      console.error('保存为新文档失败:', error)
      toast.error('创建文档失败，请稍后重试')
      goneIds.delete(id)
    }
  }

  /** Its editor has still kept what it could not save. */
  async function forgetDrafts(id: number) {
    const user = userId()
    await nextTick()
    await lastSaves.get(id)
    await deleteDrafts(user, id)
  }

  /** Whether the document is open or about to be. */
  const isWanted = ({ id }: DocumentItem): boolean => id === wantedId

  /** Opens a document; when several are asked for, the last one is opened. */
  async function setCurrentDocument(item: DocumentItem | null): Promise<void> {
    if (item && isWanted(item)) return
    if (item) return openDocument(item)
    latestOpening.cancel()
    wantedId = null
    currentDocument.value = null
    dropOpenedText()
    useCSLStore().resetForNewDocument()
  }

  /** Fetches the open document anew for a new editor: the last one has changed it since. */
  async function reopenCurrentDocument(isTakenOver = false): Promise<void> {
    if (currentDocument.value && !openedText) await openDocument(currentDocument.value, isTakenOver)
  }

  async function openDocument(item: DocumentItem, isTakenOver = false) {
    const signal = latestOpening.start()
    wantedId = item.id
    isDocumentLoading.value = true
    hasDocumentFailed.value = false
    useCSLStore().resetForNewDocument()
    try {
      await lastSaves.get(item.id)
      const [opened] = await Promise.all([
        joinDocument(item.id, isTakenOver),
        useDocumentSettingsStore().loadSettings(item.id),
      ])
      if (signal.aborted) return opened.pen.leave()
      dropOpenedText()
      openedText = opened
      currentDocument.value = opened.record ? toItem(opened.record) : item
      isDocumentLoading.value = false
    } catch (error) {
      if (signal.aborted) return
      console.error('加载文档内容失败:', error)
      wantedId = null
      currentDocument.value = null
      dropOpenedText()
      showFailure()
    }
  }

  /** Whoever has lost the pen to another window lets that go first, however slow it is. */
  async function joinDocument(id: number, isTakenOver: boolean): Promise<OpenedDocument> {
    const pen = new DocumentPen(userId(), id)
    try {
      let text = await (isTakenOver ? pen.wait() : pen.join())
      while (!text) {
        const record = await requests.getDocumentDetail(id)
        const left = await pen.draft.read()
        if (pen.isReserved) return { pen, left, record, ...openText(record.paragraphs, left) }
        // That took so long that another window has gone first.
        text = await pen.wait()
      }
      return { pen, blocks: text.blocks }
    } catch (error) {
      pen.leave()
      throw error
    }
  }

  function showFailure() {
    isDocumentLoading.value = false
    hasDocumentFailed.value = true
  }

  /** The open document's editor takes its text: from now on it alone knows how that reads. */
  function takeText(): OpenedDocument {
    const text = openedText!
    openedText = null
    return text
  }

  function dropOpenedText() {
    openedText?.pen.leave()
    openedText = null
  }

  /** A document waits for its last save before it is opened again. */
  function finishLastSave(id: number, save: Promise<unknown>): void {
    lastSaves.set(id, save)
    void save.finally(() => lastSaves.get(id) === save && lastSaves.delete(id))
  }

  const setTitleEditor = (editor: Editor | null) => void (titleEditor.value = editor)
  const focusTitleEditorEnd = () => void titleEditor.value?.commands.focus('end')

  // The browser asks before it closes the page; the program's window waits, and looks again and again.
  const holdWindow = (event: BeforeUnloadEvent) => {
    if (!writer.isOpenDocumentBehind() && !lastSaves.size) return
    const hasFailed = writer.saveStatus === '保存失败'
    // What can't be saved now stands in its draft, where the next start finds it.
    if (hasFailed && !isPlainBrowser) return
    event.preventDefault()
    if (!hasFailed) void writer.saveOpenDocument()
  }
  window.addEventListener('beforeunload', holdWindow)
  onScopeDispose(() => window.removeEventListener('beforeunload', holdWindow))

  return {
    documents,
    filteredDocuments: documents,
    total,
    isLoading,
    hasMore,
    currentDocument,
    isDocumentLoading,
    hasDocumentFailed,
    titleEditor,
    loadDocuments,
    performSearch,
    loadMoreDocuments,
    createNewDocument,
    openCreatedDocument,
    updateDocument,
    showTitle,
    deleteDocument,
    keepAsNewDocument,
    isWanted,
    setCurrentDocument,
    reopenCurrentDocument,
    takeText,
    finishLastSave,
    setTitleEditor,
    focusTitleEditorEnd,
  }
})

const userId = () => currentSession().userInfo?.id ?? 0

const idsOf = (items: DocumentItem[]): number[] => items.map(({ id }) => id)

const toItem = (record: DocumentRecord): DocumentItem => ({
  id: record.document_id,
  title: record.title || DEFAULT_DOCUMENT_TITLE,
  description: record.description ?? '',
  status: record.status,
  createdAt: record.created_at,
  updatedAt: record.updated_at,
})
