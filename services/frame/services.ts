import type { Settings } from '../../base/settings'
import type { ForeignFiles } from '../foreign-files/foreignFiles'
import type { Sessions } from './auth'
import type { Database } from './database'
import type { Router } from './router'

/** What every group of endpoints is set up with. */
export interface Services {
  route: Router['route']
  openRoute: Router['openRoute']
  db: Database
  /** Where the damaged database lies whose place this one has taken. */
  damagedDatabase?: string
  sessions: Sessions
  settings: Settings
  dataFolder: string
  /** The one way to read what others have made: PDFs, spreadsheets, pictures. */
  foreignFiles: ForeignFiles
  /** Work that goes on by itself: begins once the services answer, and ends at the signal. */
  inBackground(work: (closing: AbortSignal) => void): void
  /** Where a user's own files lie; the folder goes with a cancelled account. */
  userFolder(userId: number): string
}
