import { execFile } from 'node:child_process'

const lookAgainMs = 1000
/** On Windows it takes a processor's whole second to ask, which the start of the program needs more. */
const askAfterMs = process.platform === 'win32' ? 10_000 : 0

/**
 * Calls back when who has started this command has ended: another of our commands, or `npm`, which tells nobody when
 * an editor or a script ends it alone.
 * @param {() => void} end
 */
export function onStarterEnd(end) {
  if (process.channel) {
    process.once('disconnect', end)
    // We may end by ourselves.
    return process.channel.unref()
  }
  if (!/npm-cli\.js$/.test(process.env.npm_execpath ?? '')) return
  const parent = process.ppid
  const followed = [parent]
  setTimeout(() => findNpm(parent, (npm) => followed.push(npm)), askAfterMs).unref()
  const timer = setInterval(() => {
    if (process.ppid === parent && followed.every(isRunning)) return
    clearInterval(timer)
    end()
  }, lookAgainMs).unref()
}

/**
 * `npm` runs its commands in a shell; some of those on other systems than Windows make way for the command.
 * @param {number} parent
 * @param {(npm: number) => void} found
 */
function findNpm(parent, found) {
  const isWindows = process.platform === 'win32'
  const question = `(Get-CimInstance Win32_Process -Filter ProcessId=${parent}).ParentProcessId`
  const [program, ...options] = isWindows
    ? ['powershell', '-NoProfile', '-Command', question]
    : ['ps', '-o', 'ppid=,comm=', '-p', String(parent)]
  execFile(program, options, { windowsHide: true }, (_error, output) => {
    const [, npm, name] = /(\d+) *(.*)/.exec(output) ?? []
    if (npm && (isWindows || name.endsWith('sh'))) found(Number(npm))
  })
}

/** @param {number} pid */
function isRunning(pid) {
  try {
    return process.kill(pid, 0)
  } catch (error) {
    return /** @type {NodeJS.ErrnoException} */ (error).code === 'EPERM'
  }
}
