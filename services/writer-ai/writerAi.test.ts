import { afterAll, beforeAll, expect, it } from 'vitest'
import { startTestServices } from '../testServices'

let services: Awaited<ReturnType<typeof startTestServices>>

beforeAll(async () => {
  services = await startTestServices()
})
afterAll(() => services.close())

const ORIGINAL =
  '此外，图神经网络显著提高了预测精度。训练数据来自三个城市，覆盖五年的交通流量记录。模型很好。结果表明，误差低于已有方法。'

/** The streamed text with the id of its conversation. */
async function ask(path: string, body: object, token?: string) {
  const answer = await services.request('ai', 'POST', path, body, token)
  const lines = (await answer.text()).trim().split('\n')
  const pieces = lines.map((line) => JSON.parse(line) as { value?: string; msg?: string })
  return {
    id: answer.headers.get('id'),
    text: pieces.map(({ value }) => value).join(''),
    refusal: pieces[0].msg,
  }
}
const chat = (content: string, id?: string | null, token?: string) =>
  ask('/tarnic/v1/chat_stream', { content, id }, token)

it('gives each tone words of its own', async () => {
  const texts = await Promise.all(
    [0, 1, 2, 3, 4].map((type) =>
      ask('/writer/paraphrase_stream', { type, content: ORIGINAL }).then(({ text }) => text),
    ),
  )
  expect(new Set([ORIGINAL, ...texts]).size).toBe(6)
  expect(texts[3]).toMatch(/另外，图神经网络明显提高.*说明，误差/)
})

it('goes on about the subject, as far as it was asked', async () => {
  const go = (length: number) =>
    ask('/writer/continuation_stream', { content: '它有待检验。', topic: '古籍修复', length })
  const [short, long] = [await go(20), await go(200)]
  expect(short.text).toContain('古籍修复')
  expect(long.text.length).toBeGreaterThan(short.text.length)
})

it('shortens, expands and translates what a prompt holds, then its own answer', async () => {
  const short = await chat(
    `Act as a text abbreviator. Condense the content:'{${ORIGINAL}}'. Please`,
  )
  expect(short.text.length).toBeLessThan(ORIGINAL.length)
  expect(ORIGINAL.replaceAll(/。/g, '。|').split('|')).toEqual(
    expect.arrayContaining(short.text.match(/.+?。/g)!),
  )
  const long = await chat('再详细一些', short.id)
  expect(long.id).toBe(short.id)
  expect(long.text).toContain(short.text.match(/.+?。/)![0])
  const stranger = await chat('再详细一些', short.id, await services.addStranger())
  expect([stranger.id === short.id, stranger.text]).toEqual([
    false,
    expect.stringContaining('没有语言模型'),
  ])

  const translation = (language: string, text = '图神经网络') =>
    chat(`Accurately translate the following content into {${language}} while:'{${text}}'. Please`)
  expect((await translation('British English')).text).toMatch(/^Graph neural networks?/)
  expect((await translation('Japanese')).refusal).toContain('译文')
})

it('suggests titles and the chapters of a paper', async () => {
  const outline = async (request: string) => {
    const content = `你现在是一个计算机专业的硕士,\n选题方向是:图神经网络,写了一份${request}`
    const answer = await services.request('ai', 'POST', '/tarnic/v1/chat', { content })
    return JSON.parse(((await answer.json()) as { data: { content: string } }).data.content)
  }
  const titles = (await outline('研究综述\n按照这个JSON列表格式。请使用中文。')) as string[]
  expect(new Set(titles.filter((title) => title.includes('图神经网络'))).size).toBe(5)
  expect(await outline('标题为:图的故事的研究综述, 请使用英文,列出论文提纲.')).toContainEqual({
    sub_title: 'Debates on Graph Neural Networks',
    sub_content: expect.any(String),
  })
})
