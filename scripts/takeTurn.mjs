import { createHash } from 'node:crypto'
import { rmSync } from 'node:fs'
import { connect, createServer } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'

const askAgainMs = 50

/**
 * Waits until no other process has a name, which then is ours until we end: in whatever way a process does, the
 * system takes it back. Where the other one answers, that is given instead.
 * @param {string} name
 * @param {() => string} [answer] what we say to those who come later; with nothing they wait
 */
export async function takeTurn(name, answer = () => '') {
  const address = addressOf(name)
  for (;;) {
    const answered = await ask(address)
    if (answered) return answered
    if (await listen(address, answer)) return
    await wait(askAgainMs)
  }
}

/** @param {string} name */
function addressOf(name) {
  const id = `turn-${createHash('sha256').update(name).digest('hex').slice(0, 16)}`
  if (process.platform === 'win32') return `\\\\.\\pipe\\${id}`
  // Elsewhere than on Linux the address is a file.
  return process.platform === 'linux' ? `\0${id}` : join(tmpdir(), id)
}

/**
 * @param {string} address
 * @param {() => string} answer
 * @returns {Promise<boolean>}
 */
function listen(address, answer) {
  return new Promise((resolve, reject) => {
    const server = createServer((other) => {
      other.on('error', () => {}).unref()
      const text = answer()
      if (text) other.end(text)
    })
    server.once('error', (/** @type {NodeJS.ErrnoException} */ error) => {
      if (error.code === 'EADDRINUSE') resolve(false)
      else reject(error)
    })
    server.listen(address, () => resolve(true)).unref()
  })
}

/**
 * @param {string} address
 * @returns {Promise<string>}
 */
function ask(address) {
  return new Promise((resolve) => {
    let answer = ''
    const other = connect(address)
    other.on('data', (text) => (answer += text))
    other.on('error', (/** @type {NodeJS.ErrnoException} */ error) => {
      // A file outlives its process.
      if (error.code === 'ECONNREFUSED' && !address.startsWith('\0'))
        rmSync(address, { force: true })
    })
    other.on('close', () => resolve(answer))
  })
}
