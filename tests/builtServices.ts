import { mkdtempSync } from 'node:fs'
import { rm } from 'node:fs/promises'
import { join } from 'node:path'
import { buildServices } from '../scripts/build.mjs'
import { projectFolder } from '../scripts/programFolder.mjs'
import { writeSampleData } from './harness/sampleData'

/** Once for all tests of the services: builds the process that reads foreign files, and writes the sample data. */
export default async function prepareServices() {
  // Where they find their packages.
  const folder = mkdtempSync(join(projectFolder, 'node_modules/.services-'))
  await buildServices(folder)
  process.env.KELVORA_BUILT = folder
  const removeSampleData = await writeSampleData(folder)
  return () => Promise.all([removeSampleData(), rm(folder, { recursive: true, maxRetries: 10 })])
}
