import type { Page } from 'playwright-core'
import { afterEach, expect, it } from 'vitest'
import { openInBrowser, stopPrograms, waitFor } from './harness/program'
import { askService, storedDocument } from './storedDocument'

afterEach(stopPrograms)

const works = [
  { title: 'Zebra study', last_name: 'Zhou', year: '2020' },
  { title: 'Apple study', last_name: 'Adams', year: '2021' },
  { title: 'Mango study', last_name: 'Miller', year: '2022' },
].map(({ title, last_name, year }) => ({
  title,
  type: 'Journal Article',
  source: 'Journal of Studies',
  date_published: year,
  author: [{ first_name: 'A', last_name }],
}))

async function openWriter() {
  const opened = await openInBrowser()
  const { page } = opened
  await opened.signIn()
  await askService(opened, '/entry/v1/create', { entries: works })
  await page.reload()
  const text = page.getByRole('textbox', { name: '正文' })
  await text.click()
  return { ...opened, text }
}

async function cite(page: Page, title: string) {
  const row = page.getByRole('complementary').getByRole('listitem').filter({ hasText: title })
  await row.hover()
  await row.getByRole('button', { name: '引用' }).click()
}

/** The text and its list of references, once they read like this. */
const reads = (page: Page, text: string, references: string[]) =>
  waitFor(`${text} with ${references}`, async () => {
    const written = await page.getByRole('textbox', { name: '正文' }).innerText()
    const listed = await page.locator('.bibliography .csl-entry').allInnerTexts()
    return (
      written.trim() === text &&
      listed.length === references.length &&
      listed.every((entry, index) => entry.includes(references[index]))
    )
  })

it('numbers follow citing, typing over, undo and deleting, and are there again', async () => {
  const { page } = await openWriter()
  for (const [letter, title] of [
    ['甲', 'Zebra'],
    ['乙', 'Apple'],
    ['丙', 'Mango'],
  ]) {
    await page.keyboard.type(letter)
    await cite(page, title)
  }
  await reads(page, '甲[1]乙[2]丙[3]', ['Zebra', 'Apple', 'Mango'])

  await page.keyboard.press('Home')
  // On its way the caret rests on the citation itself.
  for (const key of Array(4).fill('ArrowRight')) await page.keyboard.press(key)
  await page.keyboard.press('Shift+ArrowRight')
  await page.keyboard.type('…')
  await reads(page, '甲[1]乙…丙[2]', ['Zebra', 'Mango'])
  await page.keyboard.press('Control+Z')
  await reads(page, '甲[1]乙[2]丙[3]', ['Zebra', 'Apple', 'Mango'])

  await page.keyboard.press('End')
  await page.keyboard.press('Backspace')
  await reads(page, '甲[1]乙[2]丙', ['Zebra', 'Apple'])
  await page.keyboard.press('Control+Z')
  await reads(page, '甲[1]乙[2]丙[3]', ['Zebra', 'Apple', 'Mango'])
  await page.keyboard.press('Control+S')
  await page.getByText('已保存').waitFor()
  await page.reload()
  await reads(page, '甲[1]乙[2]丙[3]', ['Zebra', 'Apple', 'Mango'])
})

it('draws neighbours together, and takes one work out of them', async () => {
  const opened = await openWriter()
  const { page } = opened
  for (const title of ['Zebra', 'Apple', 'Mango']) await cite(page, title)
  await reads(page, '[1–3]', ['Zebra', 'Apple', 'Mango'])

  await page.locator('.citation-node').hover()
  const popover = page.getByRole('dialog', { name: '引用的文献' })
  await popover.getByText('共 3 条文献').waitFor()
  const apple = popover.getByRole('article').filter({ hasText: 'Apple' })
  await apple.getByRole('button', { name: '删除' }).click()
  await reads(page, '[1,2]', ['Zebra', 'Mango'])
  await page.getByRole('textbox', { name: '正文' }).press('Control+Z')
  await reads(page, '[1–3]', ['Zebra', 'Apple', 'Mango'])
  await page.keyboard.press('Control+S')
  await page.getByText('已保存').waitFor()
  const { paragraphs } = await storedDocument(opened)
  expect(paragraphs[0].content).toContain('"citationText":"[1–3]"')
})
