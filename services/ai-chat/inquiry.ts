import { languageOf, type Language } from '../writer-ai/sentences'
import { answerSigns, extremeIn, withoutAsking, type Extreme } from '../question/answerSigns'
import { kindIn, type NarrowKind, type QuestionKind } from '../question/kinds'
import type { Role } from './paperRoles'
import type { PaperStatement } from './paperStatements'
import { isThing, termsIn, type Term } from '../question/terms'

/** Tells from 0 to 1 how well a statement gives the kind of answer that is wanted, as a number or a reason. */
export type Hint = (statement: PaperStatement) => number

/** What a question wants to know. */
export interface Inquiry {
  language: Language
  /** Asks for sentences of one role, or for the paper as a whole. */
  role?: Role | 'whole'
  terms: Term[]
  hints: Hint[]
  /** What was spoken of before. It tells which of several answers is meant, and isn't sought itself. */
  context: Term[]
  /** Things that stand side by side in the question, and belong together: 智能合约, "data sets". */
  phrases: RegExp[]
  /** Asks where there is most or least of something. */
  extreme?: Extreme
}

/** Which sentences answer a question of each kind. */
const roles: Record<QuestionKind | NarrowKind, Inquiry['role']> = {
  use: 'use',
  risks: 'risk',
  limits: 'limit',
  future: 'future',
  whole: 'whole',
  background: 'background',
  methods: 'method',
  data: 'data',
  aim: 'aim',
  results: 'result',
  comparison: 'comparison',
}

/** Sentences that are worded as an answer of the kind that is wanted. */
const hintsIn = (question: string, terms: Term[]): Hint[] =>
  answerSigns(question, terms).map(
    (sign) =>
      ({ text }) =>
        Number(sign.test(text)),
  )

function phrasesIn(question: string, terms: Term[]): RegExp[] {
  const things = terms.filter(isThing)
  const areTogether = (one: Term, next: Term) =>
    ['', ' '].some((gap) => question.includes(one.name + gap + next.name))
  return things.flatMap((one) =>
    things
      .filter((next) => areTogether(one, next))
      .map((next) => new RegExp(`(?:${one.pattern.source})[ -]?(?:${next.pattern.source})`, 'i')),
  )
}

/** How the answer shall look is no part of what it is about. */
const wishes =
  /请?[用以](?:[中英]文|表格|列表|要点|[一两三几][句段]话)(?:回答|回复|列出|给出|(?=总结|概括|解释|说明))?|\b(?:answer|reply) (?:in|with|as) [^,.;?!\n]{1,25}/gi

/** Nobody misses what is only known from an earlier question. */
const GENERAL = 0.5

/** "And the women?", 那年龄呢: the same is asked of something else. */
const ELLIPTIC = /^(?:那|and\b|what about|how about)|呢[\s？?]*$/i

/** Reads a question; what it leaves unsaid was said in those before it. */
export function inquire([asked = '', ...earlier]: string[]): Inquiry {
  const question = asked.replace(wishes, ' ')
  const { kind, narrow, rest = question } = kindIn(question) ?? {}
  const role = kind && roles[narrow ?? kind]
  const terms = termsIn(withoutAsking(rest), question)
  const own: Inquiry = {
    language: languageOf(asked),
    role,
    terms,
    hints: hintsIn(question, terms),
    phrases: phrasesIn(question, terms),
    extreme: extremeIn(question),
    context: [],
  }
  if (!earlier.length) return own
  const before = inquire(earlier)
  const context = [...before.terms, ...before.context]
  const namesSomething = terms.some(isThing)
  const isElliptic = ELLIPTIC.test(question) && !own.role && !own.hints.length
  if (!isElliptic && (own.role || namesSomething)) return { ...own, context }
  // It names nothing itself, as "Why?" does, or only another thing of which the same is asked.
  const least = namesSomething ? 1 : own.hints.length ? 0 : GENERAL
  const inherited = namesSomething ? [] : before.terms
  return {
    ...own,
    terms: [
      ...terms.map((term) => ({ ...term, importance: Math.max(term.importance, least) })),
      ...inherited.map((term) => ({
        ...term,
        importance: Math.min(term.importance, GENERAL / inherited.length),
      })),
    ],
    context: namesSomething ? context : before.context,
    role: namesSomething ? undefined : before.role,
    hints: isElliptic ? hintsIn(earlier[0], terms) : own.hints,
  }
}
