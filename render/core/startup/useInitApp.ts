import { useRouter, type LocationQueryRaw, type Router } from 'vue-router'
import { getAppVersion, onAppEvent } from '../bridge/appIpc'
import { initGlobalShortcutKeyboard } from '../bridge/shortcuts'
import { checkForUpdates } from '../bridge/updates'
import { useCommon } from '../bridge/useCommon'
import { currentSession, currentToken } from '../session'
import { atMost } from './atMost'
import { applyBaseFontSize, followFontSize } from './baseFontSize'
import { tellNotOpened } from '../bridge/windows'
import { installDocumentHandlers } from './documentHandlers'
import { featureHooks } from './featureHooks'
import { registerShortcuts } from './registerShortcuts'
import { mergeModelTable, replaceFormatRules } from './remoteConfiguration'
import { useTokenSignIn } from './useTokenSignIn'
import { whenIdle } from './whenIdle'

/** A configuration host that does not answer holds the user up no longer than this. */
const CONFIGURATION_PATIENCE = 3000

export function useInitApp() {
  const router = useRouter()
  const { createUserFolder } = useCommon()
  const { listenForTokens, takeTokenFromAddress, takePendingToken } = useTokenSignIn(router)

  /**
   * The first navigation has settled who is signed in. The main process keeps one folder for all
   * windows, so a popup that knows no user must not change it.
   */
  function serveKnownUser() {
    if (!currentSession().userInfo) return
    createUserFolder()
    void whenIdle(() => featureHooks().sendUnsentAnnotations())
  }

  /** Runs once in every window, while the loading view is shown. */
  async function initializeApp(): Promise<void> {
    listenForTokens()
    // None of these needs another, so that the user waits for the slowest only.
    await Promise.all([
      takeTokenFromAddress().then(takePendingToken),
      // The main process takes them in their order.
      initGlobalShortcutKeyboard(),
      registerShortcuts(),
      // The sign-in page can do without.
      atMost(
        currentToken() ? CONFIGURATION_PATIENCE : 0,
        Promise.all([mergeModelTable(), replaceFormatRules()]),
      ),
      readAppVersion(),
    ])

    void whenIdle(checkForUpdates)
    if (currentSession().platform === 'win32') document.body.classList.add('win')
    onAppEvent('redirect-login', () => currentSession().logout())
    followFontSize()
    applyBaseFontSize()

    followMainWindowCallbacks(router)
    installDocumentHandlers()
    onAppEvent('address-not-opened', tellNotOpened)
    router.isReady().then(serveKnownUser, serveKnownUser)
    followAppMenu(router)
    // Without a user the service would refuse; the sign-in loads it then.
    if (currentToken()) void featureHooks().loadTranslateDictConfig()
  }

  return { initializeApp }
}

async function readAppVersion() {
  try {
    currentSession().setVersion(await getAppVersion())
  } catch (error) {
    console.error('获取应用版本失败:', error)
  }
}

/** A popup may open a page in the main window. */
function followMainWindowCallbacks(router: Router) {
  onAppEvent('send-main-window-callback', ({ callbackId, args }) => {
    if (callbackId !== 'router' || !args.router) return
    const query = { ...args, _t: Date.now() } as LocationQueryRaw
    void router.push({ path: String(args.router), query })
  })
}

function followAppMenu(router: Router) {
  onAppEvent('menu:check-for-updates', async () => {
    const { manualCheckForUpdates } = await import('../updates/updateManager')
    manualCheckForUpdates()
  })
  onAppEvent('menu:open-settings', () => void router.push('/settings'))
  onAppEvent('menu:logout', async () => {
    await currentSession().logout()
    await router.push('/login')
  })
}
