import { afterAll, beforeAll, expect, it } from 'vitest'
import { startTestServices } from '../testServices'

let services: Awaited<ReturnType<typeof startTestServices>>

beforeAll(async () => {
  services = await startTestServices()
})
afterAll(() => services.close())

const post = async (path: string, body: object, token?: string) =>
  (await services.request('ai', 'POST', path, body, token)).json()

it('polishes the sentences that can be worded better, and says why', async () => {
  const content = '因为样本很少，所以 p<0.05 没有意义。结论可靠。We looked at a lot of cells.'
  const { data } = await post('/writer/polish_v2', { content })
  const items = JSON.parse(data.content.replace(/^```json|```$/g, ''))
  const changed = (from: string, to: string) =>
    `<del>${from}</del><span style="color:red">${to}</span>`
  expect(items).toEqual([
    {
      no: 1,
      original: '因为样本很少，所以 p<0.05 没有意义。',
      polished: `${changed('因为', '由于')}样本${changed('很少', '极少')}，${changed('所以', '因此')} p&lt;0.05 没有意义。`,
      explanation: expect.stringMatching(/“因为”改为“由于”.*本地示例服务/),
    },
    expect.objectContaining({
      no: 3,
      polished: `We ${changed('looked at', 'examined')} ${changed('a lot of', 'many')} cells.`,
    }),
  ])
})

it('goes on with a paragraph in its language, each time otherwise, and names the work', async () => {
  const { document_id } = await post('/api/documents/create', { title: '' })
  const path = `/api/documents/${document_id}/paragraphs/1/ai-continue`
  const texts = ['钙钛矿太阳能电池的稳定性仍是难题。', 'Perovskite solar cells are not stable yet']
  const [chinese, again, english] = [
    await post(path, { before_content: texts[0] }),
    await post(path, { before_content: texts[0] }),
    await post(path, { before_content: texts[1] }),
  ]
  expect(chinese.content).toMatch(/^已有研究表明，.+。$/)
  expect(chinese.cited_entry).toMatchObject({
    id: 0,
    title: expect.stringMatching(/钙钛矿|太阳能/),
  })
  expect(again.content).not.toBe(chinese.content)
  expect(english.content).toMatch(/^, and earlier work reports that .+\.$/)
  expect(
    await post(path, { before_content: texts[0] }, await services.addStranger()),
  ).toMatchObject({
    code: 404,
  })
})
