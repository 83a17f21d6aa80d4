import { windowStart } from './windowStart'

const isMac = windowStart.platform === 'darwin'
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

/**
 * The engine is a browser, whose own menu, tabs and pages have no place in a program's window. Its keys
 * for editing, finding, printing and zooming stay, and the page's own handlers still get them all.
 */
export function dropBrowserHabits(): void {
  window.addEventListener('contextmenu', (event) => event.preventDefault())
  window.addEventListener('keydown', (event) => {
    if (opensBrowserPage(event)) event.preventDefault()
  })
  document.adoptedStyleSheets.push(quietLinks)
  document.addEventListener('focusin', quietFocusedLink)
}

/** The same for a link that gets the keyboard: the engine asks once, right after this event. */
function quietFocusedLink({ target }: FocusEvent) {
  if (!(target instanceof HTMLElement) || !target.matches('a:any-link:focus-visible')) return
  target.classList.add(justFocused)
  // The engine goes by styles that have been computed.
  void getComputedStyle(target).cursor
  setTimeout(() => target.classList.remove(justFocused))
}

function opensBrowserPage({ key, shiftKey, altKey, ctrlKey, metaKey }: KeyboardEvent): boolean {
  if (isMac ? metaKey : ctrlKey) {
    return (shiftKey ? /^([abdmnot]|delete)$/i : /^[dhjnostu]$/i).test(key)
  }
  // On macOS the alternate key types letters.
  return altKey && !isMac ? /^[ef]$/i.test(key) : /^F[17]$/.test(key)
}
