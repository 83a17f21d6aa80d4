import { Failure, json, success } from '../frame/answer'
import { choiceOf, pageOf, textOf } from '../frame/fields'
import type { Services } from '../frame/services'
import type { ChatSessions } from './chatSessions'
import { readSources } from './chatSource'

const votes: Record<string, number> = { positive: 1, negative: -1 }

export function addSessionEndpoints({ route }: Services, sessions: ChatSessions): void {
  route('ai', 'POST', '/ai-chat/v1/sessions/list', async (call) => {
    const { project, sources, keyword, page, page_size } = await call.fields()
    const filter = {
      project: textOf(project),
      sources: readSources(sources),
      keyword: textOf(keyword).trim(),
    }
    return success(sessions.list(call.user.id, filter, pageOf(page, page_size)))
  })

  route('ai', 'POST', '/ai-chat/v1/sessions/create', async (call) => {
    const { project, sources, session_title } = await call.fields()
    const title = textOf(session_title).trim()
    const session_id = sessions.create(call.user.id, textOf(project), title, readSources(sources))
    return json({ code: 0, msg: '', session_id, session_title: title })
  })

  route('ai', 'POST', '/ai-chat/v1/sessions/:id/update', async (call) => {
    const title = textOf((await call.fields()).session_title).trim()
    if (!title) throw new Failure(1803, '名称不能为空')
    sessions.rename(sessions.own(call.user.id, call.params.id), title)
    return json({ code: 0, msg: '', session_title: title })
  })

  route('ai', 'DELETE', '/ai-chat/v1/sessions/:id/delete', ({ user, params }) => {
    sessions.remove(sessions.own(user.id, params.id))
    return success()
  })

  route('ai', 'GET', '/ai-chat/v1/chat/:id/messages', ({ user, params, query }) => {
    const page = pageOf(query.get('page'), query.get('page_size'))
    return success(sessions.messages(sessions.own(user.id, params.id), page))
  })

  route('ai', 'POST', '/ai-chat/v1/chat/:id/feedback', async (call) => {
    const vote = choiceOf(votes, (await call.fields()).feedback)
    if (!vote) throw new Failure(400, '不支持的评价')
    sessions.vote(call.user.id, call.params.id, vote)
    return success()
  })
}
