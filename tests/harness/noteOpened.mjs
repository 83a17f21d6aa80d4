/**
 * Runs in the program before its own code. What the program hands to the system, such as an address for the
 * browser, is written down instead: so it is on every system, and no journey opens the user's browser.
 */
import childProcess from 'node:child_process'
import { appendFileSync } from 'node:fs'
import { syncBuiltinESMExports } from 'node:module'

const openers = ['xdg-open', 'open', 'rundll32.exe', 'explorer.exe']
const { spawn } = childProcess

/**
 * @param {string} command
 * @param {string[]} values
 * @param {import('node:child_process').SpawnOptions} options
 */
function spawnOrNote(command, values, options) {
  if (!openers.includes(command)) return spawn(command, values, options)
  appendFileSync(String(process.env.OPENED_OUTSIDE), `${values.at(-1)}\n`)
  return spawn(process.execPath, ['--version'], options)
}

/** With it the program registers itself for addresses, and the user's own links would lead to a test. */
const execFileSync = () => Buffer.alloc(0)

Object.assign(childProcess, { spawn: spawnOrNote, execFileSync })
syncBuiltinESMExports()
