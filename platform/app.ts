import { spawn } from 'node:child_process'
import { EventEmitter, once } from 'node:events'
import { readFileSync } from 'node:fs'
import { homedir } from 'node:os'
import { join, resolve } from 'node:path'
import { onParentEnd } from '../base/parentProcess'
import {
  closeDesktop,
  developmentServer,
  engineSwitches,
  openDesktop,
  programFolder,
} from './desktop'
import { openWindows } from './openWindows'
import { reportError } from './platformLog'
import { PreventableEvent } from './preventableEvent'
import { registerSchemeHandler } from './schemeHandler'
import { SingleInstance } from './singleInstance'

export interface AppEvents {
  /** Another start of the program met our lock; it has gone again, these are its arguments. */
  'second-instance': [event: PreventableEvent, argv: string[]]
  /** macOS hands over an address of a scheme that the program is registered for. */
  'open-url': [event: PreventableEvent, url: string]
  /** macOS: a click on the dock icon. */
  activate: []
  /** Without a listener the program quits. */
  'window-all-closed': []
  'before-quit': [event: PreventableEvent]
  'will-quit': [event: PreventableEvent]
}

export type PathName = 'home' | 'appData' | 'userData'

interface Manifest {
  name: string
  productName: string
  version: string
}

class App extends EventEmitter<AppEvents> {
  /** Switches of the browser engine, for those added before the first window. */
  readonly commandLine = {
    appendSwitch(name: string, value?: string): void {
      engineSwitches.push(value === undefined ? `--${name}` : `--${name}=${value}`)
    },
  }

  /** True for the built program; false while a development server serves the pages (`npm run dev`). */
  readonly isPackaged = !developmentServer

  /** Whether a tray or dock of this system can bring a hidden window back. */
  readonly canBringWindowBack = false

  private readonly paths = new Map<PathName, string>()
  private manifest?: Manifest
  private instance?: SingleInstance
  private starting?: Promise<void>
  private quitting = false
  private wantsRelaunch = false
  private readonly lastWork: (() => Promise<unknown>)[] = []

  /** Settles when windows can be made. The first call starts the desktop layer. */
  whenReady(): Promise<void> {
    this.starting ??= this.start()
    return this.starting
  }

  getVersion(): string {
    return this.readManifest().version
  }

  /** The folder that holds the built program: `main/` and `render/` lie in it. */
  getAppPath(): string {
    return programFolder
  }

  /** `userData` holds the pages' storage, in its folder `Default`. */
  getPath(name: PathName): string {
    return this.paths.get(name) ?? this.defaultPath(name)
  }

  /** Counts for `userData` until the program is ready. */
  setPath(name: PathName, path: string): void {
    this.paths.set(name, resolve(path))
  }

  /** False when the program runs already; that one then gets `second-instance`. */
  requestSingleInstanceLock(): boolean {
    this.instance ??= new SingleInstance(this.getPath('userData'), (argv) =>
      this.emit('second-instance', new PreventableEvent(), argv),
    )
    return this.instance.take(process.argv)
  }

  /**
   * Makes the system open addresses of the scheme with the program, started as it was now, unless `path`
   * and `args` name another command. False when the system took no notice.
   */
  setAsDefaultProtocolClient(
    scheme: string,
    path = process.execPath,
    args = [process.env.KELVORA_START_SCRIPT ?? resolve(process.argv[1])],
  ): boolean {
    const { name, productName } = this.readManifest()
    return registerSchemeHandler(scheme, { id: name, name: productName, command: [path, ...args] })
  }

  /** Waits for a last work when all windows and the engine are gone. */
  beforeExit(work: () => Promise<unknown>): void {
    this.lastWork.push(work)
  }

  /** Starts the program anew once it has quit: with its switches, but not with an address to open. */
  relaunch(): void {
    this.wantsRelaunch = true
  }

  /**
   * Closes every window, each of which may object, and ends the program. Where a window still waits for
   * its page, the program ends once all have closed.
   */
  quit(): void {
    if (this.quitting) return
    this.quitting = true
    const windowsClosed = this.allowed('before-quit') && this.closeWindows()
    if (windowsClosed && this.allowed('will-quit')) void this.end()
    else this.quitting = false
  }

  /** Ends at once, asking nobody. */
  exit(code = 0): void {
    this.instance?.release()
    process.exit(code)
  }

  private async start(): Promise<void> {
    for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.on(signal, () => this.quit())
    // The command that started us has ended, or tells us to.
    onParentEnd(() => this.quit())
    openWindows.on('all-closed', () => {
      if (!this.quitting && !this.emit('window-all-closed')) this.quit()
    })
    await openDesktop(this.getPath('userData'))
  }

  private async end(): Promise<void> {
    this.instance?.retire()
    const report = (error: unknown) => reportError('Quitting:', error)
    await closeDesktop().catch(report)
    for (const work of this.lastWork) await work().catch(report)
    this.instance?.release()
    if (this.wantsRelaunch) await startAgain()
    process.exit()
  }

  private allowed(name: 'before-quit' | 'will-quit'): boolean {
    const event = new PreventableEvent()
    this.emit(name, event)
    return !event.defaultPrevented
  }

  private closeWindows(): boolean {
    for (const window of [...openWindows.windows.values()]) window.close()
    return openWindows.windows.size === 0
  }

  private defaultPath(name: PathName): string {
    switch (name) {
      case 'home':
        return homedir()
      case 'userData':
        return join(this.getPath('appData'), this.readManifest().productName)
      case 'appData':
        if (process.platform === 'win32') {
          return process.env.APPDATA ?? join(homedir(), 'AppData/Roaming')
        }
        if (process.platform === 'darwin') return join(homedir(), 'Library/Application Support')
        return process.env.XDG_CONFIG_HOME || join(homedir(), '.config')
    }
  }

  private readManifest(): Manifest {
    this.manifest ??= JSON.parse(
      readFileSync(join(programFolder, 'package.json'), 'utf8'),
    ) as Manifest
    return this.manifest
  }
}

/** The command that started us does it, since it brings the services along; else we do. */
function startAgain(): Promise<unknown> {
  if (process.connected) {
    return new Promise((resolve) => process.send?.('relaunch', resolve))
  }
  const [, script, ...values] = process.argv
  const switches = values.filter((value) => value.startsWith('--'))
  const program = spawn(process.execPath, [script, ...switches], {
    detached: true,
    stdio: 'ignore',
  })
  program.unref()
  return once(program, 'spawn')
}

export const app = new App()
