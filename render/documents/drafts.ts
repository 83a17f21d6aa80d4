/**
 * What was typed and is not saved yet, kept on this machine: it outlives the page, the sign-in and the
 * connection. An entry leaves as soon as the service has confirmed what it holds.
 */
import { Dexie, type Table } from 'dexie'
import { toast } from '../core/feedback/toast'
import { inTime } from '../core/startup/atMost'
import type { HeldState } from './heldState'

interface DraftKinds {
  text: HeldState
  held: HeldState
  title: TitleDraft
}

export interface TitleDraft {
  typed: string
  /**
   * The titles that the service may have, unless the document was renamed elsewhere since. Drafts of earlier
   * versions don't tell.
   */
  replaced?: string[]
}

interface DraftRow {
  key: string
  userId: number
  documentId: number
  kind: keyof DraftKinds
  keptAt: number
  content: DraftKinds[keyof DraftKinds]
}

class DraftDatabase extends Dexie {
  readonly drafts: Table<DraftRow, string>

  constructor() {
    super('unsavedWriting')
    this.version(1).stores({ drafts: 'key, [userId+documentId+kind]' })
    this.drafts = this.table('drafts')
  }
}

/** Milliseconds for the browser's database, which may never answer. */
const PATIENCE = 3000

let isUnavailable = false
let database: DraftDatabase | undefined
const drafts = () => (database ??= new DraftDatabase()).drafts

/** The draft of one text. A failure of the database never stops the writing. */
export interface Draft<Kind extends keyof DraftKinds> {
  /** What was left unsaved by whoever wrote here last. */
  read(): Promise<DraftKinds[Kind] | undefined>
  keep(content: DraftKinds[Kind]): Promise<void>
  /** The service has everything. */
  clear(): Promise<void>
}

export function draftOf<Kind extends keyof DraftKinds>(
  userId: number,
  documentId: number,
  kind: Kind,
): Draft<Kind> {
  const rows = () => drafts().where({ userId, documentId, kind })
  const key = [userId, documentId, kind].join('/')
  let mayBeKept = true
  return {
    async read() {
      const left = (await quietly(() => rows().sortBy('keptAt')))?.at(-1)
      return left?.content as DraftKinds[Kind] | undefined
    },
    async keep(content) {
      mayBeKept = true
      const row = { key, userId, documentId, kind, keptAt: Date.now(), content }
      await quietly(() => put(row))
    },
    async clear() {
      if (!mayBeKept) return
      mayBeKept = false
      await quietly(() => rows().delete())
    },
  }
}

/** Committed at once, so that it is kept also when the page ends with this very call. */
async function put(row: DraftRow): Promise<void> {
  const { db } = drafts()
  if (!db.isOpen()) await db.open()
  const transaction = db.backendDB().transaction('drafts', 'readwrite')
  transaction.objectStore('drafts').put(row)
  transaction.commit()
  return new Promise((resolve, reject) => {
    transaction.oncomplete = () => resolve()
    transaction.onabort = () => reject(transaction.error)
  })
}

/** The documents of a user for which something was left unsaved. */
export async function documentsWithDrafts(userId: number): Promise<number[]> {
  const rows = await quietly(() =>
    drafts()
      .filter((row) => row.userId === userId)
      .toArray(),
  )
  return [...new Set(rows?.map(({ documentId }) => documentId))]
}

export async function deleteDrafts(userId: number, documentId: number): Promise<void> {
  await quietly(() =>
    drafts()
      .filter((row) => row.userId === userId && row.documentId === documentId)
      .delete(),
  )
}

/** After the first failure nobody waits again. The user hears of it once. */
async function quietly<T>(work: () => PromiseLike<T>): Promise<T | undefined> {
  if (isUnavailable) return
  try {
    return await inTime(PATIENCE, Promise.resolve(work()))
  } catch (error) {
    console.error('本地草稿不可用:', error)
    isUnavailable = true
    toast.warning('本机暂时无法保存草稿，请在显示“已保存”后再关闭窗口')
  }
}
