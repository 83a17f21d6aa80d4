import { join } from 'node:path'
import { readSettings } from '../settings'
import { endWith } from '../startFailure.mjs'
import { programFolder } from './desktop'
import { PageServer } from './pages/pageServer'

/** Serves the program's pages to a plain browser, where there is no display for windows. */
async function servePages(): Promise<void> {
  const settings = readSettings(join(programFolder, 'settings.json'))
  const pages = new PageServer(join(programFolder, 'render'), settings)
  await pages.listen(settings.pagePort)
  console.log(`http://${pages.host}/`)
}

await servePages().catch(endWith)
// The command that started us has ended.
process.once('disconnect', () => process.exit())
