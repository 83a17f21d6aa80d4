import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { buildProgram } from '../../scripts/build.mjs'
import { loadServices, SAMPLE_DATA } from './services'
import { makeSettings } from './settings'

/** Runs once before all journeys: builds the program, and writes the sample data that each begins with. */
export default async function prepare() {
  await buildProgram()
  const folder = await mkdtemp(join(tmpdir(), 'sample-data-'))
  const { startServices } = await loadServices()
  const { settings } = await makeSettings()
  const services = await startServices(settings, folder)
  await services.warmUp()
  await services.close()
  process.env[SAMPLE_DATA] = folder
  return () => rm(folder, { recursive: true, maxRetries: 10 })
}
