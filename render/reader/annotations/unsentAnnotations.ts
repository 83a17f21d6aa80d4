/**
 * What was marked and noted and the service does not have yet, kept on this machine: it outlives the page, the
 * sign-in and the connection. All pages of the program share it.
 */
import { Dexie, type Table } from 'dexie'
import type { ReaderAnnotation } from '../annotation'

/** A PDF file among those of a user. */
export interface UserFile {
  userId: number
  /** The hash of the file. */
  hash: string
}

/** How an annotation is to be: an earlier change that has not been sent is a part of it. */
export interface UnsentAnnotation extends UserFile {
  /** In the order in which the user came to them. */
  order: number
  id: string
  /** None when it was deleted. */
  content?: ReaderAnnotation
  /** The service was never asked to take it. */
  isNew: boolean
  /** Another one for each change. */
  change: string
}

class UnsentDatabase extends Dexie {
  readonly annotations: Table<UnsentAnnotation, number, Omit<UnsentAnnotation, 'order'>>

  constructor() {
    super('unsentAnnotations')
    this.version(1).stores({ annotations: '++order, [userId+hash], [userId+hash+id]' })
    this.annotations = this.table('annotations')
  }
}

let database: UnsentDatabase | undefined
const table = () => (database ??= new UnsentDatabase()).annotations

export interface AnnotationChange {
  id: string
  content?: ReaderAnnotation
  isNew: boolean
}

export async function keepUnsent(file: UserFile, changes: AnnotationChange[]): Promise<void> {
  const { userId, hash } = file
  await table().db.transaction('rw', table(), async () => {
    for (const { id, content, isNew } of changes) {
      const kept = await table().where({ userId, hash, id }).first()
      const row = { ...file, ...kept, id, content, change: crypto.randomUUID() }
      // The service need not hear of what came and went meanwhile.
      if (kept?.isNew && !content) await table().delete(kept.order)
      else await table().put({ ...row, isNew: kept?.isNew ?? isNew })
    }
  })
}

export const unsentOf = ({ userId, hash }: UserFile): Promise<UnsentAnnotation[]> =>
  table().where({ userId, hash }).sortBy('order')

/** The hashes of all files for which something is left. */
export async function filesWithUnsent(userId: number): Promise<string[]> {
  const rows = await table()
    .filter((row) => row.userId === userId)
    .toArray()
  return [...new Set(rows.map(({ hash }) => hash))]
}

/** From now on the service may have them, also when no answer comes. */
export async function markAsked(rows: UnsentAnnotation[]): Promise<void> {
  await table().bulkUpdate(rows.map(({ order }) => ({ key: order, changes: { isNew: false } })))
}

/** The service has them as they are here; what the user has changed since then stays. */
export async function forgetSent(rows: UnsentAnnotation[]): Promise<void> {
  await table().db.transaction('rw', table(), async () => {
    for (const { order, change } of rows) {
      if ((await table().get(order))?.change === change) await table().delete(order)
    }
  })
}
