import { isChinese } from '../../render/core/text/printedText'
import { isWord } from '../question/dictionary'
import { keysIn } from '../question/plainWords'
import { relatedTo } from '../question/relatedness'
import { isNamed, isThing, type Term } from '../question/terms'
import { questionsIn, type Inquiry } from './inquiry'
import { isRole } from './paperRoles'
import type { PaperStatement } from './paperStatements'
import { rankByRole, rankStatements } from './rankStatements'

/** What is so much less likely to be an answer than the best one isn't worth reading. */
const LEAST_LIKELY = 0.08
const MOST_OF_REST = 2
/**
 * Learned likewise: an answer is sure where one statement stands out from the others, and has much of what is asked in its
 * words.
 */
const SURE = -0.3

/** So nearly does a word mean what another one means, so that it may stand in its place. */
const RELATED = 0.5
/** So many words of a statement may stand in those before it. */
const MOST_REPEATED = 0.8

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
  const named = inquiry.terms.filter((term) => isNamed(term) && isName(term.name))
  const unknown = unknownAmong(named, statements)
  const answers = questionsIn(inquiry).map((question) => answersTo(question, statements))
  return {
    found: withoutRepeated(inTurn(answers.map(({ likely }) => likely))).slice(
      0,
      // Where nothing is known that is named, hardly anything bears on the question.
      unknown.length && unknown.length === named.length ? MOST_OF_REST : undefined,
    ),
    ranked: answers[0].ranked,
    isSure: !unknown.length && answers.every(({ isSure }) => isSure),
    unknown,
  }
}

function answersTo(question: Inquiry, statements: PaperStatement[]) {
  const { kind, terms } = question
  const ranked =
    kind && isRole(kind) && !terms.some(isThing)
      ? rankByRole(kind, statements)
      : rankStatements(question, statements)
  const odds = ranked.map(({ score }) => Math.exp(score))
  const all = odds.reduce((sum, one) => sum + one, 0)
  const isSure = ranked.length > 0 && Math.log(odds[0] / all) + 3 * ranked[0].share > SURE
  const order = ranked.map(({ statement }) => statement)
  return {
    ranked: order,
    likely: order.filter((_, at) => odds[at] > LEAST_LIKELY * odds[0]),
    isSure,
  }
}

/** The first of each list, then the second ones, and so on. */
const inTurn = <Item>(lists: Item[][]): Item[] => [
  ...new Set(
    Array.from({ length: Math.max(...lists.map(({ length }) => length)) }, (_, at) =>
      lists.flatMap((list) => list.slice(at, at + 1)),
    ).flat(),
  ),
]

/** Two characters that are no word were only left between others. */
const isName = (name: string): boolean => !isChinese(name) || name.length > 2 || isWord(name)

/** What papers don't speak of, in other words neither. */
function unknownAmong(terms: Term[], statements: PaperStatement[]): Term[] {
  const written = [
    ...new Set(
      statements.flatMap(({ heading, chapter, text }) => keysIn(`${heading} ${chapter} ${text}`)),
    ),
  ]
  const isWritten = (key: string) => {
    const nearness = relatedTo(key)
    return written.some((other) => nearness(other) > RELATED)
  }
  return terms.filter(({ name }) => !keysIn(name).every(isWritten))
}

/** Conclusions often repeat what the abstract says. */
function withoutRepeated(statements: PaperStatement[]): PaperStatement[] {
  const told = new Set<string>()
  return statements.filter(({ text }) => {
    const keys = keysIn(text)
    const isRepeated = keys.filter((key) => told.has(key)).length > MOST_REPEATED * keys.length
    for (const key of keys) told.add(key)
    return !isRepeated
  })
}
