import type { CitationPlace, Engine } from 'citeproc'
import { escapeHtml } from '../core/text/escapeHtml'
import type { Entry } from '../entries/entry'
import { plainTitle } from '../entries/EntryTitle'
import { addEnglishLayout, followChineseUsage } from './chineseUsage'
import { convertEntryToCSL, type CslItem } from './cslItem'
import { loadLocales } from './locales'

/**
 * Writes citations of library entries in one style. In numeric styles the numbers follow the order in
 * which entries are cited since the last `resetCitationState`.
 */
export class CitationEngine {
  private engine?: Engine
  private styleContent = ''
  private readonly items = new Map<string, CslItem>()
  private citationOrder: CitationPlace[] = []

  /** Takes the whole text of an independent style. Only now the processor itself is loaded. */
  async initialize(styleContent: string): Promise<void> {
    const [{ default: CSL }, locales] = await Promise.all([
      import('citeproc'),
      loadLocales(styleContent),
      // Reading a large style takes a quarter of a second: the page shows the wait first.
      new Promise((resolve) => setTimeout(resolve, 16)),
    ])
    try {
      this.engine = new CSL.Engine(
        {
          retrieveLocale: (tag) => locales.get(tag) ?? false,
          retrieveItem: (id) => {
            const item = this.items.get(id)
            return item && followChineseUsage(item, styleContent)
          },
        },
        addEnglishLayout(styleContent),
      )
      this.styleContent = styleContent
    } catch (error) {
      console.error('引文引擎初始化失败:', error)
      throw new Error('引文引擎初始化失败', { cause: error })
    }
  }

  isInitialized(): boolean {
    return this.engine !== undefined
  }

  /** Takes over the entries' present data, which the next citations show. */
  private addItems(entries: Entry[]): void {
    let hasChanged = false
    for (const entry of entries) {
      const item = convertEntryToCSL(entry)
      const known = this.items.get(item.id)
      hasChanged ||= known !== undefined && JSON.stringify(known) !== JSON.stringify(item)
      this.items.set(item.id, item)
    }
    // The processor reads an item once and keeps it, until it is no longer in use.
    if (hasChanged) this.resetCitationState()
  }

  /** Begins a new sequence of citations. */
  resetCitationState(): void {
    this.citationOrder = []
    this.engine?.updateItems([])
  }

  /** One citation in the text, of one entry or of several together, as inline HTML. */
  generateInTextCitation(entries: Entry[]): string {
    const engine = this.readyEngine()
    this.addItems(entries)
    const citationID = generateCitationID()
    const noteIndex = this.citationOrder.length + 1
    try {
      // The processor registers the cited items itself. Doing it here as well would make it forget
      // the earlier ones and format all of them again at every citation.
      const [, changed] = engine.processCitationCluster(
        {
          citationID,
          citationItems: entries.map(({ id }) => ({ id: id.toString() })),
          properties: { noteIndex },
        },
        this.citationOrder,
        [],
      )
      this.citationOrder.push([citationID, noteIndex])
      return inlineHtml(changed.find(([, , id]) => id === citationID)?.[1] ?? '', entries)
    } catch (error) {
      console.error('引文生成失败:', error)
      return failedCitation(entries)
    }
  }

  /**
   * Begins a new sequence and writes all its citations. What a later one changes in an earlier one is in
   * the answer: "2020a" beside "2020b", and in styles that sort their list the numbers of the list.
   */
  generateInTextCitations(clusters: Entry[][]): string[] {
    const engine = this.readyEngine()
    this.addItems(clusters.flat())
    this.citationOrder = []
    const citations = clusters.map((entries, index) => ({
      citationID: generateCitationID(),
      citationItems: entries.map(({ id }) => ({ id: id.toString() })),
      properties: { noteIndex: index + 1 },
    }))
    try {
      return engine
        .rebuildProcessorState(citations)
        .map(([, , html], index) => inlineHtml(html, clusters[index]))
    } catch (error) {
      console.error('引文生成失败:', error)
      return clusters.map(failedCitation)
    }
  }

  /** The reference list of the entries as HTML, with a heading when it has a title. */
  generateBibliography(entries: Entry[], { title = '' } = {}): string {
    const engine = this.readyEngine()
    this.addItems(entries)
    try {
      engine.updateItems(entries.map(({ id }) => id.toString()))
      const bibliography = engine.makeBibliography()
      if (!bibliography) return ''
      const heading = title && `<h2>${title}</h2>\n`
      const [{ hangingindent }, lines] = bibliography
      const list = lines.join('\n')
      return heading + (hangingindent ? `<div class="csl-hanging">${list}</div>` : list)
    } catch (error) {
      console.error('参考文献生成失败:', error)
      return '<div>参考文献生成失败</div>'
    }
  }

  /** How the style draws neighbouring citations together, such as "citation-number". */
  getCollapseType(): string | undefined {
    return /\scollapse="([^"]+)"/.exec(this.styleContent)?.[1]
  }

  supportsCollapse(): boolean {
    return this.getCollapseType() !== undefined
  }

  dispose(): void {
    this.engine = undefined
    this.styleContent = ''
    this.items.clear()
    this.citationOrder = []
  }

  private readyEngine(): Engine {
    if (!this.engine) throw new Error('引文引擎未初始化')
    return this.engine
  }
}

const titlesOf = (entries: Entry[]) => escapeHtml(entries.map(plainTitle).join(', '))

const failedCitation = (entries: Entry[]) => `[引文生成失败: ${titlesOf(entries)}]`

function inlineHtml(answer: string, entries: Entry[]): string {
  // Some styles have no words for a work without authors and date.
  const isBlank = !/[\p{L}\p{N}]/u.test(cleanCitationHTML(answer))
  if (isBlank || answer.includes('CSL STYLE ERROR')) return `(${titlesOf(entries) || '无标题'})`
  // Some raise the number, and then the whole citation as well.
  return answer.trim().replace(/^<sup>(<sup>[^<]*<\/sup>)<\/sup>$/, '$1')
}

const generateCitationID = () => Math.random().toString(36).slice(2, 12).toUpperCase()

const NAMED_CHARACTERS: [reference: string, character: string][] = [
  ['&nbsp;', ' '],
  ['&amp;', '&'],
  ['&lt;', '<'],
  ['&gt;', '>'],
  ['&quot;', '"'],
]

/** The plain text of what the processor answers. */
export const cleanCitationHTML = (html: string): string => textOfHtml(html).trim()

/** The same for a part of it, whose blanks count. The processor writes most special characters as numbers. */
export function textOfHtml(html: string): string {
  const text = html.replace(/<\/?[a-z][^>]*>/gi, '')
  return NAMED_CHARACTERS.reduce((clean, pair) => clean.replaceAll(...pair), text).replace(
    /&#(\d+);/g,
    (_reference, code) => String.fromCodePoint(Number(code)),
  )
}
