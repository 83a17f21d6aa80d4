/** `npm start`: sets up what is missing, then runs the program with the local services beside it. */
import { spawn } from 'node:child_process'
import { homedir } from 'node:os'
import { join } from 'node:path'
import { programFolder } from './programFolder.mjs'
import { readSetting } from './readSetting.mjs'
import { ensureEngine, ensurePackages } from './setup.mjs'

// Every user of the machine can read the command line, and ours may hold a sign-in token.
process.title = 'npm start'

const hasDisplay = Boolean(
  process.platform !== 'linux' || process.env.DISPLAY || process.env.WAYLAND_DISPLAY,
)

ensurePackages()
if (hasDisplay) ensureEngine()
// The build stands on packages that may have come just now.
const { buildProgram } = await import('./build.mjs')
await buildProgram().catch((error) => {
  console.error(error.message)
  process.exit(1)
})

const servicesData = join(homedir(), 'kelvora-desktop.attachments', 'local-services')
const services = run('services/run.js', [servicesData])
/** @type {import('node:child_process').ChildProcess | undefined} */
let program
let isEnding = false

for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) {
  process.on(signal, () => {
    isEnding = true
    end(program ?? services)
  })
}
// The terminal may be gone before the last of us has ended.
for (const stream of [process.stdout, process.stderr]) stream.on('error', () => {})

let isReady = false
let troubles = ''
services.stderr?.on('data', (text) => {
  if (isReady) process.stderr.write(text)
  else troubles += text
})
services.once('close', (_code, signal) => {
  if (isEnding) return
  const reason = troubles.trim() || (signal ?? 'They were told to stop.')
  const message = `The local services have ended:\n${reason}\nClose the program, then start it again.`
  // A second start finds the ports taken, and has nothing to say: it hands over and ends.
  setTimeout(() => console.error(message), 3000).unref()
})

// A page that asks them too early takes the user for signed out.
isReady = await whetherReady(services)
if (isReady) {
  process.stderr.write(troubles)
  const { name, password } = readSetting('demoAccount')
  console.log(`Sign in as ${name} with the password ${password}`)
  // The codes that stand for text messages.
  services.stdout?.pipe(process.stdout)
}
if (!isEnding) program = runProgram(process.argv.slice(2))

/**
 * Settles when the services say that they listen; with false when they end without a word.
 * @param {import('node:child_process').ChildProcess} services
 * @returns {Promise<boolean>}
 */
function whetherReady(services) {
  return new Promise((resolve) => {
    services.stdout?.once('data', () => resolve(true))
    services.once('exit', () => resolve(false))
  })
}

/** @param {string[]} options */
function runProgram(options) {
  const started = hasDisplay ? run('main/index.js', options) : run('main/servePages.js', [])
  let isWantedAgain = false
  started.on('message', (message) => (isWantedAgain = message === 'relaunch'))
  started.once('exit', (code) => {
    if (isWantedAgain) {
      // An address that it was started for has been opened.
      program = runProgram(options.filter((option) => option.startsWith('--')))
    } else {
      isEnding = true
      end(services)
      process.exitCode = code ?? 1
    }
  })
  return started
}

/**
 * Has a part of the program finish its work and end: it sees the closed channel, as it does when we have ended
 * before it. Windows would kill it at any signal.
 * @param {import('node:child_process').ChildProcess} part
 */
function end(part) {
  if (part.connected) part.disconnect()
}

/**
 * Runs a part of the program.
 * @param {string} script
 * @param {string[]} options
 */
function run(script, options) {
  const isServices = script.startsWith('services')
  const output = isServices ? 'pipe' : 'inherit'
  return spawn(process.execPath, [join(programFolder, script), ...options], {
    stdio: ['ignore', output, output, 'ipc'],
    // An address of the program's own scheme starts it in the same way.
    env: { ...process.env, KELVORA_START_SCRIPT: import.meta.filename },
  })
}
