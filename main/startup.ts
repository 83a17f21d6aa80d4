import { join } from 'node:path'
import { app } from '../platform/app'
import { nativeTheme } from '../platform/nativeTheme'
import { readSettings } from '../base/settings'
import { AppIpcEvent } from './appIpcEvent'
import { errorText } from './errorText'
import type { PdfFileManager } from './files/pdfFileManager'
import { logStartupCheckpoint } from './logger'
import { AppMenu } from './menu'
import { setupPdfIpcHandlers } from './pdfIpcHandlers'
import { Keyboardbindings } from './shortcuts'
import { dispatchPendingProtocolAuthToken } from './signInCallback'
import { updateHandle } from './updates'
import { createMainWindow } from './windows/mainWindow'
import type { PdfWindowManager } from './windows/pdfWindowManager'

interface Parts {
  filePath: string
  pdfWindows: PdfWindowManager
  pdfFiles: PdfFileManager
}

/**
 * Opens the main window, and puts everything in place that its page may ask for. All of it happens in one
 * turn, before any message is heard; the window comes first because the engine takes longest to start.
 */
export function initializeApp({ filePath, pdfWindows, pdfFiles }: Parts): void {
  logStartupCheckpoint('initializeApp start')
  try {
    const { id: windowId } = createMainWindow()
    logStartupCheckpoint('main window created', { windowId })
  } catch (error) {
    logStartupCheckpoint('main window error', { error: errorText(error) })
    // Nobody could see, use or end a program without a window.
    return app.exit(1)
  }
  dispatchPendingProtocolAuthToken()
  // The engine brings its own along.
  logStartupCheckpoint('devtools extension handled')

  const settings = readSettings(join(app.getAppPath(), 'settings.json'))
  new AppMenu(settings)
  logStartupCheckpoint('app menu initialized')
  new Keyboardbindings()
  logStartupCheckpoint('keyboard shortcuts registered')
  new AppIpcEvent(filePath, settings.supportEmail)
  logStartupCheckpoint('ipc events registered')
  setupPdfIpcHandlers(pdfWindows, pdfFiles)
  logStartupCheckpoint('pdf ipc handlers ready')
  new AppTheme()
  logStartupCheckpoint('theme initialized')
  // The shop brings its own updates.
  if (!__IS_MAC_APP_STORE__) {
    updateHandle(`${settings.hosts.staticFiles}/kelvora/update/`)
    logStartupCheckpoint('auto updater initialized')
  }
}

/** The pages have one theme, a light one, whatever the system prefers. */
class AppTheme {
  constructor() {
    nativeTheme.themeSource = 'light'
  }
}
