import type { Inquiry } from './inquiry'
import { abstractOf, ASIDE, byWeight, type PaperStatement } from './paperStatements'
import { subjectsOf, type Term } from './terms'

/** So much of what a question names must come back in a sentence that answers it. */
const RELATED = 0.4
/** Beside the best answer, one that fits so much worse says nothing more. */
const COMPARABLE = 0.7
/** What a paper is about by its title stands everywhere in it. */
const TITLED = 0.4
/** So much less than the things that a question names count what is done, and words by which it also asks. */
const importance = { subject: 1, action: 0.6, vague: 0.1 }
const LEAST_WEIGHT = -2

export interface Findings {
  /** The statements that bear on the question, the best first. */
  found: PaperStatement[]
  /** What the question names and the papers don't. */
  unknown: Term[]
  /** No statement speaks of all that the question names; there is one for each part of it. */
  isApart: boolean
}

/** Looks for an answer in what papers state. */
export function findStatements(
  { terms, ...wanted }: Wanted,
  statements: PaperStatement[],
): Findings {
  const isKnown = ({ pattern }: Term) =>
    statements.some(({ text, heading }) => pattern.test(text) || pattern.test(heading))
  const known = terms.filter(isKnown)
  const { hint } = wanted
  const isOpen =
    hint?.isEnough ||
    terms.every(({ kind }) => kind === 'vague' || (hint?.isNeeded && kind === 'action'))
  // "Where was it done?" names nothing, and is answered by its kind of sentence alone.
  if (hint && isOpen) {
    const telling = statements.filter(({ text }) => hint.isIn(text))
    const found = known.length
      ? rankStatements({ terms: known, ...wanted }, telling, 0)
      : telling.toSorted(byWeight)
    return { found, unknown: [], isApart: false }
  }
  const named = subjectsOf(terms)
  const subjects = named.filter((term) => known.includes(term))
  const unknown = named.filter((term) => !known.includes(term))
  // The little that is left of a question says nothing about it. What is done may be told in other words.
  const isLost = terms.some(({ kind }) => kind === 'subject') && unknown.length > subjects.length
  if (!known.length || isLost) return { found: [], unknown, isApart: false }
  const found = rankStatements({ terms: known, ...wanted }, statements)
  // What the whole paper is about goes without saying.
  const subject = abstractOf(statements).map(({ text }) => text)
  const isWhole = (statement: PaperStatement) =>
    subjects.every(({ pattern }) =>
      pattern.test([wordsOf(statement), statement.source.title, ...subject].join('\n')),
    )
  if (found.length && isWhole(found[0])) return { found, unknown, isApart: false }
  const parts = subjects.flatMap((term) =>
    rankStatements({ terms: [term], ...wanted }, statements).slice(0, 1),
  )
  return { found: [...new Set(parts)], unknown, isApart: parts.length > 1 }
}

type Wanted = Pick<Inquiry, 'terms' | 'role' | 'hint'>

const wordsOf = ({ text, heading, passage }: PaperStatement) => [text, heading, passage].join('\n')

/** The statements that speak of terms, the best first, without those that are far behind it. */
export function rankStatements(
  { terms, role, hint }: Wanted,
  statements: PaperStatement[],
  related = RELATED,
): PaperStatement[] {
  const isTitled = ({ pattern }: Term) =>
    statements.every(({ source }) => pattern.test(source.title))
  const weights = new Map(
    terms.map((term) => [term, rarityOf(term, statements) * (isTitled(term) ? TITLED : 1)]),
  )
  // At least one, where a few statements are ranked that have none of the terms.
  const whole = [...weights.values()].reduce((sum, weight) => sum + weight, 0) || 1
  const ranked = statements
    .map((statement) => {
      const isHinted = hint?.isIn(statement.text) === true
      const share =
        terms.reduce(
          (sum, term) =>
            sum +
            weights.get(term)! * presenceOf(term, statement, isHinted && hint?.mayLean === true),
          0,
        ) / whole
      const fit = Number(!role || statement.role === role) + Number(isHinted)
      return {
        statement,
        isHinted,
        share,
        score: share * 10 + fit * 2 + weightIn(statement) / 2,
      }
    })
    .filter(({ share }) => share >= related)
    .sort((one, other) => other.score - one.score)
  const most = Math.max(0, ...ranked.map(({ isHinted, share }) => (isHinted ? share : 0)))
  const isNeeded = most > 0 && hint?.isNeeded === true
  // The right kind of sentence may still speak of less than another one.
  const best = ranked.filter(({ isHinted, share }) => isHinted || (share > most && !isNeeded))
  return best
    .filter(({ score }) => score > best[0].score * COMPARABLE)
    .map(({ statement }) => statement)
}

/** A sentence that answers may be long, or lean on its neighbours. */
const weightIn = ({ weight }: PaperStatement): number =>
  weight > ASIDE ? Math.max(LEAST_WEIGHT, weight) : ASIDE

/** The rarer in the papers, the more a term says; 0 when none of them has it. */
function rarityOf({ pattern, kind }: Term, statements: PaperStatement[]): number {
  const speaking = statements.filter(({ text, heading }) => pattern.test(`${text}\n${heading}`))
  const rarity = speaking.length ? Math.log(1 + statements.length / speaking.length) : 0
  return rarity * importance[kind]
}

/** A sentence that gives a reason, as was asked for, may leave it to its neighbour to say of what. */
function presenceOf(
  { pattern }: Term,
  { text, heading, passage }: PaperStatement,
  mayLean: boolean,
): number {
  if (pattern.test(text)) return 1
  if (pattern.test(heading)) return 0.8
  return pattern.test(passage) ? (mayLean ? 0.6 : 0.3) : 0
}
