/** Generated Markdown whose marks "[citation:n]" name the works of a list by their place. */
import { bibliographyLines } from '../../citation/bibliographyHtml'
import { textOfHtml } from '../../citation/citationText'
import { escapeMarkdown } from '../../core/text/escapeMarkdown'
import { renderMarkdown } from '../../core/text/renderMarkdown'
import { sanitizeHtml } from '../../core/text/sanitizeHtml'
import type { Entry } from '../../entries/entry'
import { readCitations, writeCitations } from '../citations/citations'
import { withColumnWidths } from './columnWidths'
import { JOINER } from './joiner'

/** What the store of citation styles offers for this. */
interface Citing {
  citationEngine: { generateInTextCitations(clusters: Entry[][]): Promise<string[]> } | null
  generateBibliography(entries: Entry[], options?: { title?: string }): Promise<string>
}

const BIBLIOGRAPHY_TITLE = '参考文献'

/** The text with its citations written out, and the works in the order in which they are cited. */
async function citeWorks(
  markdown: string,
  entries: Entry[],
  { citationEngine }: Citing,
  /** Changes the HTML of a citation before it stands in the text. */
  change: (citation: string) => string,
): Promise<{ text: string; cited: Entry[] }> {
  if (!citationEngine) throw new Error('引文引擎未初始化')
  const read = readCitations(markdown, 'answer', (place) => entries[place - 1])
  const marks = read.pieces.filter((piece) => typeof piece !== 'string')
  const citations = await citationEngine.generateInTextCitations(
    marks.map((mark) => [...new Set(mark.map(({ source }) => source))]),
  )
  const text = writeCitations(read, (_mark, behind) => {
    const next = /^[([:]?/.exec(behind)![0]
    const written = inMarkdown(change(citations.shift()!) + next)
    return written.slice(0, -next.length || undefined)
  })
  return { text, cited: read.sources }
}

/** As it will look in a Word or PDF file. */
export async function renderCitedText(
  markdown: string,
  entries: Entry[],
  citing: Citing,
): Promise<string> {
  const { text, cited } = await citeWorks(
    markdown,
    entries,
    citing,
    (citation) => `${JOINER}<span class="export-cite">${citation}</span>`,
  )
  const bibliography = cited.length
    ? await citing.generateBibliography(cited, { title: BIBLIOGRAPHY_TITLE })
    : ''
  return withColumnWidths(renderMarkdown(text)) + sanitizeHtml(bibliography)
}

/** As a Markdown file, which also lists the works that are not cited. */
export async function writeCitedMarkdown(
  markdown: string,
  entries: Entry[],
  citing: Citing,
): Promise<string> {
  const { text, cited } = await citeWorks(markdown, entries, citing, withIndicesAlone)
  if (!entries.length) return `${text}\n`
  // In the order of the text, whose numbers would else be wrong.
  const listed = [...new Set([...cited, ...entries])]
  const lines = bibliographyLines(await citing.generateBibliography(listed))
    .map(withIndicesAlone)
    .map(inMarkdown)
  return [text.trimEnd(), `## ${BIBLIOGRAPHY_TITLE}`, ...lines, ''].join('\n\n')
}

/** A Markdown file is also read as it is: only tags without which "10³" would be "103" stay. */
const withIndicesAlone = (html: string): string => html.replace(/<(?!\/?su[bp]>)[^>]+>/g, '')

/** Inline HTML, which Markdown may hold, with its text escaped. */
const inMarkdown = (html: string): string =>
  html
    .split(/(<[^>]+>)/)
    .map((part) => (part.startsWith('<') ? part : escapeMarkdown(textOfHtml(part))))
    .join('')
