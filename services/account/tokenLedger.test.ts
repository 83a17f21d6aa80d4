import { afterAll, beforeAll, expect, it } from 'vitest'
import { readEvents, startTestServices } from '../testServices'

let services: Awaited<ReturnType<typeof startTestServices>>
beforeAll(async () => {
  services = await startTestServices()
})
afterAll(() => services.close())

const get = async (path: string) => (await services.request('ai', 'GET', path)).json()
const remaining = async () => (await get('/user/info')).user.account.remaining as number

it('lists what an answer says that it has cost, and takes it from the balance', async () => {
  const before = await remaining()
  const question = { query: '你好', source_repo: 2, source_types: [] }
  const answer = await services.request('ai', 'POST', '/brainstorm/chat/qa', question)
  const events = await readEvents<{ data: { token_usage?: { totalTokens: number } } }>(answer)
  const { totalTokens } = events.at(-1)!.data.token_usage!
  const { data } = await get('/user/records/expense?app_id=kelvora&limit=1')
  expect(data.items).toMatchObject([
    { api_name: '/brainstorm/chat/qa', actual_amount: totalTokens },
  ])
  expect(await remaining()).toBe(before - totalTokens)

  const chosen = { content: '所以深度学习用于影像诊断。', type: 0 }
  await (await services.request('ai', 'POST', '/writer/paraphrase_stream', chosen)).text()
  expect(await remaining()).toBeLessThan(before - totalTokens)
})
