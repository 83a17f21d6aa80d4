import { expect, it, vi } from 'vitest'
import { shell } from '../platform/shell'
import { appState } from './appState'
import { openInSystemBrowser, openSupportMail } from './systemPrograms'
import { makeTestWindow } from './testWindow'

const openExternal = vi.spyOn(shell, 'openExternal').mockResolvedValue()

vi.mock('./logger')
vi.mock('../platform/browserWindow', () => ({ BrowserWindow: { getFocusedWindow: () => null } }))

it('tells the page of an address that the system does not open', async () => {
  const mainWindow = (appState.mainWindow = makeTestWindow())
  openExternal.mockRejectedValueOnce(new Error('The system opens no https: address'))
  openInSystemBrowser('https://example.org/')
  await vi.waitFor(() =>
    expect(mainWindow.sent).toEqual([['address-not-opened', 'https://example.org/']]),
  )
  openExternal.mockClear()
})

it('hands nothing but web addresses to the system browser', () => {
  for (const url of ['file:///etc/passwd', 'mailto:a@b.c', 'javascript:alert(1)', 'no address']) {
    openInSystemBrowser(url)
  }
  expect(openExternal).not.toHaveBeenCalled()
  openInSystemBrowser('https://example.org/a?b=c')
  expect(openExternal).toHaveBeenCalledExactlyOnceWith('https://example.org/a?b=c')
})

it('starts a mail to the support address', () => {
  openSupportMail('help@example.org')
  const mail = new URL(String(openExternal.mock.lastCall))
  expect(mail.pathname).toBe('help@example.org')
  expect(mail.searchParams.get('subject')).toBe('墨岚AI研究助手使用反馈')
})
