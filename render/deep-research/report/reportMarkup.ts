import { writeCitations } from '../../answers/citations/citations'
import type { ReportCitations } from './reportCitations'

/** While a report is written its tables are marked like this. Half a table can't be read. */
const PENDING_TABLE = /:::(?:table[^]*?(?::::|$)|t?a?b?l?$)/g

/** The Markdown of a report, in which each mark of citations is an element for `decorateReport`. */
export const reportMarkdown = ({ text, byDocument }: ReportCitations): string =>
  writeCitations(text, (mark) => {
    const cited = byDocument(mark.map(({ source }) => source))
    const links = cited.map(({ number, evidenceIds }) => `${number}:${evidenceIds}`)
    return `<span data-cited="${links.join(' ')}"></span>`
  }).replace(PENDING_TABLE, '\n\n<p class="pending-table">（对照表整理中…）</p>\n\n')

/** Begins a line that names the sources of a table; the word may be emphasised. */
const SOURCES = /<p>(?=(?:<\w+>)*来源：)/g

const MARK = /<span data-cited="([\d:, ]+)"><\/span>/g

/** Gives each cited document a button, and the lines that name a table's sources their look. */
export const decorateReport = (html: string): string =>
  html
    .replace(MARK, (_mark, links: string) => {
      const buttons = links.split(' ').map((link) => {
        const [number, ids] = link.split(':')
        const count = ids.split(',').length
        const title = excerptsHint(count, '此处', '查看原文摘录与出处')
        return `<button type="button" class="evidence-link" data-evidence="${ids}" title="${title}" aria-label="引用 ${number}">${number}</button>`
      })
      return `<sup class="citation-mark">[${buttons.join(',')}]</sup>`
    })
    .replace(SOURCES, '<p class="table-source">')

export const excerptsHint = (count: number, supported: string, hintForOne: string): string =>
  count > 1 ? `这篇文献有 ${count} 段摘录支撑${supported}，点开可逐段查看` : hintForOne

/** The evidence behind a button that `decorateReport` has made. */
export const evidenceOf = ({ dataset }: HTMLElement): number[] =>
  dataset.evidence?.split(',').map(Number) ?? []
