import { afterAll, beforeAll, expect, it } from 'vitest'
import { startTestServices } from '../testServices'

const PATH = '/pdf-translate-next/api/v1/glossary'
let services: Awaited<ReturnType<typeof startTestServices>>
beforeAll(async () => void (services = await startTestServices()))
afterAll(() => services.close())

interface Answer {
  code: number
  msg?: string
  message?: string
  data: { id: string; source?: string; target?: string; term_count?: number }
}

async function post(path: string, body: unknown = {}, token?: string): Promise<Answer> {
  const answer = await services.request('service', 'POST', PATH + path, body, token)
  return (await answer.json()) as Answer
}

async function list(path = '?status=1'): Promise<Answer['data'][]> {
  const answer = await services.request('service', 'GET', PATH + path)
  return ((await answer.json()) as { data: Answer['data'][] }).data
}

const targets = async (id: string) => (await list(`/${id}/terms`)).map(({ target }) => target)

it('keeps one term for a text and a language', async () => {
  const { id } = (await post('', { name: '土壤' })).data
  const term = (source: string, target: string, more = {}) => ({
    source,
    target,
    tgt_lng: 'zh',
    ...more,
  })
  await post(`/${id}/terms`, term('soil', '土'))
  const other = await post(`/${id}/terms`, term('plough', '犁'))

  for (const path of [`/${id}/terms`, `/terms/${other.data.id}`]) {
    const clash = await post(path, term('Soil', '土壤'))
    expect([clash.code, clash.message]).toEqual([409001, expect.stringContaining('soil')])
  }
  expect(await targets(id)).toEqual(['土', '犁'])
  await post(`/terms/${other.data.id}`, term('Soil', '土壤', { overwrite: true }))
  expect(await targets(id)).toEqual(['土壤'])
  await post(`/${id}/terms`, term('soil', '泥', { overwrite: true }))
  expect(await targets(id)).toEqual(['泥'])

  const stranger = await services.addStranger()
  expect((await post(`/terms/${other.data.id}/delete`, {}, stranger)).code).toBe(1603)
  expect((await post(`/${id}/terms`, term('a', 'b'), stranger)).code).toBe(1602)
})

it('imports its own template, and nothing of a file with a fault', async () => {
  const { id } = (await post('', { name: '导入' })).data
  const template = await services.request('service', 'GET', `${PATH}/template/import`)
  expect(decodeURI(template.headers.get('Content-Disposition')!)).toContain('术语库导入模板.xlsx')
  const send = (file: Blob) => {
    const form = new FormData()
    form.append('file', file, 'a.xlsx')
    return post(`/${id}/terms/import`, form)
  }
  const file = await template.blob()
  expect([(await send(file)).code, (await send(file)).code]).toEqual([0, 0])
  expect(await targets(id)).toEqual(['土壤碳'])
  expect((await send(new Blob(['a,b']))).msg).toContain('.xlsx')
})

it('allows ten glossaries', async () => {
  while ((await list()).length < 10) await post('', { name: '更多' })
  expect((await post('', { name: '第十一个' })).msg).toBe('每个用户最多创建 10 个术语库')
  const [{ id }] = await list()
  expect((await post(`/${id}/delete`)).code).toBe(0)
  expect(await list()).toHaveLength(9)
})
