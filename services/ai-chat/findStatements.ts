import { keysIn } from '../question/plainWords'
import { relatedTo } from '../question/relatedness'
import { isNamed, isThing, type Term } from '../question/terms'
import type { Inquiry } from './inquiry'
import { isRole } from './paperRoles'
import type { PaperStatement } from './paperStatements'
import { rankByRole, rankStatements } from './rankStatements'

/** What is so much less likely to be an answer than the best one isn't worth reading. */
const LEAST_LIKELY = 0.02
/**
 * Learned likewise: an answer is sure where one statement stands out from the others, and has much of what is asked in its
 * words.
 */
const SURE = 0
/** So nearly does a word mean what another one means, so that it may stand in its place. */
const RELATED = 0.5

export interface Findings {
  /** The statements that most likely answer the question, the best first. */
  found: PaperStatement[]
  /** All that bear on it in any way, likewise. */
  ranked: PaperStatement[]
  /** Whether they do, as far as one can tell. */
  isSure: boolean
  /** Names that the question has and the papers don't. */
  unknown: Term[]
}

/** Looks for an answer in what papers state. */
export function findStatements(inquiry: Inquiry, statements: PaperStatement[]): Findings {
  const { kind, terms } = inquiry
  const missing = missingAmong(terms.filter(isNamed), statements)
  // Findings, limits or aims are known by what they do in the paper, whatever they are about.
  const byRole = kind && isRole(kind) && !terms.some(isThing)
  const best = byRole ? rankByRole(kind, statements) : rankStatements(inquiry, statements)
  const odds = best.map(({ score }) => Math.exp(score))
  const all = odds.reduce((sum, one) => sum + one, 0)
  const ranked = best.map(({ statement }) => statement)
  return {
    found: ranked.filter((_, at) => odds[at] > LEAST_LIKELY * odds[0]),
    ranked,
    isSure:
      !missing.length && best.length > 0 && Math.log(odds[0] / all) + 3 * best[0].share > SURE,
    unknown: missing.filter(hasOneSpelling),
  }
}

/** LSTM, GPT-4 and Windows. People have many words for other things, and papers one more. */
const hasOneSpelling = ({ name, pattern }: Term): boolean =>
  !pattern.ignoreCase || /\p{Lu}.*\p{Lu}|\p{Lu}.*\d/u.test(name)

/** What papers don't speak of, in other words neither. */
function missingAmong(terms: Term[], statements: PaperStatement[]): Term[] {
  if (!terms.length) return []
  // Many statements stand under one heading.
  const texts = [
    ...new Set(statements.flatMap(({ heading, chapter, text }) => [heading, chapter, text])),
  ]
  const written = [...new Set(texts.flatMap(keysIn))]
  const isWritten = (key: string) => {
    const nearness = relatedTo(key)
    return written.some((other) => nearness(other) > RELATED)
  }
  return terms.filter(
    ({ name, pattern }) =>
      !keysIn(name).every(isWritten) && !texts.some((text) => pattern.test(text)),
  )
}
