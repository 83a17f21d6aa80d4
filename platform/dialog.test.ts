import { EventEmitter } from 'node:events'
import { afterEach, expect, it, vi } from 'vitest'
import { BrowserWindow } from './browserWindow'
import { dialog } from './dialog'

vi.mock('./browserWindow', () => ({ BrowserWindow: { getFocusedWindow: vi.fn() } }))

afterEach(() => vi.unstubAllEnvs())

it('leaves nothing with the window that has answered, and gives up with a page that leaves', async () => {
  // No dialog of the desktop's own.
  vi.stubEnv('PATH', '')
  const answer = vi.fn()
  const webContents = Object.assign(new EventEmitter(), { answer, send: vi.fn() })
  vi.mocked(BrowserWindow.getFocusedWindow).mockReturnValue({ webContents } as never)

  answer.mockImplementationOnce((_question, reply: (answer: null) => void) => reply(null))
  expect((await dialog.showSaveDialog({})).canceled).toBe(true)
  const left = dialog.showSaveDialog({})
  webContents.emit('did-start-loading')
  expect((await left).canceled).toBe(true)
  expect(webContents.eventNames()).toEqual([])
})
