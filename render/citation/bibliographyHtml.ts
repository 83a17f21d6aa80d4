/** The processor's reference list, brought into one form whatever the style. */
import { languageOf } from '../entries/entryText'
import { cleanCitationHTML } from './citationText'

/** Each entry becomes a paragraph of two parts: its number or label, which may be empty, and its text. */
export function normalizeBibliographyHtml(html: string): string {
  const list = parse(html)
  for (const entry of list.querySelectorAll('.csl-entry')) {
    const left = htmlOf(entry, '.csl-left-margin')
    const right = htmlOf(entry, '.csl-right-inline') || entry.innerHTML.trim()
    // The page itself is Chinese.
    const language = languageOf(right) === 'zh-CN' ? '' : ' lang="en-US"'
    const paragraph = list.ownerDocument.createElement('p')
    paragraph.className = 'csl-entry'
    paragraph.innerHTML =
      `<span class="csl-left-margin">${left}</span>` +
      `<span class="csl-right-inline"${language}>${right}</span>`
    entry.replaceWith(paragraph)
  }
  return list.innerHTML
}

const htmlOf = (entry: Element, part: string) => entry.querySelector(part)?.innerHTML.trim() ?? ''

/** Each entry with its label as inline HTML. */
export function bibliographyLines(html: string): string[] {
  const list = parse(html)
  const entries = Array.from(list.querySelectorAll('.csl-entry'), (entry) =>
    Array.from(entry.children, (part) => part.innerHTML.trim())
      .filter(Boolean)
      .join(' '),
  )
  return entries.length ? entries : [list.innerHTML]
}

/** The reference list as it is pasted into a text, an entry a line. */
export const getBibliographyText = (html: string): string =>
  bibliographyLines(html).map(cleanCitationHTML).join('\n')

/** For word processors, which know nothing of columns. */
export function putTabsBehindLabels(text: HTMLElement): void {
  for (const label of text.querySelectorAll('.csl-left-margin')) {
    if (label.textContent) label.append('\t')
  }
}

/** In a document of its own, where nothing is loaded or run. */
const parse = (html: string) => new DOMParser().parseFromString(html, 'text/html').body
