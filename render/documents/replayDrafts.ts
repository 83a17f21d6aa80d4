import { currentToken } from '../core/session'
import { createBlockList } from './blockList'
import { DocumentPlace } from './documentPlace'
import { updateDocument } from './documentRequests'
import { documentsWithDrafts, openDraft } from './drafts'
import { HeldParagraphs } from './heldParagraphs'
import { createParagraphSync } from './paragraphSync'

/** Sends what was left unsaved in documents that are not open now; what fails waits for the next time. */
export async function replayDrafts(
  userId: number,
  onReplay: (documentId: number, replay: Promise<unknown>) => void,
): Promise<void> {
  const token = currentToken()
  for (const documentId of await documentsWithDrafts(userId)) {
    if (currentToken() !== token) return
    const place = await DocumentPlace.alone(documentId)
    if (!place) continue
    const replay = Promise.allSettled([
      replayText(userId, documentId),
      replayTitle(userId, documentId),
    ]).finally(() => place.leave())
    onReplay(documentId, replay)
    await replay
  }
}

async function replayText(userId: number, documentId: number) {
  const draft = await openDraft(userId, documentId, 'text')
  if (!draft.left) return
  const { held, blocks } = HeldParagraphs.restore(draft.left)
  const list = createBlockList(held, blocks)
  const sync = createParagraphSync({
    documentId,
    held,
    blocks: list.current,
    onMerged: list.merge,
    onSending: () => void draft.keep(held.stateWith(list.current())),
  })
  const isSaved = await sync.check()
  if (isSaved && !list.current().some(({ isUnfinished }) => isUnfinished)) await draft.clear()
}

async function replayTitle(userId: number, documentId: number) {
  const draft = await openDraft(userId, documentId, 'title')
  if (draft.left === undefined) return
  await updateDocument(documentId, { title: draft.left })
  await draft.clear()
}
