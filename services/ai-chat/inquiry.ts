import { languageOf, type Language } from '../writer-ai/sentences'
import { answerSigns } from '../question/answerSigns'
import { kindIn, type NarrowKind, type QuestionKind } from '../question/kinds'
import { isNamed, isThing, termsIn, type Term } from '../question/terms'

/** What a question wants to know. */
export interface Inquiry {
  language: Language
  /** The question, and behind it those before it on which it leans. */
  asked: string[]
  kind?: QuestionKind | NarrowKind
  terms: Term[]
}

/** How the answer shall look is no part of what it is about, nor are phrases that go with any question. */
const wishes =
  /\baccording to (?:the |this )?(?:authors?|papers?|them)|\bin (?:the end|total|this (?:paper|study|article))\b|\bat all\b|请?[用以](?:[中英]文|表格|列表|要点|[一两三几][句段]话)(?:回答|回复|列出|给出|(?=总结|概括|解释|说明))?|\b(?:answer|reply) (?:in|with|as) [^,.;?!\n]{1,25}/gi

/** "And the women?", 那年龄呢, 其中哪个最好: by such words a question refers to the one before it. */
const ELLIPTIC =
  /^(?:那|[和跟与]|and\b|what about|how about|but\b)|呢[\s？?]*$|其中|各自|第[一二三]|[之以]前|再/i

/** Reads a question; what it leaves unsaid was said in those before it. */
export function inquire([asked = '', ...earlier]: string[]): Inquiry {
  const question = asked.replace(wishes, ' ')
  const { kind: wide, narrow, rest = question } = kindIn(question) ?? {}
  const terms = termsIn(rest, question)
  const kind = narrow ?? wide
  const own = { language: languageOf(asked) }
  const leans = earlier.length > 0 && (ELLIPTIC.test(question) || !terms.some(isNamed))
  if (!leans) return { ...own, asked: [question], kind, terms }
  const before = inquire(earlier)
  return {
    ...own,
    asked: [question, ...before.asked],
    kind: kind ?? (terms.some(isThing) || answerSigns(question).length ? undefined : before.kind),
    terms: terms.some(isThing) ? terms : [...terms, ...before.terms],
  }
}
