import { existsSync, renameSync, statSync } from 'node:fs'
import { Database } from './database'
import { DATABASE_ERRORS, isDamaged } from './explain'

interface Opened {
  db: Database
  /** Where the damaged one lies whose place it has taken. */
  setAside?: string
}

/** Opens the services' database. A damaged one is kept beside it, and a new one begins. */
export async function openDatabase(path: string): Promise<Opened> {
  try {
    return { db: await openSound(path) }
  } catch (error) {
    if (!isDamaged(error)) throw error
    // Swedes write dates in the order that files are sorted by.
    const now = new Date().toLocaleString('sv-SE').replaceAll(':', '.')
    const setAside = path.replace(/\.db$/, ` damaged ${now}.db`)
    for (const ending of ['', '-wal', '-shm']) {
      if (existsSync(path + ending)) renameSync(path + ending, setAside + ending)
    }
    console.error(`The database ${path} was damaged. It is ${setAside} now, and a new one begins.`)
    return { db: new Database(path), setAside }
  }
}

async function openSound(path: string): Promise<Database> {
  // SQLite would take an empty file for a new database.
  if (statSync(path, { throwIfNoEntry: false })?.size === 0) throw damaged('It is empty')
  const db = new Database(path)
  try {
    const { quick_check } = db.get<{ quick_check: string }>('PRAGMA quick_check(1)')!
    if (quick_check === 'ok') return db
    throw damaged(quick_check)
  } catch (error) {
    await db.close()
    throw error
  }
}

const damaged = (finding: string) =>
  Object.assign(new Error(finding), { errcode: DATABASE_ERRORS.damaged })
