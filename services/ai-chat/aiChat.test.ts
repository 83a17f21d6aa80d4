import { afterAll, beforeAll, expect, it } from 'vitest'
import type { Method } from '../frame/router'
import { readEvents, startTestServices } from '../testServices'
import type { ChatSessions } from './chatSessions'

type Messages = ReturnType<ChatSessions['messages']>['messages']
interface Line {
  type: string
  value: string
}

let services: Awaited<ReturnType<typeof startTestServices>>
let sources: { type: string; ids: number[] }[]
beforeAll(async () => {
  services = await startTestServices({ samplePaper: true })
  const { data } = await request('GET', '/entry/v1/list')
  sources = [{ type: 'doc', ids: [data.entries[0].pdf_files[0].id] }]
}, 60_000)
afterAll(() => services.close())

async function request(method: Method, path: string, body?: unknown, token?: string) {
  return (await services.request('ai', method, path, body, token)).json()
}

const chat = (method: Method, path: string, body?: unknown, token?: string) =>
  request(method, `/ai-chat/v1/${path}`, body, token)

const begin = async (fields: object = {}): Promise<string> =>
  (await chat('POST', 'sessions/create', { project: 'qh', sources, ...fields })).session_id

const send = (session_id: string, content: string, fields: object = {}) =>
  services.request('ai', 'POST', '/ai-chat/v1/chat/send', {
    ...{ session_id, content, sources, model: 'KELVORA_15', chat_type: 0, content_parts: [] },
    ...fields,
  })

const messagesOf = async (session: string, query = ''): Promise<Messages> =>
  (await chat('GET', `chat/${session}/messages?${query}`)).data.messages

const textOf = (lines: Line[], type: string) =>
  lines.map((line) => (line.type === type ? line.value : '')).join('')

/** What a reply states, each with the passage to which its number leads. */
function quotesIn({ content, refer_docs = [] }: { content: string; refer_docs?: unknown[] }) {
  const passages = refer_docs as { page_content: string }[]
  return [...content.matchAll(/^- (.+) \[(\d+)\]$/gm)].map(([, text, number]) => ({
    text,
    passage: passages[Number(number) - 1].page_content,
  }))
}

it('answers from the paper, and keeps question and reply', { timeout: 60_000 }, async () => {
  const session = await begin()
  const lines = await readEvents<Line>(
    await send(session, 'Why is carbon lost below 30 cm?', { is_reasoning: true }),
  )
  const [reply, question] = (await messagesOf(session)) as Record<string, unknown>[]
  expect(reply).toMatchObject({
    ...{ role: 'assistant', model: 'KELVORA_15', chat_id: textOf(lines, 'chat_id') },
    content: textOf(lines, 'content'),
    reasoning_content: expect.stringMatching(/./),
    used_tokens: lines.at(-1)!.value,
  })
  expect(question).toMatchObject({ role: 'user', chat_id: reply.chat_id })
  expect(reply.content).toContain('local sample service')
  const quotes = quotesIn(reply as never)
  expect(quotes.map(({ text }) => text).join('\n')).toContain('it was found at all four sites')
  for (const { text, passage } of quotes) expect(passage).toContain(text)
})
