import { Failure } from '../frame/answer'
import { listOf, textOf, wholeNumberOf } from '../frame/fields'
import type { Services } from '../frame/services'
import { lineStream } from '../frame/streams'
import { Answering } from './answering'
import type { ChatSessions, Question } from './chatSessions'
import { readSources } from './chatSource'
import { ChatType } from './composeReply'
import type { KnownPictures } from './knownPictures'
import type { Papers } from './papers'

export function addChatEndpoint(
  services: Services,
  sessions: ChatSessions,
  papers: Papers,
  pictures: KnownPictures,
): void {
  const answering = new Answering(services, sessions, papers, pictures)

  services.route('ai', 'POST', '/ai-chat/v1/chat/send', async (call) => {
    const fields = await call.fields()
    const { user } = call
    const question = readQuestion(fields)
    const session = sessions.own(user.id, textOf(fields.session_id))
    const sources = readSources(fields.sources)
    if (!sources.length) throw new Failure(1805, '请先选择需要提问的文献')
    const chosen = papers.chosen(user, sources)
    if (!chosen.length) throw new Failure(1806, '所选范围内没有文献，或文献已删除')
    return lineStream(
      answering.answer({
        ...{ user, session, question, papers: chosen },
        model: textOf(fields.model),
        isReasoning: fields.is_reasoning === true,
      }),
    )
  })
}

function readQuestion({ content, content_parts, chat_type }: Record<string, unknown>): Question {
  const question = {
    content: textOf(content).trim(),
    content_parts: listOf(content_parts).map((part) => {
      const { id, type } = Object(part) as Record<string, unknown>
      return { id: textOf(id), type: textOf(type) }
    }),
    chat_type: wholeNumberOf(chat_type, 0, 0, ChatType.picture),
    created_at: new Date().toISOString(),
  }
  if (!question.content) throw new Failure(1804, '请输入问题')
  return question
}
