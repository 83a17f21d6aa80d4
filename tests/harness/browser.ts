import { chromium, type Browser } from 'playwright-core'
import { findEngine } from '../../platform/engine/findEngine.mjs'

/** What the journeys' browser does without. The list takes the place of Playwright's own, and holds what that has for us. */
const disabledFeatures = [
  // Each context would load pages for the field for addresses, and start a process for a site that nobody opens.
  ...['WebUIOmniboxPopup', 'WebUIOmniboxAimPopup', 'SpareRendererForSitePerProcess'],
  ...['AvoidCorsURLLoaderRestartOnRedirect', 'AvoidUnnecessaryBeforeUnloadCheckSync'],
  ...['DestroyProfileOnBrowserClose', 'HttpsUpgrades', 'PaintHolding', 'Translate'],
  ...[
    'SuppressFullscreenFromUnfocusedView',
    'TcpPortRandomizationWin',
    'ThirdPartyStoragePartitioning',
  ],
  // These look for the network.
  ...[
    'AimEnabled',
    'MediaRouter',
    'NetworkTimeServiceQuerying',
    'OptimizationHints',
    'PreconnectToSearch',
  ],
]

let browser: Promise<Browser> | undefined

/** One for all journeys of a process: starting it takes longer than many a journey. It ends with the process. */
export const sharedBrowser = (engine: string): Promise<Browser> => (browser ??= launch(engine))

async function launch(engine: string): Promise<Browser> {
  const started = await chromium.launch({
    executablePath: findEngine(engine),
    args: [`--disable-features=${disabledFeatures.join()}`],
  })
  started.on('disconnected', () => (browser = undefined))
  return started
}

/** Where a process goes on without journeys. */
export async function closeBrowser(): Promise<void> {
  await (await browser)?.close()
}
