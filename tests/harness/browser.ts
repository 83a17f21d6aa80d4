import { chromium, type Browser } from 'playwright-core'
import { findEngine } from '../../platform/engine/findEngine.mjs'

let browser: Promise<Browser> | undefined

/** One for all journeys of a process: starting it takes longer than many a journey. It ends with the process. */
export async function sharedBrowser(engine: string): Promise<Browser> {
  if (!(await browser)?.isConnected()) {
    browser = chromium.launch({
      executablePath: findEngine(engine),
      args: (process.env.XARGS ?? '').split(' ').filter(Boolean),
    })
  }
  return browser!
}

export async function closeBrowser(): Promise<void> {
  await (await browser)?.close()
}
