import { chromium, type Browser } from 'playwright-core'
import { findEngine } from '../../platform/engine/findEngine.mjs'
import { OWN_PAGES } from '../../platform/engine/hiddenPage'

/**
 * What the journeys' browser does without. It takes the place of Playwright's own list, of which it holds what
 * matters here.
 */
const DISABLED_FEATURES = [
  OWN_PAGES,
  // These look for the network.
  'AimEnabled,MediaRouter,NetworkTimeServiceQuerying,OptimizationHints,PreconnectToSearch',
  'AvoidCorsURLLoaderRestartOnRedirect,AvoidUnnecessaryBeforeUnloadCheckSync,HttpsUpgrades',
  'DestroyProfileOnBrowserClose,PaintHolding,SuppressFullscreenFromUnfocusedView,Translate',
  'TcpPortRandomizationWin,ThirdPartyStoragePartitioning',
].join()

let browser: Promise<Browser> | undefined

/** One for all journeys of a process: starting it takes longer than many a journey. It ends with the process. */
export const sharedBrowser = (engine: string): Promise<Browser> => (browser ??= launch(engine))

async function launch(engine: string): Promise<Browser> {
  const started = await chromium.launch({
    executablePath: findEngine(engine),
    args: [`--disable-features=${DISABLED_FEATURES}`],
  })
  started.on('disconnected', () => (browser = undefined))
  return started
}

/** Where a process goes on without journeys. */
export async function closeBrowser(): Promise<void> {
  await (await browser)?.close()
}
