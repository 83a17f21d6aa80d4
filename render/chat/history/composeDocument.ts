import { readReply, writeCitations } from '../../answers/citations/citations'
import { escapeHtml } from '../../core/text/escapeHtml'
import { renderMarkdown } from '../../core/text/renderMarkdown'
import type { DocumentRef } from '../../records/documentRef'
import type { ReferDoc } from '../chatRecords'
import type { Section } from './composedRecords'

/**
 * The sections as HTML for the writer. Each reply counts its passages by itself: in the document the papers
 * that they come from are numbered throughout.
 */
export function composeDocument(sections: Section[]): { html: string; references: DocumentRef[] } {
  const numbers = new Map<string, number>()
  const numberOf = (file: string) => {
    if (!numbers.has(file)) numbers.set(file, numbers.size + 1)
    return numbers.get(file)!
  }

  function withCitations(content: string, passages?: ReferDoc[] | null): string {
    if (!passages?.length) return content
    return writeCitations(readReply(content), (mark) => {
      const places = mark.map(({ written }) => written)
      const files = places.map(
        (place) => passages[place - 1]?.metadata?.source?.trim() || undefined,
      )
      // What names no paper stays the text that it is.
      if (!files.every((file) => file !== undefined)) return `[${places.join(', ')}]`
      return `<span data-temp-citation="${[...new Set(files.map(numberOf))]}"></span>`
    })
  }

  const html = sections
    .map(({ heading, level, messages }) => {
      const texts = messages.map(({ content, referDocs }) =>
        renderMarkdown(withCitations(content ?? '', referDocs)),
      )
      return `<h${level}>${escapeHtml(heading)}</h${level}>${texts.join('')}`
    })
    .join('')
  return {
    html,
    references: [...numbers.keys()].map((file) => ({ title: [file.replace(/\.pdf$/i, '')] })),
  }
}
