import type { Inquiry } from './inquiry'
import { ASIDE, isConclusion, type PaperStatement } from './paperStatements'
import { isNamed, speaksOf, type Term } from './terms'

/** So much of what an answer should have must be there. */
const RELATED = 0.3
/** So many are worth a look; behind them one that fits so much worse than the best says nothing more. */
const ALWAYS = 4
const COMPARABLE = 0.5
/** The little that is left of a question says nothing about it. */
const LEFT = 0.35

/** How much it counts where a sentence has the kind of answer that is wanted, or its role. */
const HINT = 0.7
const ROLE = 1

export interface Findings {
  /** The statements that bear on the question, the best first. */
  found: PaperStatement[]
  /** What the question names and the papers don't. */
  unknown: Term[]
}

type Wanted = Pick<Inquiry, 'terms'> & Partial<Pick<Inquiry, 'role' | 'hints'>>

/** Looks for an answer in what papers state. */
export function findStatements(
  { terms, role, hints = [] }: Wanted,
  statements: PaperStatement[],
): Findings {
  const texts = statements.map(({ text, heading }) => `${text}\n${heading}`)
  const known = terms.filter((term) => texts.some((text) => speaksOf(term, text)))
  const unknown = terms.filter((term) => isNamed(term) && !known.includes(term))
  const isTold = hints.some(({ isIn }) => statements.some(({ text }) => isIn(text)))
  const isOpen = !known.some(isNamed) && !role && !isTold && (hints.length > 0 || !known.length)
  const isLost =
    importanceOf(known) < importanceOf([...known, ...unknown]) * LEFT &&
    !hints.some(({ isEnough }) => isEnough)
  if (isOpen || isLost) return { found: [], unknown }
  return { found: rankStatements({ terms: known, role, hints }, statements), unknown }
}

const importanceOf = (terms: Term[]): number =>
  terms.reduce((sum, { importance }) => sum + importance, 0)

/** Something that an answer should have, and how much of it a statement has, from 0 to 1. */
interface Sign {
  importance: number
  presenceIn: (statement: PaperStatement) => number
}

/** The statements that have most of what is wanted, the best first, without those that are far behind it. */
export function rankStatements(
  { terms, role, hints = [] }: Wanted,
  statements: PaperStatement[],
  related = RELATED,
): PaperStatement[] {
  const signs: Sign[] = [
    ...terms.map((term) => ({
      importance: term.importance,
      presenceIn: (statement: PaperStatement) => presenceOf(term, statement),
    })),
    ...hints.map(({ isIn }) => ({
      importance: HINT,
      presenceIn: ({ text }: PaperStatement) => Number(isIn(text)),
    })),
  ]
  if (role) {
    signs.push({ importance: ROLE, presenceIn: (statement) => presenceOfRole(role, statement) })
  }
  const shares = sharesOf(signs, statements)
  const ranked = statements
    .map((statement, index) => ({
      statement,
      share: shares[index],
      score: shares[index] * 20 + weightIn(statement),
    }))
    .filter(({ share }) => share >= related)
    .sort((one, other) => other.score - one.score)
  return withoutRepeated(
    ranked
      .filter(({ share }, index) => index < ALWAYS || share > ranked[0].share * COMPARABLE)
      .map(({ statement }) => statement),
  )
}

/** How much each statement has of all signs together. The rarer a sign is, the more it says. */
function sharesOf(signs: Sign[], statements: PaperStatement[]): number[] {
  const sums = statements.map(() => 0)
  let whole = 0
  for (const { importance, presenceIn } of signs) {
    const presences = statements.map(presenceIn)
    const count = presences.filter((presence) => presence >= 0.5).length
    const weight = count ? importance * Math.log(1 + statements.length / count) : 0
    whole += weight
    presences.forEach((presence, index) => (sums[index] += presence * weight))
  }
  return sums.map((sum) => sum / (whole || 1))
}

function presenceOf({ pattern, near }: Term, { text, heading, passage }: PaperStatement): number {
  if (pattern.test(text)) return 1
  if (pattern.test(heading)) return 0.7
  if (near?.test(text)) return 0.5
  return pattern.test(passage) ? 0.2 : 0
}

const LEAST_WEIGHT = -2
/** A sentence that answers may be long, or lean on its neighbours. */
const weightIn = ({ weight }: PaperStatement): number =>
  weight > ASIDE ? Math.max(LEAST_WEIGHT, weight) : ASIDE

const advising =
  /\b(?:should|recommend\w*|implications?|polic(?:y|ies)|practi(?:ce|cal|tioners?)|can help|could help|useful|worth|good reasons?|therefore)\b|建议|应当|应该|启示|意义|有助于|价值|可以为|因此/i

/** Papers say at their end what their findings are good for. */
function presenceOfRole(role: NonNullable<Inquiry['role']>, statement: PaperStatement): number {
  if (role !== 'use') return Number(statement.role === role)
  const { heading, chapter, text } = statement
  const isConcluding = statement.role !== 'limit' && [heading, chapter].some(isConclusion)
  return isConcluding ? (advising.test(text) ? 1 : 0.5) : 0
}

/** Conclusions often repeat what the abstract says. */
function withoutRepeated(ranked: PaperStatement[]): PaperStatement[] {
  const told = new Set<string>()
  return ranked.filter(({ text }) => {
    const pairs = pairsIn(text)
    const isRepeated = pairs.filter((pair) => told.has(pair)).length > pairs.length / 2
    if (!isRepeated) for (const pair of pairs) told.add(pair)
    return !isRepeated
  })
}

/** Each word with the one behind it. */
function pairsIn(text: string): string[] {
  const words =
    text.toLowerCase().match(/\p{Script=Han}|[\p{L}\d]+?(?=\p{Script=Han}|[^\p{L}\d]|$)/gu) ?? []
  return words.slice(1).map((word, index) => `${words[index]} ${word}`)
}
