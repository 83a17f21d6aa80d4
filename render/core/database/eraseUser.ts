import { Dexie } from 'dexie'
import { localStorageKeys, settledDraftsKey } from '../settings/storageKeys'
import { cleanupDatabase } from './databaseHolder'
import { CoreDatabaseService } from './coreDatabase'

/** The databases of single users have their ids for names. */
const IS_OF_ONE_USER = /^\d+$/

/**
 * Removes what the page keeps on this machine of a user whose account is closed. In the databases that users
 * share, only rows that name another user stay: nobody could tell whose the others are.
 */
export async function eraseUser(userId: number): Promise<void> {
  cleanupDatabase()
  // The other keys are settings of the machine, or go with the sign-in.
  localStorage.removeItem(localStorageKeys.pdfTranslationGlossaryId)
  const ownDrafts = Object.keys(localStorage).filter((key) =>
    key.startsWith(settledDraftsKey(`${userId}/`)),
  )
  for (const key of ownDrafts) localStorage.removeItem(key)
  const names = await Dexie.getDatabaseNames()
  const shared = names.filter((name) => !IS_OF_ONE_USER.test(name))
  await Promise.all([eraseOwn(userId), ...shared.map((name) => eraseRows(name, userId))])
}

async function eraseOwn(userId: number): Promise<void> {
  const database = new CoreDatabaseService(userId)
  // One by one: with the row of a PDF goes the copy of its file.
  await database.documentTable.clear()
  await database.delete()
}

async function eraseRows(name: string, userId: number): Promise<void> {
  const database = new Dexie(name)
  try {
    await database.open()
    const isLeft = ({ userId: owner = userId }: { userId?: number }) => owner === userId
    await Promise.all(database.tables.map((table) => table.filter(isLeft).delete()))
  } finally {
    database.close()
  }
}
