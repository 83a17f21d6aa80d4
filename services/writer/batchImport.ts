import { setTimeout as pause } from 'node:timers/promises'
import { Failure } from '../frame/answer'
import type { User } from '../frame/auth'
import { listOf } from '../frame/fields'
import type { Services } from '../frame/services'
import { namedEventStream, type NamedEvent } from '../frame/streams'
import { insertDocument, ownDocument } from './documents'
import { insertParagraphs, readNewParagraphs } from './paragraphs'

/** Room between the orders of neighbours, for paragraphs that are written later. */
const ORDER_STEP = 1000

/** Creates whole documents and tells of each one; those to come are dropped when the client leaves. */
export function addBatchImport({ route, db }: Services): void {
  route('ai', 'POST', '/api/documents/batch-import-stream', async (call) => {
    const documents = listOf((await call.fields()).documents)
    if (!documents.length) throw new Failure(400, '没有可导入的文档')
    return namedEventStream(importAll(call.user, documents))
  })

  async function* importAll(user: User, documents: unknown[]): AsyncGenerator<NamedEvent> {
    const total = documents.length
    const created: number[] = []
    yield { event: 'start', data: { total } }
    try {
      for (const sent of documents) {
        const fields = Object(sent) as Record<string, unknown>
        const { document_id, title } = importOne(user, fields)
        created.push(document_id)
        const completed = created.length
        yield {
          event: 'progress',
          data: { document_id, idx: fields.idx, completed, total, title },
        }
        // Lets the news of a client that has left come in.
        await pause(5)
      }
      yield {
        event: 'completed',
        data: { created_document_ids: created, total_documents: created.length },
      }
    } catch (error) {
      if (!(error instanceof Failure)) throw error
      yield { event: 'error', data: { message: error.message } }
    }
  }

  function importOne(user: User, fields: Record<string, unknown>) {
    const paragraphs = readNewParagraphs(fields.paragraphs)
    return db.transaction(() => {
      const id = insertDocument(db, user, fields)
      insertParagraphs(
        db,
        id,
        paragraphs.map((paragraph, index) => ({ ...paragraph, order: index * ORDER_STEP })),
      )
      return ownDocument(db, user, id)
    })
  }
}
