import { execFileSync } from 'node:child_process'
import { readdirSync, readFileSync } from 'node:fs'

/** The command lines of all processes that were started with this home folder. */
export function processesOf(home: string): string[] {
  if (process.platform === 'linux') return processesFrom(home)
  const [program, ...options] =
    process.platform === 'win32'
      ? ['powershell', '-NoProfile', '-Command', '(Get-CimInstance Win32_Process).CommandLine']
      : ['ps', '-axww', '-o', 'command=']
  // The engine's name the folder of their data, which lies there.
  const lines = execFileSync(program, options, { encoding: 'utf8' }).split('\n')
  return lines.filter((line) => line.includes(home))
}

/** As their environments tell, which only Linux shows. */
function processesFrom(home: string): string[] {
  return readdirSync('/proc')
    .filter((name) => /^\d+$/.test(name))
    .flatMap((pid) => {
      try {
        const environment = readFileSync(`/proc/${pid}/environ`, 'utf8').split('\0')
        if (!environment.includes(`HOME=${home}`)) return []
        return readFileSync(`/proc/${pid}/cmdline`, 'utf8').replaceAll('\0', ' ') || []
      } catch {
        return [] // It has ended meanwhile, or is another user's.
      }
    })
}
