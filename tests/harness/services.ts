import { cp } from 'node:fs/promises'
import { existsSync } from 'node:fs'
import { join } from 'node:path'
import { pathToFileURL } from 'node:url'
import { programFolder } from '../../scripts/programFolder.mjs'
import type * as Services from '../../services/index'
import type { Settings } from '../../settings'

export interface RunningServices {
  /** Breaks off whatever they are doing. */
  stop(): Promise<void>
  /** They are there again, with the same data. */
  start(): Promise<void>
}

/** Names the folder of services that have written their sample data, which takes seconds. */
export const SAMPLE_DATA = 'JOURNEYS_SAMPLE_DATA'

/** The services as they were built: their sources take seconds to load. */
export const loadServices = (): Promise<typeof Services> =>
  import(/* @vite-ignore */ pathToFileURL(join(programFolder, 'services/index.js')).href)

/** Runs the services in this process, each time with data of their own. */
export async function openServices(settings: Settings, folder: string): Promise<RunningServices> {
  const sampleData = process.env[SAMPLE_DATA]
  if (sampleData && !existsSync(folder)) await cp(sampleData, folder, { recursive: true })
  const { startServices } = await loadServices()
  let services = await startServices(settings, folder)
  let isRunning = true
  return {
    async stop() {
      if (isRunning) await services.close()
      isRunning = false
    },
    async start() {
      if (isRunning) return
      services = await startServices(settings, folder)
      isRunning = true
    },
  }
}
