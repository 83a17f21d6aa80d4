import type { Page } from 'playwright-core'
import { afterEach, expect, it } from 'vitest'
import { openInBrowser, stopPrograms } from './harness/program'
import { storedToken } from './serviceAccount'

afterEach(stopPrograms)

const QUESTION = '低钠替代盐对高血压患者脑卒中风险的影响'

const send = async (page: Page, field: string, button: string) => {
  await page.getByRole('textbox', { name: field }).fill(QUESTION)
  await page.getByRole('button', { name: button }).click()
}

it.each([
  {
    what: 'session of a brainstorm',
    start: '#/brain-storm/search',
    ask: (page: Page) => send(page, '问题', '发送'),
    comeBack: (page: Page) => page.goBack(),
    request: /brainstorm\/session\/create/,
    host: 'ai' as const,
    list: '/brainstorm/session/list?page=1&page_size=9&brainstorm_type=1',
    made: (page: Page) => page.getByRole('button', { name: '复制纯文本' }),
  },
  {
    what: 'review',
    start: '#/automatic-literature-review/search',
    ask: (page: Page) => send(page, '综述主题', '发送'),
    comeBack: (page: Page) => page.goBack(),
    request: /report\/generate/,
    host: 'ai' as const,
    list: '/report/sessions?page=1&page_size=9',
    made: (page: Page) => page.getByText('以上报告由AI生成'),
  },
  {
    what: 'research',
    start: '#/deep-research',
    ask: (page: Page) => send(page, '研究问题', '开始研究'),
    comeBack: (page: Page) => page.getByRole('button', { name: '深度研究' }).click(),
    request: /\/jobs$/,
    host: 'deepResearch' as const,
    list: '/jobs',
    made: (page: Page) => page.getByRole('button', { name: '确认计划，开始研究' }),
  },
])('makes one $what for who leaves while the service takes its time', async (thing) => {
  const { page, settings } = await openInBrowser({ isSignedIn: true })
  const count = async () => {
    const headers = { AUT: (await storedToken(page))! }
    const answer = await fetch(settings.hosts[thing.host] + thing.list, { headers })
    const { data } = (await answer.json()) as { data: object[] | Record<string, object[]> }
    return (Array.isArray(data) ? data : (data.sessions ?? data.items)).length
  }
  let answer = () => {}
  let isAnswered: Promise<void>
  await page.route(thing.request, async (route) => {
    if (route.request().method() !== 'POST') return route.continue()
    const response = await route.fetch()
    await isAnswered
    // A page that was loaded anew hears nothing of it.
    await route.fulfill({ response }).catch(() => {})
  })
  /** The service hears of it at once, and its answer is long on its way. */
  const begin = async (made: number) => {
    isAnswered = new Promise((resolve) => (answer = resolve))
    await page.evaluate((start) => void (location.hash = start), thing.start)
    await thing.ask(page)
    await expect.poll(count, { timeout: 10_000 }).toBe(made)
  }

  await begin(1)
  await page.getByRole('button', { name: '我的文献' }).click()
  await page.getByRole('heading', { name: '我的文献' }).waitFor()
  await thing.comeBack(page)
  await page.getByRole('heading', { name: '我的文献' }).waitFor({ state: 'detached' })
  answer()
  await thing.made(page).waitFor()
  expect(await count()).toBe(1)

  await begin(2)
  await page.reload()
  await thing.made(page).waitFor()
  expect(await count()).toBe(2)
})
