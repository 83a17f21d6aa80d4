import { LEANING } from './askingWords'
import { aspectsOf, subjectOf, type Aspect } from './aspects'
import { demandsOf } from './worksOnAll'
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
  return { aspects, subject, rewrite: { query: subject, sub_queries: subQueries(aspects) } }
}

/** So few characters hardly hold a subject of their own. */
const SHORT = 12
/** In a conversation about works, and not about a single one, these are what was spoken of. */
const POINTING = /这|\b(?:this|these)\b/i
const COMPARING =
  /相比|比较|比呢|比起|区别|差[别异距]|不同|哪个|还是|compar|differ|versus|\bvs\b|\bthan\b/i

/** The newest question comes first. One that leans on the others changes a single thing of their subject. */
function askedIn([question, ...earlier]: string[]): Aspect[] {
  const own = aspectsOf(question)
  if (!earlier.length) return own
  const before = askedIn(earlier)
  const isComparing = COMPARING.test(question)
  const isOneThing =
    isComparing ||
    question.length < SHORT ||
    own.every(({ isJoined }, index) => isJoined || index === 0)
  const knownTopics = before.flatMap(({ topics }) => topics)
  const isSameField = own.every(
    ({ kind, topics }) => !kind || topics.some((topic) => knownTopics.includes(topic)),
  )
  const isLeaning = LEANING.test(question) || POINTING.test(question)
  if (!(isOneThing && isSameField) && !isLeaning) return own
  return isComparing ? [...before, ...own] : [...withoutChanged(before, own), ...own]
}

/** What stays of a subject: not what has the part or the place of a new thing, as in "and in children?". */
function withoutChanged(before: Aspect[], own: Aspect[]): Aspect[] {
  // A thing that the topics don't know is most often another group of people.
  const parts = own.map(({ part, kind }) => (kind ? part : 'setting'))
  const leads = own.map(({ lead }) => lead).filter((lead) => lead >= 0)
  const stays = before.map(({ part, kind, lead }, index) => {
    // Young people stay when their sleep gives way to their marks.
    const isOwner = kind && before[index + 1]?.isJoined
    return !(part && parts.includes(part)) && (isOwner || !leads.includes(lead))
  })
  return before.flatMap((aspect, index) =>
    stays[index] ? [{ ...aspect, isJoined: aspect.isJoined && stays[index - 1] }] : [],
  )
}

/** What is searched for: each thing that the question names, in both languages. */
const subQueries = (aspects: Aspect[]): string[] =>
  demandsOf(aspects).map((demand) =>
    demand.map(({ text: [en, zh] }) => (en === zh ? zh : `${zh} ${en}`)).join(' / '),
  )

const NOTICE =
  '> 本回答由本地示例服务按固定规则从示例文献拼合而成，没有使用语言模型；文献与数字均为虚构示例。'

/** The title stays in the first line, where the program looks for it. */
export function withNotice(content: string): string {
  const [first, ...rest] = content.split('\n')
  return first.startsWith('# ')
    ? [first, '', NOTICE, ...rest].join('\n')
    : `${NOTICE}\n\n${content}`
}
