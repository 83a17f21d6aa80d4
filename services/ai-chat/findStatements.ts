import type { Inquiry } from './inquiry'
import { fitOf } from './paperRoles'
import type { PaperStatement } from './paperStatements'
import { isNamed, isThing, type Term } from '../question/terms'

/** So much of what an answer should have must be there. */
const RELATED = 0.4
/** One that fits so much worse than the best says nothing more. */
const COMPARABLE = 0.6
/** A sentence that has so much of all that is asked answers it. */
const ENOUGH = 0.6
/** One that has less than this, where none has enough and no role is asked for, only shares a word with it. */
const NEAR = 0.52
/** What stands in more sentences than this says nothing about the rest of a question. */
const COMMON = 0.1

/** How much it counts that a sentence plays the role that is asked for, as the findings or the limits do … */
const ROLE = 1.2
/** … that it has the kind of answer that is wanted … */
const HINT = 0.8
/** … and that it has words together as they were asked. */
const PHRASE = 0.4

export interface Findings {
  /** The statements that bear on the question, the best first. */
  found: PaperStatement[]
  /** What the question names and the papers don't. */
  unknown: Term[]
  /** Whether the best statement has most of what is asked, and not only comes nearest to it. */
  isAnswer: boolean
}

type Wanted = Pick<Inquiry, 'terms' | 'hints' | 'role'> &
  Partial<Pick<Inquiry, 'context' | 'phrases'>>

/** Looks for an answer in what papers state. */
export function findStatements(wanted: Wanted, statements: PaperStatement[]): Findings {
  const { terms, hints, role } = wanted
  const countOf = (term: Term) => statements.filter((one) => presenceOf(term, one) > BESIDE).length
  const known = terms.filter((term) => countOf(term) > 0)
  const unknown = terms.filter((term) => isNamed(term) && !known.includes(term))
  const isTold = hints.some((hint) => statements.some((one) => hint(one) > 0))
  const isCommon = (term: Term) => countOf(term) > Math.max(3, statements.length * COMMON)
  // Without one of its things, a question still asks something where two others are left, or a number of one.
  const left = known.filter((term) => isNamed(term) && !isCommon(term)).length
  const isAsked = unknown.length
    ? left > (role || isTold ? 0 : 1)
    : role || isTold || known.some((term) => !hints.length || isThing(term))
  if (!isAsked) return { found: [], unknown, isAnswer: false }
  // What only has some of the words by which people ask is no answer.
  const isVague = !role && !hints.length && !known.some(isThing)
  const least = isVague ? ENOUGH : RELATED
  const ranked = rankStatements({ ...wanted, terms: known }, statements, least)
  const isAnswer = ranked.some(({ share }) => share >= ENOUGH)
  const found = isAnswer || role ? ranked : ranked.filter(({ share }) => share >= NEAR)
  return { found: found.map(({ statement }) => statement), unknown, isAnswer }
}

/** Something that an answer should have, and how much of it a statement has, from 0 to 1. */
interface Sign {
  importance: number
  presenceIn: (statement: PaperStatement) => number
}

const signOf = (term: Term): Sign => ({
  importance: term.importance,
  presenceIn: (statement) => presenceOf(term, statement),
})

/** What an answer should have, what it must have, and what only chooses among answers. */
function signsOf({ terms, hints, role, phrases = [], context = [] }: Wanted) {
  const roles: Sign[] =
    role && role !== 'whole'
      ? [{ importance: ROLE, presenceIn: (statement) => fitOf(role, statement) }]
      : []
  const named = terms.filter(isNamed)
  // Words by which people also ask matter where nothing has a name of its own: "the accuracy reached".
  const main = roles.length ? named : named.length ? terms.filter(isThing) : terms
  const needed = [
    ...main.map(signOf),
    ...roles,
    ...hints.map((presenceIn) => ({ importance: HINT, presenceIn })),
    ...phrases.map((phrase) => ({
      importance: PHRASE,
      presenceIn: ({ text }: PaperStatement) => Number(phrase.test(text)),
    })),
  ]
  return {
    main,
    needed,
    // Neighbours of what was sought may speak of something else, and numbers stand for other things, too.
    isMet: (statement: PaperStatement) => {
      const has = ({ presenceIn }: Sign) => presenceIn(statement) > BESIDE
      if (roles.length) return roles.some(has)
      if (!named.length && hints.length) return hints.some((hint) => hint(statement) > 0)
      return (
        needed.some(has) && (!named.length || named.some((term) => presenceOf(term, statement) > 0))
      )
    },
    minor: [...terms.filter((term) => !main.includes(term)), ...context].map(signOf),
  }
}

