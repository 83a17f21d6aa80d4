import { version } from '../../../package.json'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import type { PageBridge } from '../../../main/channels'
import { provideSession, type Session } from '../session'
import { appIpc, consumeProtocolAuthToken, getAppVersion, onAppEvent } from './appIpc'
import { createBrowserBridge } from './browserBridge'
import { getPdfFile, savePdfToUserFolder, showSaveDialog } from './files'
import { setGlobalShortcutKeyboard } from './shortcuts'
import { useCommon } from './useCommon'
import { openExternalUrl, openNewWindow } from './windows'

const open = vi.fn()
const ipcRenderer = { send: vi.fn(), invoke: vi.fn(), on: vi.fn() }
const desktop = { ipcRenderer, process: { platform: 'linux', arch: 'x64' } }

beforeEach(() => {
  vi.resetAllMocks()
  vi.stubGlobal('open', open)
  vi.spyOn(console, 'warn').mockImplementation(() => {})
})
afterEach(() => void vi.useRealTimers())

describe('on the desktop', () => {
  beforeEach(() => void (window.kelvora = desktop as unknown as PageBridge))

  it('hands over the payload of an event alone, to every listener', () => {
    const listeners = [vi.fn(), vi.fn()]
    listeners.forEach((listener) => onAppEvent('font-size-updated', listener))
    for (const [channel, listener] of ipcRenderer.on.mock.calls) {
      expect(channel).toBe('font-size-updated')
      listener({ sender: 1 }, 18)
    }
    listeners.forEach((listener) => expect(listener).toHaveBeenCalledExactlyOnceWith(18))
  })

  it('takes only texts for a token and a version', async () => {
    ipcRenderer.invoke.mockResolvedValueOnce('T').mockResolvedValueOnce(undefined)
    expect(await consumeProtocolAuthToken()).toBe('T')
    expect(await consumeProtocolAuthToken()).toBeNull()
    expect(await getAppVersion()).toBe('1.0.0')
  })

  it('sends file bytes as bytes', async () => {
    const file = { fileName: 'a.pdf', fileHash: 'h' }
    await savePdfToUserFolder({ ...file, buffer: new Uint8Array([1, 2]).buffer })
    expect(ipcRenderer.invoke).toHaveBeenCalledExactlyOnceWith('save-pdf-to-user-folder', {
      ...file,
      buffer: new Uint8Array([1, 2]),
    })
  })

  it('opens addresses in the system browser', () => {
    openNewWindow('https://a.org')
    expect(ipcRenderer.send).toHaveBeenCalledExactlyOnceWith('new-window', 'https://a.org')
    expect(open).not.toHaveBeenCalled()
  })

  it("creates the signed-in user's folder and does not care whether it works", () => {
    ipcRenderer.invoke.mockRejectedValue(new Error('disk full'))
    provideSession(() => ({ userInfo: { userHash: 'abc' } }) as Session)
    useCommon().createUserFolder()
    provideSession(() => ({ userInfo: null }) as Session)
    useCommon().createUserFolder()
    expect(ipcRenderer.invoke.mock.calls).toEqual([
      ['create-user-folder', 'abc'],
      ['create-user-folder', ''],
    ])
  })
})

describe('in a plain browser', () => {
  beforeEach(() => void (window.kelvora = createBrowserBridge()))

  it('answers every request, so that no caller hangs', async () => {
    expect(await getAppVersion()).toBe(version)
    expect(await consumeProtocolAuthToken()).toBeNull()
    expect(await getPdfFile({ fileName: 'a.pdf', fileHash: 'h' })).toMatchObject({ success: false })
  })

  it('opens addresses in new tabs', async () => {
    openNewWindow('https://a.org/1')
    expect(await openExternalUrl('https://a.org/2')).toEqual({ success: true })
    expect(await openExternalUrl('')).toEqual({ success: false, error: 'url is required' })
    expect(open.mock.calls.map(([url]) => url)).toEqual(['https://a.org/1', 'https://a.org/2'])
  })

  it('is up to date', () => {
    vi.useFakeTimers()
    const [onUpdate, onOther] = [vi.fn(), vi.fn()]
    onAppEvent('app:update-info', onUpdate)
    onAppEvent('menu:logout', onOther)
    vi.advanceTimersByTime(9)
    expect(onUpdate).not.toHaveBeenCalled()
    vi.advanceTimersByTime(1000)
    expect(onUpdate).toHaveBeenCalledExactlyOnceWith({ type: 'update-not-available' })
    expect(onOther).not.toHaveBeenCalled()
  })
})

describe('without any bridge', () => {
  beforeEach(() => void delete window.kelvora)

  it('falls back where that does no harm, and fails where something would be lost', async () => {
    expect(await getAppVersion()).toBe('1.0.0')
    expect(await appIpc.createUserFolder('x')).toBeUndefined()
    const request = { shortcut: 'Alt+X', lastShortcut: '', callbackName: 'chatWindow' }
    expect(await setGlobalShortcutKeyboard(request)).toBe(false)
    openNewWindow('https://a.org')
    expect(open).toHaveBeenCalledOnce()
    await expect(showSaveDialog({})).rejects.toThrow('IPC renderer not available')
  })
})
