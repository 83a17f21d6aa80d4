import { LEANING } from './askingWords'
import { aspectsOf, subjectOf, type Aspect } from './aspects'
import { demandsOf } from './worksOnAll'
import type { TermPart } from '../search/question'
import type { ReadSource } from './readSources'

/** What an answer is composed from. */
export interface Asked {
  query: string
  aspects: Aspect[]
  /** What the question is about, as running text. */
  subject: string
  sources: ReadSource[]
}

export interface Composed {
  title: string
  content: string
  /** What to go on with, where it belongs to the answer itself. */
  suggestions?: string[]
}

/** What a question is about, read behind the earlier ones of its conversation, and what is searched for. */
export function understand(questions: string[]) {
  const aspects = askedIn(questions)
  const subject = subjectOf(aspects, 'zh')
  const sub_queries = demandsOf(aspects).map((demand) =>
    demand.map(({ text: [en, zh] }) => (en === zh ? zh : `${zh} ${en}`)).join(' / '),
  )
  return { aspects, subject, rewrite: { query: subject, sub_queries } }
}

const COMPARING =
  /相比|比较|比呢|比起|区别|差[别异距]|不同|哪个|还是|compar|differ|versus|\bvs\b|\bthan\b/i

/** The newest question comes first. One that leans on the others changes a single thing of their subject. */
function askedIn([question, ...earlier]: string[]): Aspect[] {
  const own = aspectsOf(question)
  if (!earlier.length) return own
  const before = askedIn(earlier)
  const topics = new Set(before.flatMap((aspect) => aspect.topics))
  const isNear = (aspect: Aspect) =>
    !topics.size || aspect.topics.some((topic) => topics.has(topic))
  // Three things are a subject of their own, and so is what belongs to another field.
  const isLeaning = own.length < 3 && own.every((aspect) => !aspect.kind || isNear(aspect))
  if (!isLeaning && !LEANING.test(question)) return own
  // What it names without a known role is most often another group of people.
  const changed: (TermPart | undefined)[] = own.map((aspect) => roleOf(aspect) ?? 'setting')
  const isKept = (aspect: Aspect) => !changed.includes(roleOf(aspect))
  return [...(COMPARING.test(question) ? before : before.filter(isKept)), ...own]
}

/** What a thing is to the others, as far as the words beside it or its field tell. */
function roleOf({ part, kind, question, start, end }: Aspect): TermPart | undefined {
  const before = question.slice(0, start)
  if (/(?:在|\b(?:in|for))(?: the)? ?$/i.test(before)) return 'setting'
  if (acts.test(question.slice(end))) return 'approach'
  return !kind && isActedOn.test(before) ? 'subject' : part
}

const acts = /^[^的，,？?]{0,4}(?:影响|提高|降低|改善)|^ (?:affect|raise|lower|reduce|improve)s?\b/i
const isActedOn =
  /(?:对|影响|提高|降低|改善|\b(?:on|affects?|raises?|lowers?|reduces?|improves?))(?: the)? ?$/i
