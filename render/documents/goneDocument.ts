import { askToConfirm } from '../core/feedback/askToConfirm'
import { currentToken } from '../core/session'
import { DEFAULT_DOCUMENT_TITLE } from './documentItem'
import { batchCreateParagraphs, createDocument, deleteDocument } from './documentRequests'
import type { Block } from './heldParagraphs'

/** A document that somebody has deleted elsewhere, while something in it was not saved. */
export interface GoneDocument {
  id: number
  title?: string
  blocks: () => Block[]
  /** Its text stands in a new document. */
  onKept?: (documentId: number) => unknown
}

/** Asks whether the text is to be kept, and gives the new document that holds it. */
export async function keepAsNewDocument({
  title = DEFAULT_DOCUMENT_TITLE,
  blocks,
}: GoneDocument): Promise<number | undefined> {
  const token = currentToken()
  const isWanted = await askToConfirm({
    title: '文档已在别处删除',
    text: `《${title}》里还有没有保存的文字，可以连同全文保存为新文档。`,
    confirm: '保存为新文档',
  })
  if (!isWanted || currentToken() !== token) return
  const { document_id } = await createDocument({ title, description: '', status: 'draft' })
  const contents = blocks().flatMap((block) => block.contents)
  try {
    await batchCreateParagraphs(
      document_id,
      contents.map((content, index) => ({ content, sort_order: index * 1000 })),
    )
  } catch (error) {
    await deleteDocument(document_id).catch(() => {})
    throw error
  }
  return document_id
}
