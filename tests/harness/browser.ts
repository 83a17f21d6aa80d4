import { chromium, type Browser } from 'playwright-core'
import { findEngine } from '../../platform/engine/findEngine.mjs'

let browser: Promise<Browser> | undefined

/** One for all journeys of a process: starting it takes longer than many a journey. It ends with the process. */
export const sharedBrowser = (engine: string): Promise<Browser> => (browser ??= launch(engine))

async function launch(engine: string): Promise<Browser> {
  const started = await chromium.launch({ executablePath: findEngine(engine) })
  started.on('disconnected', () => (browser = undefined))
  return started
}

/** Where a process goes on without journeys. */
export async function closeBrowser(): Promise<void> {
  await (await browser)?.close()
}
