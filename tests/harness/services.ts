import type { Settings } from '../../base/settings'
import { copySampleData, loadServices } from './sampleData'

export interface RunningServices {
  /** Breaks off whatever they are doing. */
  stop(): Promise<void>
  /** They are there again, with the same data. */
  start(): Promise<void>
}

/** Runs the services in this process, each time with data of their own. */
export async function openServices(settings: Settings, folder: string): Promise<RunningServices> {
  const [{ startServices }] = await Promise.all([loadServices(), copySampleData(folder)])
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
