import type { PageEnd } from './connection'

interface NavigateEvent extends Event {
  destination: { url: string; sameDocument: boolean }
  downloadRequest: string | null
  navigationType: string
}

/** The main process decides where the page may go, and what becomes of new windows. */
export function askBeforeLeaving(pageEnd: PageEnd): void {
  const { navigation } = window as unknown as { navigation: EventTarget }
  navigation.addEventListener('navigate', (event) => {
    const { destination, downloadRequest, navigationType } = event as NavigateEvent
    const stays = destination.sameDocument || navigationType === 'reload'
    if (stays || downloadRequest !== null || !event.cancelable) return
    event.preventDefault()
    pageEnd.send('platform:navigate', destination.url)
  })

  const openWindow = (url: string) => pageEnd.send('platform:open-window', url)

  window.open = (url) => {
    if (url) openWindow(new URL(url, document.baseURI).href)
    return null
  }

  /**
   * A link that asks for a window of its own leaves this page in the engine's eyes, and so is heard of above.
   * That is so before the page's own handlers, since they may stop the click, and only for as long as it takes.
   */
  function followHere(event: MouseEvent): void {
    const link = event.composedPath().find((node) => node instanceof HTMLAnchorElement)
    if (!link?.target) return
    const { target } = link
    link.target = ''
    setTimeout(() => (link.target = target))
  }
  window.addEventListener('click', followHere, { capture: true })
}
