import { afterAll, beforeAll, expect, it } from 'vitest'
import { startTestServices } from '../testServices'

let services: Awaited<ReturnType<typeof startTestServices>>

beforeAll(async () => {
  services = await startTestServices()
})
afterAll(() => services.close())

async function send(hash_id: string, ids: unknown[], token?: string) {
  const annotations = ids.map((id) => ({ content: { id, type: 'highlight' } }))
  const body = { hash_id, annotations }
  return (await services.request('ai', 'POST', '/annotation/batch', body, token)).json()
}

it('keeps an annotation once, however often it is sent', async () => {
  const first = await send('a', ['x', 5])
  const [x, five] = first.data.ids
  expect((await send('a', [5, 'y', 'x'])).data.ids).toEqual([five, expect.any(Number), x])
  const elsewhere = [await send('b', ['x']), await send('a', ['x'], services.addStranger())]
  for (const { data } of elsewhere) expect([x, five]).not.toContain(data.ids[0])
  expect(await send('', ['x'])).toMatchObject({ code: 400 })
})
