import { currentToken } from '../core/session'
import { createBlockList } from './blockList'
import { DocumentPen } from './documentPen'
import { getDocumentDetail, updateDocument } from './documentRequests'
import { documentsWithDrafts, draftOf } from './drafts'
import { HeldParagraphs, type Block } from './heldParagraphs'
import { createParagraphSync } from './paragraphSync'

/** The document was deleted elsewhere; these words are all that is left of it. */
type GoneHandler = (documentId: number, blocks: () => Block[]) => void

/** Sends what was left unsaved in documents that are not open now; what fails waits for the next time. */
export async function replayDrafts(
  userId: number,
  onReplay: (documentId: number, replay: Promise<unknown>) => void,
  onGone: GoneHandler,
): Promise<void> {
  const token = currentToken()
  for (const documentId of await documentsWithDrafts(userId)) {
    if (currentToken() !== token) return
    const pen = new DocumentPen(userId, documentId)
    if (await pen.reserve()) {
      const replay = Promise.allSettled([
        replayText(documentId, pen, onGone),
        replayTitle(userId, documentId),
      ])
      onReplay(documentId, replay)
      await replay
    }
    pen.leave()
  }
}

async function replayText(documentId: number, pen: DocumentPen, onGone: GoneHandler) {
  // No other window is left that could need it.
  await pen.heldDraft.clear()
  const left = await pen.draft.read()
  if (!left) return
  const { held, blocks } = HeldParagraphs.restore(left)
  const list = createBlockList(held, blocks)
  const sync = createParagraphSync({
    documentId,
    held,
    blocks: list.current,
    mayWrite: () => pen.isReserved,
    onMerged: list.merge,
    onGone: () => onGone(documentId, list.current),
    onSending: () => void pen.draft.keep(held.stateWith(list.current())),
  })
  const isSaved = await sync.check()
  if (isSaved && !list.current().some(({ isUnfinished }) => isUnfinished)) await pen.draft.clear()
}

async function replayTitle(userId: number, documentId: number) {
  const draft = draftOf(userId, documentId, 'title')
  const left = await draft.read()
  if (!left) return
  const { title } = await getDocumentDetail(documentId)
  if (left.replaced?.includes(title)) await updateDocument(documentId, { title: left.typed })
  await draft.clear()
}
