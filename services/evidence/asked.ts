import { readConversation } from '../question/conversation'
import { demandsOf } from '../question/demands'
import type { Answerable } from './answerable'
import type { ReadSource } from './readSources'
import { subjectOf } from './subject'

/** What an answer is composed from. */
export interface Asked extends Answerable {
  query: string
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
  const fates = readConversation(questions)
  const sub_queries = demandsOf(fates.aspects).map((demand) =>
    demand.map(({ text: [en, zh] }) => (en === zh ? zh : `${zh} ${en}`)).join(' / '),
  )
  return { fates, rewrite: { query: subjectOf(fates.aspects, 'zh'), sub_queries } }
}
