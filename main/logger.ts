import { appendFileSync, renameSync, statSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { formatWithOptions } from 'node:util'
import { app } from '../platform/app'
import { makePrivateFolder } from '../base/privateFolder'
import { errorText } from './errorText'

const levels = ['error', 'warn', 'info', 'verbose', 'debug', 'silly'] as const
type Level = (typeof levels)[number]
type Log = Record<Level, (...values: unknown[]) => void>

interface LogOptions {
  file: string
  /** A file that has grown beyond it becomes the `.old` one, and a new file begins. */
  maxBytes: number
  level: Level
}

/** A log that writes to a file and to the console. The first line asks for the options. */
export function createLog(readOptions: () => LogOptions): Log {
  let options: LogOptions | undefined

  function write(level: Level, values: unknown[]): void {
    options ??= prepare(readOptions())
    if (levels.indexOf(level) > levels.indexOf(options.level)) return
    const line = `[${new Date().toISOString()}] [${level}] ${formatWithOptions({ breakLength: Infinity, depth: 4 }, ...values)}`
    showLater(level, line)
    try {
      startAnew(options)
      appendFileSync(options.file, line + '\n')
    } catch (error) {
      // A full disk must not stop the program.
      showLater('error', `The log file cannot be written: ${errorText(error)}`)
    }
  }

  return Object.fromEntries(
    levels.map((level) => [level, (...values: unknown[]) => write(level, values)]),
  ) as Log
}

const unshown: [Level, string][] = []

/** The first use of the console takes a moment, in which the start goes on. */
function showLater(level: Level, line: string): void {
  if (unshown.push([level, line]) === 1) setImmediate(showLines)
}

function showLines(): void {
  for (const [level, line] of unshown.splice(0)) {
    console[level === 'error' || level === 'warn' ? level : 'log'](line)
  }
}

function prepare(options: LogOptions): LogOptions {
  process.once('exit', showLines)
  setImmediate(() => {
    // The terminal may be closed while the program runs on.
    for (const stream of [process.stdout, process.stderr]) stream.on('error', () => {})
  })
  try {
    makePrivateFolder(dirname(options.file))
  } catch {
    // Writing the line will tell.
  }
  return options
}

function startAnew({ file, maxBytes }: LogOptions): void {
  const size = statSync(file, { throwIfNoEntry: false })?.size ?? 0
  if (size >= maxBytes) renameSync(file, file.replace(/(\.log)?$/, '.old$1'))
}

/** The only log of the main process. */
export const Logger = createLog(() => ({
  file: join(app.getPath('home'), 'kelvora.attachments', 'app.log'),
  maxBytes: 1002430,
  level: 'debug',
}))

/** Marks a step of the start in the log, so that it shows where a slow or failed start stood. */
export function logStartupCheckpoint(stage: string, extra?: Record<string, unknown>): void {
  Logger.info('[startup]', stage, {
    elapsedMs: Math.round(process.uptime() * 1000),
    timestamp: new Date().toISOString(),
    ...extra,
  })
}