interface Ranked {
  statement: PaperStatement
  /** How much it has of what is wanted, from 0 to 1. */
  share: number
}

/** How much shares count in the order of the answers, beside the weight of a sentence. */
const SHARE = 28
const MINOR = 9
const EARLY = 3
/** What is so much worse than the best says nothing more. */
const FAR_BEHIND = 13

/** The statements that have most of what is wanted, the best first, without those that are far behind it. */
export function rankStatements(
  wanted: Wanted,
  statements: PaperStatement[],
  related = RELATED,
): Ranked[] {
  const { main, needed, isMet, minor } = signsOf(wanted)
  const shares = sharesOf(needed, statements)
  const others = sharesOf(minor, statements)
  const ranked = statements
    .map((statement, index) => ({
      statement,
      share: shares[index],
      score:
        shares[index] * SHARE +
        others[index] * MINOR +
        earlinessOf(main, statement) * EARLY +
        statement.weight,
    }))
    .filter(({ statement, share }) => share >= related && isMet(statement))
    .sort((one, other) => other.score - one.score)
  if (!ranked.length) return []
  const [best] = ranked
  const most = Math.max(...ranked.map(({ share }) => share))
  // Where one has the number or the reason that is asked for, others without it are no answers.
  const hints = wanted.hints.filter((hint) => hint(best.statement) > 0)
  return withoutRepeated(
    ranked.filter(
      ({ statement, share, score }) =>
        share >= most * COMPARABLE &&
        score > best.score - FAR_BEHIND &&
        hints.every((hint) => hint(statement) > 0),
    ),
  )
}

/** What a sentence is about stands at its beginning. */
function earlinessOf(terms: Term[], { text }: PaperStatement): number {
  const places = terms.map(({ pattern }) => text.search(pattern)).filter((place) => place >= 0)
  return places.length ? 1 - Math.min(...places) / text.length : 0
}

/** How much each statement has of all signs together. The rarer a sign is, the more it says, or is missed. */
function sharesOf(signs: Sign[], statements: PaperStatement[]): number[] {
  const sums = statements.map(() => 0)
  let whole = 0
  for (const { importance, presenceIn } of signs) {
    const presences = statements.map(presenceIn)
    const count = presences.filter((presence) => presence === 1).length
    const weight =
      importance * Math.log(1 + statements.length / (count || Math.sqrt(statements.length)))
    whole += weight
    presences.forEach((presence, index) => (sums[index] += presence * weight))
  }
  return sums.map((sum) => sum / (whole || 1))
}

/** So much says what stands in the neighbouring sentences. */
const BESIDE = 0.35

function presenceOf({ pattern, near }: Term, statement: PaperStatement): number {
  const { text, heading, opening, passage } = statement
  if (pattern.test(text)) return 1
  if (pattern.test(heading)) return 0.8
  if (near?.test(text) || near?.test(heading)) return 0.5
  return pattern.test(opening) || pattern.test(passage) ? BESIDE : 0
}

/** Conclusions often repeat what the abstract says. */
function withoutRepeated(ranked: Ranked[]): Ranked[] {
  const told = new Set<string>()
  return ranked.filter(({ statement }) => {
    const pairs = pairsIn(statement.text)
    const isRepeated = pairs.filter((pair) => told.has(pair)).length > pairs.length / 2
    if (!isRepeated) for (const pair of pairs) told.add(pair)
    return !isRepeated
  })
}

/** Each word with the one behind it. */
function pairsIn(text: string): string[] {
  const words = text.toLowerCase().match(/\p{Script=Han}|[a-z\d]+/gu) ?? []
  return words.slice(1).map((word, index) => `${words[index]} ${word}`)
}
