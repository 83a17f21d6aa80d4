import { afterAll, beforeAll, expect, it } from 'vitest'
import { startTestServices } from '../testServices'

let services: Awaited<ReturnType<typeof startTestServices>>

beforeAll(async () => {
  services = await startTestServices()
})
afterAll(() => services.close())

const documentOf = (title: string, idx: number, ...contents: string[]) => ({
  title,
  status: 'draft',
  idx,
  paragraphs: contents.map((content) => ({ content, paragraph_type: 'body' })),
})

const send = (...documents: unknown[]) =>
  services.request('ai', 'POST', '/api/documents/batch-import-stream', { documents })

async function ask(path: string) {
  return (await services.request('ai', 'GET', path)).json()
}

async function eventsOf(answer: Response) {
  const blocks = (await answer.text()).trim().split('\n\n')
  return blocks.map((block) => {
    const [, event, data] = /^event: (.*)\ndata: (.*)$/.exec(block)!
    return [event, JSON.parse(data)]
  })
}

it('creates whole documents and tells of each, up to one that it cannot take', async () => {
  const events = await eventsOf(
    await send(documentOf('旧', 7, '一', '二'), documentOf('新', 0, '三'), documentOf('空', 1, '')),
  )
  const ids = events.slice(1, 3).map(([, { document_id }]) => document_id)
  expect(events).toEqual([
    ['start', { total: 3 }],
    ['progress', { document_id: ids[0], idx: 7, completed: 1, total: 3, title: '旧' }],
    ['progress', { document_id: ids[1], idx: 0, completed: 2, total: 3, title: '新' }],
    ['error', { message: '段落缺少内容' }],
  ])
  const { paragraphs } = await ask(`/api/documents/${ids[0]}`)
  expect(paragraphs.map(({ content }: { content: string }) => content)).toEqual(['一', '二'])
  expect((await ask('/api/documents/list')).data.total).toBe(2)

  expect((await eventsOf(await send(documentOf('好', 0, '四')))).at(-1)).toEqual([
    'completed',
    { created_document_ids: [expect.any(Number)], total_documents: 1 },
  ])
  expect(await (await send()).json()).toMatchObject({ code: 400, msg: '没有可导入的文档' })
})

it('stops creating when the client leaves', async () => {
  const before = (await ask('/api/documents/list')).data.total
  const many = Array.from({ length: 200 }, (_, idx) => documentOf('多', idx, '文'))
  const reader = (await send(...many)).body!.getReader()
  await reader.read()
  await reader.cancel()
  await new Promise((resolve) => setTimeout(resolve, 100))
  const after = (await ask('/api/documents/list')).data.total
  expect(after).toBeLessThan(before + 100)
  await new Promise((resolve) => setTimeout(resolve, 100))
  expect((await ask('/api/documents/list')).data.total).toBe(after)
})
