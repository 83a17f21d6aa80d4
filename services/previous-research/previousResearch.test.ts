import { afterAll, beforeAll, expect, it } from 'vitest'
import { startTestServices } from '../testServices'

let services: Awaited<ReturnType<typeof startTestServices>>
beforeAll(async () => {
  services = await startTestServices()
})
afterAll(() => services.close())

async function ask<Data>(path: string, token?: string) {
  const answer = await services.request('previousResearch', 'GET', path, undefined, token)
  return (await answer.json()) as { code: number; data: Data }
}

it('keeps the researches of the demo account, page by page, and shows them to nobody else', async () => {
  const listed = await ask<{ cuuid: string }[]>('/search/history?page=2&limit=2')
  expect(listed.data).toHaveLength(1)
  const [{ cuuid }] = listed.data
  expect((await ask(`/deep-research/info?cuuid=${cuuid}`)).data).toMatchObject({ cuuid })

  const stranger = await services.addStranger()
  expect((await ask('/search/history', stranger)).data).toEqual([])
  expect((await ask(`/deep-research/info?cuuid=${cuuid}`, stranger)).code).not.toBe(0)
})
