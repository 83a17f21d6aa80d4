import { setTimeout as pause } from 'node:timers/promises'
import { TokenLedger } from '../account/tokenLedger'
import { askedOf, type Composed } from '../evidence/asked'
import { isCourtesy, tellNothing } from '../evidence/nothingFound'
import { tellSearched } from '../evidence/searchedFor'
import { withNotice } from '../evidence/notice'
import { keptAnswers } from '../evidence/keptAnswers'
import { readConversation } from '../question/conversation'
import { limitsNamedIn } from '../question/namedLimits'
import { inTurn, readSources } from '../evidence/readSources'
import type { Source } from '../evidence/sourceRecords'
import { SourceSearch, type SourceLimits } from '../evidence/sourceSearch'
import { rewriteOf } from '../evidence/subject'
import { nextQuestions } from '../evidence/suggestions'
import type { Services } from '../frame/services'
import { inPieces } from '../frame/streams'
import type { Answered, Conversations, Request, SessionRow } from './conversations'
import type { Manuscript } from './manuscript'
import type { Mode } from './modes'

export interface Question {
  userId: number
  request: Request
  session: SessionRow
  parentId: number
  /** The questions before it in its branch, the newest first. */
  earlier: string[]
  /** Asks for another answer from the same sources. */
  again?: { versions: number[]; sources?: Source[] }
}

/** How long a step shows before the next one. */
const STEP_MS = 250
const PIECE_LENGTH = 16

const WELCOME = '好的。想继续了解，可以接着问，也可以从下面的问题开始。'

/** Answers questions from the sample literature, step by step as a model would. */
export class Answering {
  readonly #sources: SourceSearch
  readonly #kept: ReturnType<typeof keptAnswers>
  readonly #ledger: TokenLedger

  constructor(
    services: Services,
    private readonly conversations: Conversations,
  ) {
    this.#sources = new SourceSearch(services)
    this.#kept = keptAnswers(services)
    this.#ledger = new TokenLedger(services.db)
  }

  /** The events of an answer. Its client leaves or stops it in the same way: what was sent is kept, as unfinished. */
  async *answer(mode: Mode, question: Question) {
    const { userId, request, session, parentId, earlier, again } = question
    const { query } = request
    const manuscript = session.manuscript
      ? (JSON.parse(session.manuscript) as Manuscript)
      : undefined
    const isFollowUp = earlier.length > 0
    // The first question about a paper only asks for its review.
    const asked = manuscript
      ? [...[query, ...earlier].slice(0, -1), manuscript.title]
      : [query, ...earlier]
    const conversation = readConversation(asked)
    const limits = limitsOf(request)
    const answered: Answered = {
      query,
      title: query,
      content: '',
      is_finished: false,
      rerank: [],
      rewrite: { query: '', sub_queries: [] },
      suggestions: [],
      cost_tokens: 0,
      chat_req: request,
      create_time: new Date().toISOString(),
    }
    let place: ReturnType<Conversations['add']> | undefined
    const begin = () => {
      place = this.conversations.add(session, parentId, answered, again?.versions[0])
      return event('session', { session_id: session.session_id, ...place })
    }
    const end = this.#kept(() => {
      if (place) this.conversations.keep(place.id, answered)
    })
    try {
      if (!again) yield begin()
      const isPolite = isCourtesy(query)
      const { sources: found, answered: treated } = this.#sources.find(conversation, limits)
      if (!isPolite) {
        await pause(STEP_MS)
        answered.rewrite = rewriteOf(conversation.things)
        yield event('rewrite', { rewrite: answered.rewrite })
        await pause(STEP_MS)
        yield event('search')
        answered.rerank = again?.sources ?? found
        await pause(STEP_MS)
        yield event('rerank', { rerank: answered.rerank })
      }
      // A new version that is stopped before its first word leaves nothing behind.
      if (again) yield begin()
      // Who asks on sees other works than before.
      const version = (again?.versions.length ?? 0) + (treated.asksOn ? earlier.length : 0)
      const from = askedOf(query, treated, inTurn(readSources(answered.rerank), version))
      // A paper has at least its own words.
      const hasAnswer = Boolean(from.sources.length || manuscript)
      const composed: Composed = hasAnswer
        ? mode.compose({ ...from, manuscript, isFollowUp })
        : { title: query, content: isPolite ? WELCOME : tellNothing(treated) }
      const content = hasAnswer
        ? withNotice(composed.content, tellSearched(treated))
        : composed.content
      for await (const piece of inPieces(content, PIECE_LENGTH)) {
        answered.content += piece
        yield event('generate', { content: piece })
      }
      answered.is_finished = true
      answered.title = composed.title
      yield event('generate', { content: '', title: composed.title })
      await pause(STEP_MS)
      answered.suggestions =
        composed.suggestions ??
        nextQuestions({ ...from, things: conversation.things }, (question) =>
          this.#sources.hasAnswer(question, limits),
        )
      yield event('suggestions', { suggestions: answered.suggestions })
      const read = answered.rerank.map(({ title, summary }) => title + summary).join('')
      answered.cost_tokens = query.length + read.length + content.length
      const api = `/brainstorm/chat/${again ? 'regenerate' : mode.path}`
      this.#ledger.charge(userId, api, answered.cost_tokens)
      const token_usage = { totalTokens: answered.cost_tokens }
      yield event('done', { token_usage, chat_id: place?.chat_id })
    } finally {
      end()
    }
  }
}

/** Which sources the user wants, and those that the question asks for. */
function limitsOf(request: Request): SourceLimits {
  const { yearFrom = 0, languages } = limitsNamedIn(request.query)
  const from = dayOf(request.start_publish_time)
  const named = yearFrom ? `${yearFrom}-01-01` : ''
  return {
    repo: request.category,
    types: request.source_types,
    from: from > named ? from : named,
    to: dayOf(request.end_publish_time),
    count: request.top_n,
    languages,
  }
}

const event = (message: string, data: object = {}) => ({ code: 0, message, data })

const dayOf = (seconds: number) =>
  seconds ? new Date(seconds * 1000).toISOString().slice(0, 10) : ''
