import { setTimeout as pause } from 'node:timers/promises'
import { aspectsOf, type Aspect } from '../evidence/aspects'
import { understand } from '../evidence/asked'
import { nothingFound } from '../evidence/nothingFound'
import { withNotice } from '../evidence/notice'
import { keptAnswers } from '../evidence/keptAnswers'
import { limitsNamedIn } from '../evidence/namedLimits'
import { inTurn, readSources } from '../evidence/readSources'
import { COMPREHENSIVE, type Source } from '../evidence/sourceRecords'
import { SourceSearch } from '../evidence/sourceSearch'
import { questionsNear } from '../evidence/suggestions'
import { writeReview } from '../evidence/writeReview'
import type { Services } from '../frame/services'
import { inPieces } from '../frame/streams'
import { oneOf } from '../search/catalogue'
import { referredDocuments } from './referredDocuments'
import type { ReviewRow, Reviews, Written } from './reviews'

/** What a review is to be about, and which works it may draw on. */
export interface Wanted {
  query: string
  count: number
  /** The first and the last year; 0 leaves the end open. */
  from: number
  to: number
  /** Of the works; both without one. */
  language?: 'zh' | 'en'
  /** 1 journal articles, 3 trials; none means all, other papers included. */
  types: number[]
}

const STEP_MS = 250
const PIECE_LENGTH = 16
/** Enough to tell of most of the works. */
const IN_FULL = { worksPerTheme: 5, trials: 12 }
const registriesIn = { zh: [1, 2], en: [3] }

/** Writes reviews from the sample literature, step by step as a model would. */
export class Writing {
  readonly #sources: SourceSearch
  readonly #documentOf: ReturnType<typeof referredDocuments>
  readonly #kept: ReturnType<typeof keptAnswers>

  constructor(
    services: Services,
    private readonly reviews: Reviews,
  ) {
    this.#sources = new SourceSearch(services)
    this.#documentOf = referredDocuments(services)
    this.#kept = keptAnswers(services)
  }

  /** A new review. Where nothing is found, it says so. */
  async *begin(userId: number, wanted: Wanted) {
    const { rewrite, aspects } = understand([wanted.query])
    await pause(STEP_MS)
    yield event('rewrite', { rewrite })
    const sources = this.#find(aspects, wanted)
    const refer_docs = sources.map(this.#documentOf)
    await pause(STEP_MS)
    yield event('refer_docs', { refer_docs })
    const review = this.reviews.create(userId, wanted.query)
    const { session_id, report_id } = review
    const written = { content: '', rewrite, refer_docs }
    const version = this.reviews.addVersion(review, written)
    yield event('session', { session_id, report_id })
    const composed = sources.length
      ? this.#compose(wanted.query, sources)
      : { content: nothingFound(aspects), totalTokens: 0 }
    yield* this.#send(version, written, composed)
    yield event('event_end')
  }

  /** Another version of a review, whose marks count into the given sources. */
  async *again(review: ReviewRow, sources: Source[]) {
    const { rewrite } = this.reviews.original(review)
    const composed = this.#compose(review.query, sources, this.reviews.countVersions(review))
    await pause(STEP_MS)
    yield event('rewrite', { rewrite })
    const sel_doc_ids = sources.map((source) => this.#documentOf(source).id)
    const written = { content: '', rewrite, sel_doc_ids }
    const id = this.reviews.addVersion(review, written)
    yield event('regen_data', { id, report_id: review.report_id, sel_doc_ids })
    yield* this.#send(id, written, composed)
    yield event('regenerate_end')
    yield event('event_end')
  }

  /** The sources behind some documents of a review, in their order; behind all of them without any. */
  sourcesOf(review: ReviewRow, chosen: string[] = []): Source[] {
    const known = this.reviews.original(review).refer_docs!.map(({ id }) => id)
    const ids = chosen.length ? new Set(chosen.filter((id) => known.includes(id))) : known
    return [...ids].flatMap((id) => this.#sources.byId(COMPREHENSIVE, id) ?? [])
  }

  #compose(query: string, sources: Source[], version = 0) {
    const { aspects, subject } = understand([query])
    const read = inTurn(readSources(sources), version)
    const asked = { query, aspects, subject, sources: read }
    const content = withNotice(writeReview(asked, IN_FULL).content)
    const abstracts = sources.map(({ title, summary }) => title + summary).join('')
    return { content, totalTokens: query.length + abstracts.length + content.length }
  }

  /** The text bit by bit. What was sent is kept, also when the client leaves. */
  async *#send(
    version: number,
    written: Written,
    { content, totalTokens }: { content: string; totalTokens: number },
  ) {
    const end = this.#kept(() => this.reviews.keep(version, written))
    try {
      for await (const piece of inPieces(content, PIECE_LENGTH)) {
        written.content += piece
        yield event('generate', { content: piece })
      }
      written.totalTokens = totalTokens
      yield event('regen_data', { totalTokens })
    } finally {
      end()
    }
  }

  /** Questions for further reviews, those nearest to this one first. */
  questionsAfter(review: ReviewRow, count: number): string[] {
    const limits = { repo: COMPREHENSIVE, types: [], from: '', to: '', count }
    return questionsNear(aspectsOf(review.query), {
      hasAnswer: (question) => this.#sources.hasAnswer(question, limits),
      isAnswered: this.sourcesOf(review).length > 0,
      count,
    })
  }

  #find(aspects: Aspect[], { query, count, from, to, language, types }: Wanted): Source[] {
    const { yearFrom = 0 } = limitsNamedIn(query)
    return this.#sources.find(aspects, {
      repo: COMPREHENSIVE,
      types,
      from: String(Math.max(from, yearFrom) || ''),
      to: to ? `${to}-12-31` : '',
      count,
      papers: [
        ...(language ? [oneOf('language', [language])] : []),
        ...(types.length ? [oneOf('type', ['Journal Article'])] : []),
      ],
      trials: language ? [oneOf('source', registriesIn[language])] : [],
    })
  }
}

const event = (message: string, data: object = {}) => ({ code: 0, message, data })
