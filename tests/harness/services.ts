import { cp } from 'node:fs/promises'
import { existsSync } from 'node:fs'
import { join } from 'node:path'
import { pathToFileURL } from 'node:url'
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

/** The services as they were built with a program: their sources take seconds to load. */
export const loadServices = (program: string): Promise<typeof Services> =>
  import(pathToFileURL(join(program, 'services/index.js')).href)

/** Runs the services of a program in this process, each time with data of their own. */
export async function openServices(
  program: string,
  settings: Settings,
  folder: string,
): Promise<RunningServices> {
  const sampleData = process.env[SAMPLE_DATA]
  if (sampleData && !existsSync(folder)) await cp(sampleData, folder, { recursive: true })
  const { startServices } = await loadServices(program)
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
