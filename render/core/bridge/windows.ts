import type { ServiceOutcome } from '../../../main/channels'
import { toast } from '../feedback/toast'
import { getIpcRenderer, requireIpcRenderer } from './ipcRenderer'

/** The page that opens gets no hold of this one. */
export const openBrowserTab = (url: string) => void window.open(url, '_blank', 'noopener')

/** Opens an address in the system browser, or in a new tab when the page itself is in a browser. */
export function openNewWindow(url: string): void {
  const bridge = window.kelvora
  if (!bridge || bridge.process.arch === 'web') return openBrowserTab(url)
  const ipcRenderer = getIpcRenderer()
  if (ipcRenderer) ipcRenderer.send('new-window', url)
  else openBrowserTab(url)
}

/** Like `openNewWindow`, for callers that need to know whether it worked. */
export async function openExternalUrl(url: string): Promise<ServiceOutcome> {
  return requireIpcRenderer().invoke('open-external-url', { url })
}

/** The address can still be copied by hand. One of a person leads nowhere in a browser. */
export function tellNotOpened(url: string): void {
  const mailAddress = /^mailto:([^?]+)/i.exec(url)?.[1]
  const title = mailAddress ? '没有可用的邮件程序，请写信至' : '无法打开链接，请复制到浏览器中打开'
  toast.error(title, mailAddress ?? url, { duration: 10_000 })
}

/** Opens a new mail message to the support address. */
export function sendSupportEmail(): void {
  getIpcRenderer()?.send('send-support-email')
}
