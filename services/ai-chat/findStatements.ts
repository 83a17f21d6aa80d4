import { keysIn } from '../question/plainWords'
import { relatedTo } from '../question/relatedness'
import { isNamed, isThing, type Term } from '../question/terms'
import type { Inquiry } from './inquiry'
import { isRole } from './paperRoles'
import type { PaperStatement } from './paperStatements'
import { rankByRole, rankStatements } from './rankStatements'

/** What is so much less likely to be an answer than the best one isn't worth reading. */
const LEAST_LIKELY = 0.08
/** Where nothing is known that is named, hardly anything bears on the question. */
const MOST_OF_REST = 2
/**
 * Learned likewise: an answer is sure where one statement stands out from the others, and has much of what is asked in its
 * words.
 */
const SURE = -0.3
/** So nearly does a word mean what another one means, so that it may stand in its place. */
const RELATED = 0.5

export interface Findings {
  /** The statements that most likely answer the question, the best first. */
  found: PaperStatement[]
  /** All that bear on it in any way, likewise. */
  ranked: PaperStatement[]
  /** Whether they do, as far as one can tell. */
  isSure: boolean
  /** What the question names and the papers don't. */
  unknown: Term[]
}

/** Looks for an answer in what papers state. */
export function findStatements(inquiry: Inquiry, statements: PaperStatement[]): Findings {
  const { kind, terms } = inquiry
  const named = terms.filter(isNamed)
  const unknown = unknownAmong(named, statements)
  // Findings, limits or aims are known by what they do in the paper, whatever they are about.
  const byRole = kind && isRole(kind) && !terms.some(isThing)
  const best = byRole ? rankByRole(kind, statements) : rankStatements(inquiry, statements)
  const odds = best.map(({ score }) => Math.exp(score))
  const all = odds.reduce((sum, one) => sum + one, 0)
  const ranked = best.map(({ statement }) => statement)
  const likely = ranked.filter((_, at) => odds[at] > LEAST_LIKELY * odds[0])
  return {
    found:
      unknown.length && unknown.length === named.length ? likely.slice(0, MOST_OF_REST) : likely,
    ranked,
    isSure:
      !unknown.length && best.length > 0 && Math.log(odds[0] / all) + 3 * best[0].share > SURE,
    unknown,
  }
}

/** What papers don't speak of, in other words neither. */
function unknownAmong(terms: Term[], statements: PaperStatement[]): Term[] {
  if (!terms.length) return []
  // Many statements stand under one heading.
  const texts = new Set(
    statements.flatMap(({ heading, chapter, text }) => [heading, chapter, text]),
  )
  const written = [...new Set([...texts].flatMap(keysIn))]
  const isWritten = (key: string) => {
    const nearness = relatedTo(key)
    return written.some((other) => nearness(other) > RELATED)
  }
  return terms.filter(({ name }) => !keysIn(name).every(isWritten))
}
