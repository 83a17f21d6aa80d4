import type { Editor } from '@tiptap/vue-3'
import { onBeforeUnmount, onMounted, watch } from 'vue'
import { currentSession } from '../../core/session'
import { atMost } from '../../core/startup/atMost'
import type { ReceivedMessage } from '../../documents/documentPlace'
import { useDocumentsStore, type OpenedDocument } from '../../documents/documentsStore'
import { openDraft } from '../../documents/drafts'
import { HeldParagraphs } from '../../documents/heldParagraphs'
import { useWriterStore } from '../../documents/writerStore'
import type { SharedText } from './sharedText'
import { createTextKeeper, type KeptText, type TextKeeper } from './textKeeper'

/** Milliseconds for the last save before the pen goes to another window; the draft tells what is left. */
const LAST_SAVE = 2000
/** The last words of the window that had the pen may come a moment behind it. */
const LAST_WORDS = 50
const TAKEN_CHECK = 50

interface SavingOptions {
  documentId: number
  opened: OpenedDocument
  shared: SharedText
  /** This window goes on with a text that another one has written, or the other way round. */
  onPen: () => void
  onPenGone: () => void
}

/** Keeps the text of a document: by itself while this window has its pen, else through the one that has it. */
export function useTextSaving(
  editor: Editor,
  { documentId, opened, shared, onPen, onPenGone }: SavingOptions,
) {
  const documents = useDocumentsStore()
  const writer = useWriterStore()
  const { place } = opened
  /** Only while this window has the pen. */
  let keeper: TextKeeper | undefined
  let isPassing = false

  function keepText(text: Pick<KeptText, 'held' | 'draft' | 'unsaved'>) {
    keeper = createTextKeeper(editor, {
      ...text,
      documentId,
      isShared: () => place.others.size > 0,
      onStatus: showStatus,
    })
  }

  /** The editor has drawn the document. */
  function begin() {
    shared.begin(editor)
    if (opened.version === undefined) {
      shared.takePen()
      keepText(opened)
      keeper!.begin()
    } else if (place.hasPen) void takePen()
    place.listen({ onMessage: hear, onPen: () => void takePen(), onPenLost: losePen })
  }

  // --- The pen ---

  /** The window where the person is has the pen: others may be slow when they are out of sight. */
  function wantPen() {
    if (!place.hasPen) place.post({ kind: 'want' })
  }

  async function takePen() {
    await new Promise((resolve) => setTimeout(resolve, LAST_WORDS))
    const draft = await openDraft(currentSession().userInfo?.id ?? 0, documentId, 'text')
    if (!place.hasPen || editor.isDestroyed) return
    shared.takePen()
    const held = draft.left ? HeldParagraphs.restore(draft.left).held : opened.held
    keepText({ held, draft })
    keeper!.check()
    onPen()
  }

  async function passPen() {
    // Only this window knows the pictures that are on their way.
    if (!keeper || isPassing || writer.isSyncing) return
    isPassing = true
    keeper.takeOverIds()
    await atMost(LAST_SAVE, keeper.saveNow())
    await keeper?.keepDraft()
    isPassing = false
    if (!keeper) return
    dropPen()
    place.passPen()
  }

  /** Another window took this one for dead. */
  function losePen() {
    dropPen()
    place.post({ kind: 'join' })
  }

  function dropPen() {
    keeper?.stop()
    keeper = undefined
    shared.dropPen()
    onPenGone()
  }

  // --- The other windows ---

  function hear(message: ReceivedMessage) {
    if (message.kind === 'want') void passPen()
    else if (message.kind === 'title') documents.showTitle(message.title)
    else if (message.kind === 'status') showOtherStatus(message.status)
    else shared.hear(message)
    // Whoever may go on with the text needs to know what the service has.
    if (message.kind === 'join') void keeper?.keepDraft()
  }

  function showOtherStatus(status: string) {
    if (!keeper) writer.setSaveStatus(status)
  }

  function showStatus(status: string) {
    writer.setSaveStatus(status)
    if (place.others.size) place.post({ kind: 'status', status })
  }

  watch(
    () => documents.currentDocument?.title,
    (title) => title && place.others.size && place.post({ kind: 'title', title }),
  )

  // --- The occasions ---

  function changed() {
    if (keeper) keeper.changed()
    else writer.setSaveStatus('保存中...')
  }

  const isBehind = () => keeper?.isBehind() ?? shared.isBehind

  async function save(): Promise<boolean> {
    if (keeper) return !keeper.isBehind() || keeper.saveNow()
    while (shared.isBehind) await new Promise((resolve) => setTimeout(resolve, TAKEN_CHECK))
    return true
  }

  const openDocument = { save, isBehind }
  const handleFocus = () => {
    wantPen()
    keeper?.check()
  }
  const handleHide = () => void keeper?.keepDraft()

  onMounted(() => {
    writer.openDocument = openDocument
    window.addEventListener('focus', handleFocus)
    window.addEventListener('pointerdown', wantPen, true)
    window.addEventListener('keydown', wantPen, true)
    window.addEventListener('pagehide', handleHide)
  })

  /** To be called before the editor is destroyed. */
  onBeforeUnmount(() => {
    if (writer.openDocument === openDocument) writer.openDocument = null
    window.removeEventListener('focus', handleFocus)
    window.removeEventListener('pointerdown', wantPen, true)
    window.removeEventListener('keydown', wantPen, true)
    window.removeEventListener('pagehide', handleHide)
    shared.end()
    const lastSave = keeper?.finish() ?? Promise.resolve()
    documents.finishLastSave(
      documentId,
      lastSave.finally(() => place.leave()),
    )
  })

  return {
    begin,
    changed,
    takeOverIds: () => keeper?.takeOverIds(),
    paragraphId: () => keeper?.paragraphId(),
    saveDocument: () => keeper?.saveNow() ?? save(),
    hasPen: () => keeper !== undefined,
  }
}
