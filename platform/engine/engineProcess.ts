import { spawn, type ChildProcess } from 'node:child_process'
import type { Duplex } from 'node:stream'
import { ProtocolClient, type ProtocolSession } from './protocolClient'

const plainProgramSwitches = [
  '--no-first-run',
  '--no-default-browser-check',
  '--disable-background-networking',
  '--disable-component-update',
  '--disable-default-apps',
  '--disable-extensions',
  '--disable-sync',
  '--hide-crash-restore-bubble',
  '--password-store=basic',
  '--lang=zh-CN',
  // Lets the first page use scripts as earlier starts have compiled them. In the background, as is the
  // engine's way, it would compile them anew at every start.
  '--enable-features=BackgroundResourceFetch:background-script-response-processor/false',
  // A page that is put together makes more short-lived objects than the usual megabyte holds, and would
  // stop several times for them to be cleared away.
  '--js-flags=--min-semi-space-size=16',
  // Keeps the engine from writing remarks about its switches across the window.
  '--test-type',
  // On Windows, Chrome and Edge would start themselves anew: without an administrator's rights, or out of a
  // compatibility mode. The pipes don't come along, so that nobody would command the window.
  '--do-not-de-elevate',
  '--edge-skip-compat-layer-relaunch',
]

/** As root the engine refuses to start with its sandbox; every other user keeps it. */
const sandboxSwitches = process.getuid?.() === 0 ? ['--no-sandbox'] : []

/** Chinese texts, and names of folders in whatever script: without UTF-8 the engine stumbles over them. */
function localeOf({ LC_ALL, LC_CTYPE, LANG }: NodeJS.ProcessEnv): NodeJS.ProcessEnv {
  const isUnicode = /utf-?8/i.test(LC_ALL || LC_CTYPE || LANG || '')
  return { LANGUAGE: 'zh_CN', ...(!isUnicode && { LC_ALL: 'C.UTF-8' }) }
}

const quitWithinMs = 5000
const running = new Set<EngineProcess>()

/** A running browser engine, commanded over a pair of pipes. */
export class EngineProcess {
  readonly browser: ProtocolSession
  /** Settles with what went wrong, if anything did. */
  readonly ended: Promise<{ failure?: string }>
  private readonly client: ProtocolClient
  private readonly process: ChildProcess

  constructor(program: string, switches: string[]) {
    this.process = spawn(
      program,
      ['--remote-debugging-pipe', ...plainProgramSwitches, ...sandboxSwitches, ...switches],
      {
        stdio: ['ignore', 'ignore', 'pipe', 'pipe', 'pipe'],
        env: { ...process.env, ...localeOf(process.env) },
        // A terminal that is closed would end it before the pages have saved. It ends with the pipes.
        detached: true,
      },
    )
    const [commands, answers] = [this.process.stdio[3], this.process.stdio[4]] as Duplex[]
    this.client = new ProtocolClient(commands, answers)
    this.browser = this.client.browser
    running.add(this)
    this.ended = this.followEnd().finally(() => running.delete(this))
  }

  session(sessionId: string): ProtocolSession {
    return this.client.session(sessionId)
  }

  /** Lets the engine write down the pages' storage and end. */
  async quit(): Promise<void> {
    this.browser.send('Browser.close').catch(() => {})
    const tooLong = setTimeout(() => this.process.kill('SIGKILL'), quitWithinMs)
    await this.ended
    clearTimeout(tooLong)
  }

  private followEnd(): Promise<{ failure?: string }> {
    let lastWords = ''
    this.process.stderr?.on('data', (text) => (lastWords = (lastWords + text).slice(-1000)))
    return new Promise((resolve) => {
      this.process.on('exit', (code, signal) =>
        resolve(code === 0 ? {} : { failure: `${signal ?? code}\n${lastWords}` }),
      )
      this.process.on('error', ({ message }) => resolve({ failure: message }))
    })
  }
}

export async function quitEngines(): Promise<void> {
  await Promise.all([...running].map((engine) => engine.quit()))
}
