import { afterAll, beforeAll, expect, it } from 'vitest'
import { startTestServices } from './testServices'

let services: Awaited<ReturnType<typeof startTestServices>>

beforeAll(async () => {
  services = await startTestServices()
})
afterAll(() => services.close())

async function upload(type: string) {
  const body = new FormData()
  body.append('file', new Blob(['picture'], { type }), '图.png')
  return (await services.request('ai', 'POST', '/api/images/upload', body)).json()
}

it('gives a picture back to its owner, also where only the address can carry the token', async () => {
  const { data } = await upload('image/png')
  const address = `${services.hosts.ai}/api/images/${data.filename}`
  const answer = await fetch(`${address}?token=${await services.signIn()}`)
  expect([answer.headers.get('Content-Type'), await answer.text()]).toEqual([
    'image/png',
    'picture',
  ])
  expect((await fetch(address)).status).toBe(401)
  expect((await fetch(`${address}?token=${await services.addStranger()}`)).status).toBe(404)
})

it.each(['image/svg+xml', 'text/html'])('takes no %s, which could carry scripts', async (type) => {
  expect(await upload(type)).toMatchObject({ code: 1101 })
})
