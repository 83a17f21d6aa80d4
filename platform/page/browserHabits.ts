/**
 * Runs first in every document, also in embedded ones. The engine is a browser, whose own menu, tabs, pages
 * and tools have no place in a program's window, and nobody expects a key to load a program anew or to end it.
 * Its keys for editing, finding, printing and zooming stay, and the page's own handlers still get them all.
 */
window.addEventListener('contextmenu', (event) => event.preventDefault())
window.addEventListener('keydown', (event) => {
  if (isBrowserKey(event)) event.preventDefault()
})
for (const type of ['click', 'auxclick'] as const) {
  window.addEventListener(type, followAsUsual, { capture: true })
}

const isMac = navigator.platform.startsWith('Mac')

function isBrowserKey({ key, shiftKey, altKey, ctrlKey, metaKey }: KeyboardEvent): boolean {
  if (/^F(?:[157]|12)$/.test(key)) return true
  if (isMac ? metaKey : ctrlKey) {
    // On macOS every program closes its window with this key.
    if (/^w$/i.test(key)) return !isMac
    return (shiftKey ? /^([abcdijmnort]|delete)$/i : /^([dhjnorstu]|F4)$/i).test(key)
  }
  if (shiftKey && key === 'Escape') return true
  // On macOS the alternate key types letters.
  return altKey && !isMac && /^[ef]$/i.test(key)
}

const justFocused = 'just-focused'

/**
 * Keeps the address of a link under the pointer out of the window's corner, where the engine shows it unless the
 * link stands in editable text. While a button is pressed it doesn't, so that links are followed and selected.
 */
const quietLinks = new CSSStyleSheet()
quietLinks.replaceSync(
  `:where(:root:not(:active) a:any-link:hover:not(:focus), .${justFocused}) {
    -webkit-user-modify: read-write;
    cursor: pointer;
  }`,
)
document.adoptedStyleSheets.push(quietLinks)
document.addEventListener('focusin', quietFocusedLink)

/** The same for a link that gets the keyboard: the engine asks once, right after this event. */
function quietFocusedLink({ target }: FocusEvent) {
  if (!(target instanceof HTMLElement) || !target.matches('a:any-link:focus-visible')) return
  target.classList.add(justFocused)
  computeStyle(target)
  setTimeout(() => target.classList.remove(justFocused))
}

/** The engine goes by styles that have been computed. */
const computeStyle = (element: Element) => void getComputedStyle(element).cursor

/** With these keys, or the middle button, a browser opens a link elsewhere. Here a click is a click. */
function followAsUsual(event: MouseEvent): void {
  const { button, ctrlKey, metaKey, shiftKey, altKey, detail } = event
  const link = event.composedPath().find((node) => node instanceof HTMLAnchorElement)
  if (!link?.href) return
  // A link to which the pointer has given the keyboard would go on showing its address. First it is followed.
  if (detail) setTimeout(() => link.blur())
  if (button > 1 || !(button || ctrlKey || metaKey || shiftKey || altKey)) return
  event.preventDefault()
  event.stopImmediatePropagation()
  // Editable links lead nowhere.
  quietLinks.disabled = true
  computeStyle(link)
  link.click()
  quietLinks.disabled = false
}
