import { spawn, type SpawnOptions } from 'node:child_process'
import { existsSync } from 'node:fs'
import { dirname } from 'node:path'
import { pathToFileURL } from 'node:url'

/** A program that runs on after this time has taken the address, and shows it itself. */
const longestHandOverMs = 3000

export const shell = {
  /** Hands an address to the system's program for it; settles once it was handed over. */
  async openExternal(url: string): Promise<void> {
    const { href, protocol } = new URL(url)
    if (!(await system.open(href))) throw new Error(`The system opens no ${protocol} address`)
  },

  /** Shows the file, selected, in the system's file manager. */
  async showItemInFolder(path: string): Promise<void> {
    if (!existsSync(path)) throw new Error(`There is no ${path}`)
    if (!(await system.show(path))) throw new Error('The system has no file manager')
  },
}

interface System {
  /** Whether somebody has taken the address. */
  open(address: string): Promise<boolean>
  /** Whether somebody has shown the file. */
  show(path: string): Promise<boolean>
}

const freeDesktop: System = {
  open: (address) => run(['xdg-open', address]),
  // Where no file manager can select, one that shows the folder will do.
  show: async (path) => (await selectInFileManager(path)) || run(['xdg-open', dirname(path)]),
}

const systems: Partial<Record<NodeJS.Platform, System>> = {
  darwin: {
    open: (address) => run(['open', address]),
    show: (path) => run(['open', '-R', path]),
  },
  win32: {
    open: (address) => run(['rundll32.exe', 'url.dll,FileProtocolHandler', address]),
    async show(path) {
      // It takes quotation marks around the path alone, and ends with 1 however it went.
      await run(['explorer.exe', `/select,"${path}"`], { windowsVerbatimArguments: true })
      return true
    },
  },
}

const system = systems[process.platform] ?? freeDesktop

function selectInFileManager(path: string): Promise<boolean> {
  // A comma would end the address: the tool takes a list.
  const address = pathToFileURL(path).href.replaceAll(',', '%2C')
  return run([
    'dbus-send',
    '--session',
    '--print-reply',
    '--dest=org.freedesktop.FileManager1',
    '/org/freedesktop/FileManager1',
    'org.freedesktop.FileManager1.ShowItems',
    `array:string:${address}`,
    'string:',
  ])
}

/** Whether the command took its arguments. No shell reads them. */
function run([command, ...values]: string[], options?: SpawnOptions): Promise<boolean> {
  return new Promise((resolve) => {
    const child = spawn(command, values, { ...options, detached: true, stdio: 'ignore' })
    child.on('error', () => resolve(false))
    child.on('exit', (code) => resolve(code === 0))
    setTimeout(() => resolve(true), longestHandOverMs).unref()
    child.unref()
  })
}
