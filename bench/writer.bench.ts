import { join } from 'node:path'
import type { Editor } from '@tiptap/core'
import { build } from 'esbuild'
import type { Page } from 'playwright-core'
import { createEmptyEntry, type Entry } from '../render/entries/entry'
import { openInBrowser, stopPrograms } from '../tests/harness/program'
import { askService } from '../tests/storedDocument'
import { median, type Measure } from './measure'

const paragraphs = 2000
const citations = 500
const rounds = 15

const texts = Array.from({ length: paragraphs }, (_, index) =>
  `第 ${index} 段。墨岚记录下这一段文字，它和真实论文里的段落一样长，也有 English words 夹在中间。`.repeat(
    2,
  ),
)
const toParagraph = (text: string, cited?: object) => ({
  type: 'paragraph',
  content: [{ type: 'text', text }, ...(cited ? [{ type: 'citation', attrs: cited }] : [])],
})

/** A signed-in page with a document of plain paragraphs, or one that cites 500 works. */
async function openDocument(withCitations = false) {
  const opened = await openInBrowser()
  const { page, signIn } = opened
  await signIn()
  const { document_id } = await askService<{ document_id: number }>(
    opened,
    '/api/documents/create',
    { title: '长文', description: '', status: 'draft' },
  )
  const entries = withCitations ? await createEntries(opened) : []
  const { data } = withCitations
    ? await askService<{ data: { citations: { bibliography_id: number }[] } }>(
        opened,
        `/api/documents/${document_id}/citations/add`,
        { citations: entries.map(({ id }) => ({ entry_id: id })) },
      )
    : { data: { citations: [] } }
  const citationOf = (index: number) =>
    entries[index / 4] && {
      citationNodeId: `citation_${index}`,
      bibliographyId: String(data.citations[index / 4].bibliography_id),
      entryId: String(entries[index / 4].id),
      citationText: `[${index / 4 + 1}]`,
    }
  await askService(opened, `/api/documents/${document_id}/paragraphs/create`, {
    paragraphs: texts.map((text, index) => ({
      content: JSON.stringify(toParagraph(text, citationOf(index))),
      paragraph_type: 'body',
      sort_order: index * 1000,
    })),
  })
  await page.reload()
  await page
    .locator('.ProseMirror p')
    .nth(paragraphs - 1)
    .waitFor()
  if (withCitations)
    await page
      .locator('.bibliography p')
      .nth(citations - 1)
      .waitFor()
  await page.waitForTimeout(2000)
  const { outputFiles } = await build({
    entryPoints: [join(import.meta.dirname, 'bareEditor.ts')],
    bundle: true,
    write: false,
  })
  await page.evaluate(outputFiles[0].text)
  return page
}

async function createEntries(opened: Awaited<ReturnType<typeof openInBrowser>>): Promise<Entry[]> {
  const entries = Array.from({ length: citations }, (_, index) => ({
    ...createEmptyEntry(),
    title: `A study of subject ${index}`,
    author: [{ first_name: 'Ada', last_name: `Author${index}` }],
    source: 'Journal of Studies',
    date_published: String(1980 + (index % 45)),
  }))
  const { data } = await askService<{ data: { entries: Entry[] } }>(opened, '/entry/v1/create', {
    entries,
  })
  return data.entries
}

/** Runs in the page: milliseconds from a letter to its picture, in the writer or in a bare editor. */
async function timeLetters({ bareTexts, rounds }: { bareTexts: string[] | null; rounds: number }) {
  type WithEditor = Element & { editor: Editor }
  const writer = (document.querySelector('.ProseMirror') as WithEditor).editor
  const editor = bareTexts ? window.openBareEditor(bareTexts) : writer
  const middle = editor.state.doc.content.size / 2
  editor.commands.setTextSelection(Math.floor(middle))
  const times: number[] = []
  for (let round = 0; round < rounds; round++) {
    await new Promise((resolve) => setTimeout(resolve, 50))
    const startedAt = performance.now()
    editor.view.dispatch(editor.state.tr.insertText('字'))
    await new Promise<void>((resolve) =>
      requestAnimationFrame(() => {
        const { port1, port2 } = new MessageChannel()
        port1.onmessage = () => resolve()
        port2.postMessage(null)
      }),
    )
    times.push(performance.now() - startedAt)
  }
  if (bareTexts) editor.view.dom.parentElement?.remove()
  return times
}

const letters = async (page: Page, bareTexts: string[] | null = null) =>
  median(await page.evaluate(timeLetters, { bareTexts, rounds }))

export default [
  {
    name: 'A letter in a document of 2,000 paragraphs, against a bare editor',
    aim: 1.5,
    unit: 'times',
    async run() {
      const page = await openDocument()
      const [writer, bare] = [await letters(page), await letters(page, texts)]
      await stopPrograms()
      return writer / bare
    },
  },
] satisfies Measure[]
