import { execFile } from 'node:child_process'
import { once } from 'node:events'
import { closeSync, existsSync, openSync, rmSync, statSync } from 'node:fs'
import { homedir } from 'node:os'
import { basename, delimiter, dirname, extname, isAbsolute, join, resolve } from 'node:path'
import { storedFileName } from '../fileName'
import { BrowserWindow } from './browserWindow'
import type { SavePath, SavePathAnswer, SavePathProblem } from './page/savePathDialog'

export interface SaveDialogOptions {
  defaultPath?: string
  filters?: { name: string; extensions: string[] }[]
}

export const dialog = {
  /** Asks the user where to save a file, with the desktop's own dialog where it has one to call. */
  async showSaveDialog(
    options: SaveDialogOptions,
  ): Promise<{ canceled: boolean; filePath: string }> {
    const suggested = suggestedPath(options.defaultPath)
    const program = desktopDialogs.find(({ command }) => isOnPath(command))
    const chosen = program
      ? await run(program.command, program.options(suggested, options.filters ?? []))
      : await askInPage(suggested, options)
    return { canceled: !chosen, filePath: chosen }
  },
}

type Filters = NonNullable<SaveDialogOptions['filters']>

const desktopDialogs = [
  {
    command: 'zenity',
    options: (path: string, filters: Filters) => [
      '--file-selection',
      '--save',
      '--confirm-overwrite',
      `--filename=${path}`,
      ...filters.map(
        ({ name, extensions }) => `--file-filter=${name} | ${patterns(extensions).join(' ')}`,
      ),
    ],
  },
  {
    command: 'kdialog',
    options: (path: string, filters: Filters) => [
      '--getsavefilename',
      path,
      filters
        .map(({ name, extensions }) => `${name} (${patterns(extensions).join(' ')})`)
        .join('\n'),
    ],
  },
]

function patterns(extensions: string[]): string[] {
  return extensions.map((extension) => (extension === '*' ? '*' : `*.${extension}`))
}

function suggestedPath(path = ''): string {
  if (isAbsolute(path)) return path
  const downloads = join(homedir(), 'Downloads')
  return join(existsSync(downloads) ? downloads : homedir(), path)
}

function isOnPath(command: string): boolean {
  if (process.platform !== 'linux') return false
  return (process.env.PATH ?? '')
    .split(delimiter)
    .some((folder) => existsSync(join(folder, command)))
}

/** What the dialog program prints: the chosen path, or nothing when the user cancels. */
function run(command: string, options: string[]): Promise<string> {
  return new Promise((resolve) => {
    execFile(command, options, (error, output) => resolve(error ? '' : output.trimEnd()))
  })
}

/** Our own dialog, in the window that the user is at. */
async function askInPage(suggested: string, { filters = [] }: SaveDialogOptions): Promise<string> {
  const window = BrowserWindow.getFocusedWindow() ?? BrowserWindow.getAllWindows()[0]
  if (!window) throw new Error('Saving needs an open window')
  const extension = filters[0]?.extensions.find((extension) => extension !== '*')
  const pathOf = ({ folder, name }: SavePathAnswer) => {
    const path = resolve(homedir(), folder, name)
    return extension && !extname(name) ? `${path}.${extension}` : path
  }
  const { webContents } = window
  const answered = new Promise<string>((resolve) => {
    webContents.answer('save-path', (answer: SavePathAnswer | null): SavePathProblem => {
      const problem = answer ? problemOf(answer, pathOf(answer)) : ''
      if (!problem) resolve(answer ? pathOf(answer) : '')
      return problem
    })
    const question: SavePath = { folder: dirname(suggested), name: basename(suggested) }
    webContents.send('platform:ask-save-path', question)
  })
  const controller = new AbortController()
  const pageLeaves = ['did-start-loading', 'destroyed'].map((event) =>
    once(webContents, event, { signal: controller.signal }).then(() => ''),
  )
  try {
    return await Promise.race([answered, ...pageLeaves])
  } finally {
    // A window asks many times in its life, and must not hear of each question for ever.
    controller.abort()
  }
}

function problemOf({ folder, name, replace }: SavePathAnswer, path: string): SavePathProblem {
  if (!name || basename(name) !== name || name === '.' || name === '..') return 'bad-name'
  if (!statSync(resolve(homedir(), folder), { throwIfNoEntry: false })?.isDirectory()) {
    return 'no-folder'
  }
  const file = basename(path)
  if (storedFileName(file) !== file) return 'unusual-name'
  try {
    const existing = statSync(path, { throwIfNoEntry: false })
    if (existing?.isDirectory()) return 'bad-name'
    if (existing && !replace) return 'exists'
    // Only trying tells: a word processor may hold the file, or the folder belong to somebody else.
    closeSync(openSync(path, existing ? 'r+' : 'wx'))
    if (!existing) rmSync(path)
    return ''
  } catch {
    return 'refused'
  }
}
