import { join } from 'node:path'
import { app } from '../platform/app'
import { BrowserWindow } from '../platform/browserWindow'
import { takeOverStorage } from '../platform/earlierPages'
import { globalShortcut } from '../platform/globalShortcut'
import { logPlatformTo } from '../platform/platformLog'
import { makePrivateFolder } from '../base/privateFolder'
import { startFailureText } from '../base/startFailure.mjs'
import { appName, appState, liveWindow } from './appState'
import { ensureLegacyUserDataMigrated } from './earlierData'
import { PdfFileManager } from './files/pdfFileManager'
import { Logger, logStartupCheckpoint } from './logger'
import { handleProtocolArgv, handleProtocolUrl, registerProtocolClient } from './signInCallback'
import { initializeApp } from './startup'
import { bringToFront } from './windows/bringToFront'
import { PdfWindowManager } from './windows/pdfWindowManager'

/** The program starts here: one running instance, its data folder, then the windows. */
let hasStarted = false
process.on('uncaughtException', (error) => {
  // A slip in one handler must not take the windows down with it.
  if (hasStarted) return Logger.error('Not handled:', error)
  Logger.error('The program cannot start:', startFailureText(error))
  app.exit(1)
})
// Every user of the machine can read the command line, and ours may hold a sign-in token.
process.title = appName

logPlatformTo(Logger)
const folderName = 'kelvora-desktop.attachments'
const filePath = join(app.getPath('home'), app.isPackaged ? folderName : `${folderName}-dev`)
makePrivateFolder(filePath)
const pdfWindows = new PdfWindowManager()
const pdfFiles = new PdfFileManager()

if (!app.requestSingleInstanceLock()) {
  // The running program gets our command line and shows its window.
  Logger.info('已有窗口开启')
  app.exit(0)
}
// Another start command runs that program, and only wanted to tell it.
if (process.env.KELVORA_JOINS) app.exit(1)

registerProtocolClient()
handleProtocolArgv(process.argv)
app.on('second-instance', (_event, argv) => {
  handleProtocolArgv(argv)
  const mainWindow = liveWindow('mainWindow')
  if (mainWindow) bringToFront(mainWindow)
})
app.on('open-url', (event, url) => {
  event.preventDefault()
  handleProtocolUrl(url)
})

logStartupCheckpoint('main-process module evaluated')
Logger.info('filePath', filePath)
const legacyDir = join(app.getPath('appData'), 'kelvora')
app.setPath('userData', filePath)
for (const name of [
  'force-gpu-rasterization',
  'enable-accelerated-2d-canvas',
  'enable-gpu-rasterization',
]) {
  app.commandLine.appendSwitch(name)
}

app.on('window-all-closed', () => app.quit())
app.on('before-quit', () => {
  appState.isQuiting = true
  for (const window of BrowserWindow.getAllWindows()) {
    window.removeAllListeners()
    window.close()
  }
})
app.on('will-quit', () => globalShortcut.unregisterAll())
app.on('activate', () => liveWindow('mainWindow')?.show())

await app.whenReady()
logStartupCheckpoint('app ready event fired')
await copyEarlierData()
initializeApp({ filePath, pdfWindows, pdfFiles })
hasStarted = true

async function copyEarlierData(): Promise<void> {
  try {
    await ensureLegacyUserDataMigrated({ legacyDir, targetDir: filePath })
    await takeOverStorage(filePath)
  } catch (error) {
    Logger.error('[LegacyUserData] migrate failed', error)
  }
}
