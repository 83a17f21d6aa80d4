import { EventEmitter } from 'node:events'
import { mkdtempSync, openSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { BrowserWindow } from './browserWindow'
import { dialog } from './dialog'
import type { SavePathProblem } from './page/savePathDialog'

vi.mock('node:fs', { spy: true })
vi.mock('./browserWindow', () => ({ BrowserWindow: { getFocusedWindow: vi.fn() } }))

const answer = vi.fn()
const webContents = Object.assign(new EventEmitter(), { answer, send: vi.fn() })
const { platform } = process

beforeEach(() => {
  // No dialog of the desktop's own.
  vi.stubEnv('PATH', '')
  vi.mocked(BrowserWindow.getFocusedWindow).mockReturnValue({ webContents } as never)
})
afterEach(() => {
  vi.unstubAllEnvs()
  Object.defineProperty(process, 'platform', { value: platform })
})

it('stays open until the system takes the file', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'dialog-'))
  writeFileSync(join(folder, '综述.docx'), '旧')
  const problemOf = (name: string, replace = false): SavePathProblem =>
    answer.mock.lastCall![1]({ folder, name, replace })

  const chosen = dialog.showSaveDialog({})
  expect(problemOf('a/b')).toBe('bad-name')
  expect(problemOf('综述.docx')).toBe('exists')
  vi.mocked(openSync).mockImplementationOnce(() => {
    throw new Error('EBUSY: a word processor holds it')
  })
  expect(problemOf('综述.docx', true)).toBe('refused')
  Object.defineProperty(process, 'platform', { value: 'win32' })
  expect(problemOf('为什么?.docx')).toBe('unusual-name')
  Object.defineProperty(process, 'platform', { value: platform })
  expect(problemOf('综述.docx', true)).toBe('')
  expect((await chosen).filePath).toBe(join(folder, '综述.docx'))
  expect(readFileSync(join(folder, '综述.docx'), 'utf8')).toBe('旧')
  expect(readdirSync(folder)).toHaveLength(1)
  rmSync(folder, { recursive: true })
})

it('leaves nothing with the window that has answered, and gives up with a page that leaves', async () => {
  answer.mockImplementationOnce((_question, reply: (answer: null) => void) => reply(null))
  expect((await dialog.showSaveDialog({})).canceled).toBe(true)
  const left = dialog.showSaveDialog({})
  webContents.emit('did-start-loading')
  expect((await left).canceled).toBe(true)
  expect(webContents.eventNames()).toEqual([])
})
