import { languageOf, type Language } from '../writer-ai/sentences'
import { answerSign, extremeIn, withoutAsking, type Extreme } from '../question/answerSigns'
import { kindIn } from '../question/kinds'
import type { Role } from './paperRoles'
import { isThing, termsIn, type Term } from '../question/terms'

/** What a question wants to know. */
export interface Inquiry {
  language: Language
  /** Asks for sentences of one role, or for the paper as a whole. */
  role?: Role | 'whole'
  terms: Term[]
  /** Finds the kind of answer that is wanted, as a number or a reason. */
  sign?: RegExp
  /** Asks where there is most or least of something. */
  extreme?: Extreme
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
  const terms = termsIn(withoutAsking(rest), question)
  const own: Inquiry = {
    language: languageOf(asked),
    role: narrow ?? kind,
    terms,
    sign: answerSign(question, terms),
    extreme: extremeIn(question),
  }
  if (!earlier.length) return own
  const before = inquire(earlier)
  const isElliptic = ELLIPTIC.test(question) && !own.role && !own.sign
  if (!isElliptic && (own.role || terms.length)) return own
  const namesSomething = terms.some(isThing)
  // It names nothing itself, as "Why?" does, or only another thing of which the same is asked.
  const least = namesSomething ? 1 : GENERAL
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
    role: namesSomething ? undefined : before.role,
    sign: isElliptic ? answerSign(earlier[0], [...terms, ...before.terms]) : own.sign,
  }
}
