import './citationChips.css'
import { writeCitations, type Citation, type CitedText } from './citations'

/**
 * Markdown in which each citation is a chip that the pointer and the keyboard reach. It shows its number
 * unless the page has more to say.
 */
export const withChips = <Source>(
  cited: CitedText<Source>,
  labelOf?: (citation: Citation<Source>) => string,
): string =>
  writeCitations(cited, (citations) => {
    const chips = citations.map((citation) => {
      const label = asMarkdownText(labelOf?.(citation) ?? String(citation.number))
      const name = labelOf ? label : `引用 ${label}`
      return (
        `<span class="content-cite" role="button" tabindex="0" data-cite="${citation.number}" ` +
        `data-occurrence="${citation.occurrence}" aria-label="${name}">${label}</span>`
      )
    })
    return `<span class="${MARK_CLASS}">${chips.join(' ')}</span>`
  }).replace(BLANK_BEFORE_MARK, '')

/** Around all chips of a mark. */
const MARK_CLASS = 'citation-mark'

/** There a line would end, and the next one begin with the mark. The blank behind the sign of a list stays. */
const BLANK_BEFORE_MARK = new RegExp(`(?<=\\p{L}.*) +(?=<span class="${MARK_CLASS}">)`, 'gu')

/** Signs become character references, which mean nothing to Markdown nor to HTML. */
const asMarkdownText = (text: string): string =>
  text
    .trim()
    .replace(/\s+/g, ' ')
    .replace(/[^\p{L}\p{N} ]/gu, (sign) => `&#${sign.codePointAt(0)};`)

export const citationOfChip = <Source>(
  { dataset }: HTMLElement,
  { pieces }: CitedText<Source>,
): Citation<Source> | undefined =>
  pieces
    .flatMap((piece) => (typeof piece === 'string' ? [] : piece))
    .find(
      ({ number, occurrence }) =>
        number === Number(dataset.cite) && occurrence === Number(dataset.occurrence),
    )
