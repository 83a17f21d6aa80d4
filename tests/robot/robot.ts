import type { Locator, Page } from 'playwright-core'
import type { DocumentRecord, ParagraphRecord } from '../../render/documents/documentRequests'
import type { Entry } from '../../render/entries/entry'
import type { Settings } from '../../base/settings'
import { diceFrom } from '../dice'
import { askService } from '../storedDocument'
import { textOf, titleOf, waitUntilSafe } from './hands'
import { drawTogether, isSameText, shownText, storedText } from './readText'
import { writeOn, writeWords, type Writer } from './writingSteps'
import { WrittenText } from './writtenText'

/** Where the robot writes: a browser, or the program's window. */
export interface Stage {
  readonly page: Page
  readonly settings: Settings
  readonly services: { stop(): Promise<void>; start(): Promise<void> }
  /** The user leaves a page only when it says that nothing would be lost. */
  readonly isCareful?: boolean
  signIn(): Promise<void>
  /** The user closes the page at once, whatever is owed, and opens it again. */
  reopen(): Promise<Page>
}

/** The documents' titles. */
export const TITLE = 'Written'
export const OTHER_TITLE = 'Another'

/** How many times slower the page is. */
const SLOWNESS = 4
/** Milliseconds until the service must have everything, while the machine is busy. */
const PATIENCE = 30_000
const WORKS = 60
const REPORTED_STEPS = 15

/** A user who writes without a pause, and knows at any time what the document must hold. */
export class Robot implements Writer {
  readonly written = new WrittenText()
  readonly dice
  readonly works: Entry[] = []
  title = TITLE
  isDisturbed = false
  /** What it has done, for the report. */
  readonly log: string[] = []
  private textBefore = ''
  private wordCount = 0
  private documentId = 0

  constructor(
    readonly stage: Stage,
    readonly seed: number,
  ) {
    this.dice = diceFrom(seed)
  }

  get page(): Page {
    return this.stage.page
  }

  /** A pronounceable number. Its capital tells it from shorter words that were joined. */
  newWord = (): string => {
    let word = ''
    for (let rest = ++this.wordCount; rest; rest = Math.floor(rest / 70)) {
      word = 'bdfgklmnprstvz'[Math.floor((rest % 70) / 5)] + 'aeiou'[rest % 5] + word
    }
    return word[0].toUpperCase() + word.slice(1)
  }

  /** Makes a document to write in, another one, and works to cite. */
  async begin(): Promise<void> {
    for (const title of [OTHER_TITLE, TITLE]) {
      const { document_id } = await askService<DocumentRecord>(
        this.stage,
        '/api/documents/create',
        { title, description: '', status: 'draft' },
      )
      this.documentId = document_id
    }
    const entries = Array.from({ length: WORKS }, (_, index) => ({ title: `Study ${100 + index}` }))
    const { data } = await askService<{ data: { entries: Entry[] } }>(
      this.stage,
      '/entry/v1/create',
      { entries },
    )
    this.works.push(...data.entries)
    await this.page.reload()
    await this.page.getByRole('button', { name: '我的文档', exact: true }).click()
    await this.opened()
  }

  /** The user closes the page at once, whatever is owed, and opens it again. */
  async reopen(meanwhile = async () => {}): Promise<void> {
    if (this.stage.isCareful && !this.page.isClosed()) await waitUntilSafe(this.page)
    await this.stage.reopen()
    await meanwhile()
    await this.opened()
  }

  /** The document is there, as soon as the page can have it. */
  private async opened(): Promise<void> {
    const text = textOf(this.page)
    const again = this.page.getByRole('button', { name: /^(重试|重新加载)$/ })
    await text.or(again).first().waitFor()
    const deadline = Date.now() + PATIENCE
    while (!(await text.isVisible())) {
      await again
        .last()
        .click({ timeout: 500 })
        .catch(() => {})
      if (Date.now() > deadline) throw new Error('The document does not open again')
    }
    await this.openWritten()
    this.written.reopen()
    await this.slowDown()
    await this.checkScreen()
  }

  /** The page opens the document that was saved last. */
  async openWritten(): Promise<void> {
    const title = titleOf(this.page)
    if ((await title.innerText()).startsWith(TITLE)) return
    await (await this.listDocuments()).getByText(TITLE).click()
    await title.getByText(TITLE).waitFor()
  }

  async listDocuments(): Promise<Locator> {
    await this.page.getByRole('button', { name: '我的文档', exact: true }).click()
    return this.page.getByRole('list', { name: '文档' })
  }

  private async slowDown(): Promise<void> {
    const input = await this.page.context().newCDPSession(this.page)
    await input.send('Emulation.setCPUThrottlingRate', { rate: SLOWNESS })
  }

  async write(steps: number): Promise<void> {
    for (let step = 0; step < steps; step++) {
      // The user has looked into another window.
      if (!this.dice(6)) await this.page.evaluate(() => window.dispatchEvent(new Event('focus')))
      const place = this.log.length
      this.textBefore = this.written.text
      this.log[place] = await writeOn(this, (name) => (this.log[place] = name))
    }
  }

  async writeWords(): Promise<void> {
    this.log.push(await writeWords(this))
  }

  /** What stands on the screen, once all is there that was written elsewhere. */
  async waitForScreen(): Promise<void> {
    const deadline = Date.now() + PATIENCE
    while (!isSameText(await shownText(this.page), this.written.text)) {
      if (Date.now() > deadline) await this.checkScreen()
      await this.page.waitForTimeout(100)
    }
  }

  /** What stands on the screen now. */
  async checkScreen(): Promise<void> {
    const shown = await shownText(this.page)
    if (!isSameText(shown, this.written.text)) this.fail('on the screen', shown)
  }

  /** What the service holds, as soon as everything is saved. */
  private async checkService(): Promise<void> {
    const deadline = Date.now() + PATIENCE
    for (;;) {
      const { title, paragraphs } = await askService<
        DocumentRecord & { paragraphs: ParagraphRecord[] }
      >(this.stage, `/api/documents/${this.documentId}`)
      const stored = storedText(paragraphs)
      if (isSameText(stored, this.written.text) && title === this.title) return
      if (Date.now() > deadline) this.fail(`on the service, under "${title}",`, stored)
      await this.page.waitForTimeout(100)
    }
  }

  /** Every word, once and in its place. */
  async check(): Promise<void> {
    await this.checkScreen()
    await this.checkService()
    await this.checkScreen()
  }

  private fail(place: string, found: string): never {
    const expectedLines = drawTogether(this.written.text).split('\n')
    const foundLines = drawTogether(found).split('\n')
    let same = 0
    while (same < expectedLines.length && expectedLines[same] === foundLines[same]) same++
    while (expectedLines.length > same && expectedLines.at(-1) === foundLines.at(-1)) {
      expectedLines.pop()
      foundLines.pop()
    }
    const show = (lines: string[]) =>
      lines.slice(same).map((line, index) => `  ${same + index + 1}: ${line}`)
    throw new Error(
      [
        `Dice ${this.seed}, step ${this.log.length}: other words ${place} than were written.`,
        'The last steps:',
        ...this.log.slice(-REPORTED_STEPS).map((line) => `  ${line}`),
        `Before the last one: ${JSON.stringify(this.textBefore)}`,
        'Expected, without the paragraphs that are right:',
        ...show(expectedLines),
        'Found:',
        ...show(foundLines),
      ].join('\n'),
    )
  }
}
