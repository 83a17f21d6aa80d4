import { mkdtempSync } from 'node:fs'
import { rm } from 'node:fs/promises'
import { join } from 'node:path'
import { buildServices } from '../scripts/build.mjs'
import { projectFolder } from '../scripts/programFolder.mjs'

/** Builds the process that reads foreign files, once for all unit tests that have files read. */
export default async function buildReader() {
  // Where it finds its packages.
  const folder = mkdtempSync(join(projectFolder, 'node_modules/.reader-'))
  await buildServices(folder)
  process.env.KELVORA_BUILT = folder
  return () => rm(folder, { recursive: true, maxRetries: 10 })
}
