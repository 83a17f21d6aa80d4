import { afterAll, beforeAll, expect, it } from 'vitest'
import { startTestServices } from '../testServices'

let services: Awaited<ReturnType<typeof startTestServices>>
let stranger: string

beforeAll(async () => {
  services = await startTestServices()
  stranger = await services.addStranger()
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
  const elsewhere = [await send('b', ['x']), await send('a', ['x'], stranger)]
  for (const { data } of elsewhere) expect([x, five]).not.toContain(data.ids[0])
  expect(await send('', ['x'])).toMatchObject({ code: 400 })
})

it('lists, changes and deletes the annotations of one user only', async () => {
  const [id] = (await send('c', ['x'])).data.ids
  const ask = async (method: 'GET' | 'PUT' | 'DELETE', path: string, token?: string) => {
    const content = { id: 'x', comment: '新' }
    const body = method === 'PUT' ? { content } : undefined
    return (await services.request('ai', method, path, body, token)).json()
  }
  const list = async (token?: string) =>
    (await ask('GET', '/annotation/list?hash_id=c&page=0', token)).data.annotations

  expect(await ask('PUT', `/annotation/${id}`, stranger)).toMatchObject({ code: 404 })
  await ask('DELETE', `/annotation/one/${id}`, stranger)
  expect(await ask('PUT', `/annotation/${id}`)).toMatchObject({ code: 0 })
  expect(await list()).toMatchObject([{ id, hash_id: 'c', content: { id: 'x', comment: '新' } }])
  expect(await list(stranger)).toEqual([])
  await ask('DELETE', `/annotation/one/${id}`)
  expect(await list()).toEqual([])
})
