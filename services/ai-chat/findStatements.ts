import type { Inquiry } from './inquiry'
import { fitOf } from './paperRoles'
import type { PaperStatement } from './paperStatements'
import { isNamed, isThing, type Term } from '../question/terms'

/** How much it counts in the order of the answers that a sentence has all things that are asked about … */
const THINGS = 24
/** … that it has the kind of answer that is wanted, or plays the role that is asked for, as the findings do … */
const SIGN = 16
const ROLE = 20
/** … and its other words, which say less. */
const MINOR = 7
const EARLY = 3

/** A sentence that has so much of the things answers the question, and one with this much comes near it. */
const ENOUGH = 0.6
const RELATED = 0.3
/** One that is so far behind the best says nothing more. */
const FAR_BEHIND = 14

export interface Findings {
  /** The statements that bear on the question, the best first. */
  found: PaperStatement[]
  /** Whether one of them has most of what is asked, and doesn't only come near to it. */
  isAnswer: boolean
  /** What the question names and the papers don't. */
  unknown: Term[]
}

type Wanted = Pick<Inquiry, 'terms' | 'sign' | 'role'>

/** Looks for an answer in what papers state. */
export function findStatements(wanted: Wanted, statements: PaperStatement[]): Findings {
  const isIn = (least: number) => (term: Term) =>
    statements.some((one) => presenceOf(term, one) > least)
  const known = wanted.terms.filter(isIn(BESIDE))
  const unknown = wanted.terms.filter((term) => isNamed(term) && !known.includes(term))
  // Without one of its things, a question still asks something where another is left.
  if (unknown.length && !known.some(isThing)) return { found: [], isAnswer: false, unknown }
  const ranked = rankStatements({ ...wanted, terms: known }, statements)
  const isWhole = wanted.role !== undefined || wanted.terms.filter(isThing).every(isIn(NEARLY))
  return { ...ranked, isAnswer: ranked.isAnswer && isWhole, unknown }
}

/** The statements that have most of what is wanted, without those that are far behind the best. */
export function rankStatements(
  { terms, sign, role }: Wanted,
  statements: PaperStatement[],
  least = RELATED,
): Omit<Findings, 'unknown'> {
  const told = role === 'whole' ? undefined : role
  const things = terms.filter(told ? isNamed : isThing)
  const main = things.length || told ? things : terms
  const shares = sharesOf(main, statements)
  const minor = terms.filter((term) => !main.includes(term))
  const others = sharesOf(minor, statements)
  const ranked = statements
    .map((statement, index) => {
      const share = shares[index]
      const isTelling = !sign || sign.test(statement.text)
      const fit = told ? fitOf(told, statement) : 0
      return {
        ...{ statement, index, share, isTelling },
        isMet: fit > BESIDE || (isTelling && (!told || sign !== undefined)),
        score:
          share * THINGS +
          Number(isTelling) * SIGN +
          fit * ROLE +
          others[index] * MINOR +
          earlinessOf(main, statement) * EARLY +
          statement.weight,
      }
    })
    .filter(({ share, isMet }) => share > least || (isMet && (told || !main.length)))
    .sort((one, other) => other.score - one.score)
  const near = ranked.filter(({ score }) => score > ranked[0].score - FAR_BEHIND)
  const isAnswer = ({ share, isMet }: (typeof ranked)[0]) =>
    isMet && (!main.length || share >= ENOUGH)
  // Where some have the number or the reason that is asked for, others at most tell what it is about.
  const telling = told ? [] : near.filter(({ isTelling }) => isTelling)
  const best = telling.some(isAnswer) ? telling : [...telling, ...near]
  const found = best.flatMap(({ statement, index, share, isTelling }) => {
    const before = statements[index - 1]
    const leans = sign && isTelling && share < ENOUGH && before?.opening === statement.opening
    return leans ? [before, statement] : [statement]
  })
  return { found: withoutRepeated(found), isAnswer: near.some(isAnswer) }
}

/** What a sentence is about stands at its beginning. */
function earlinessOf(terms: Term[], { text }: PaperStatement): number {
  const places = terms.map(({ pattern }) => text.search(pattern)).filter((place) => place >= 0)
  return places.length ? 1 - Math.min(...places) / text.length : 0
}

/** How much each statement has of all terms together. The rarer a term is, the more it says, or is missed. */
function sharesOf(terms: Term[], statements: PaperStatement[]): number[] {
  const sums = statements.map(() => 0)
  let whole = 0
  for (const term of terms) {
    const presences = statements.map((statement) => presenceOf(term, statement))
    const count = presences.filter((presence) => presence === 1).length
    const weight =
      term.importance * Math.log(1 + statements.length / (count || Math.sqrt(statements.length)))
    whole += weight
    presences.forEach((presence, index) => (sums[index] += presence * weight))
  }
  return sums.map((sum) => sum / (whole || 1))
}

/** So much says a word that means nearly the same, and what stands in the neighbouring sentences. */
const NEARLY = 0.5
const BESIDE = 0.35

function presenceOf({ pattern, near }: Term, statement: PaperStatement): number {
  const { text, heading, opening, passage } = statement
  if (pattern.test(text)) return 1
  if (pattern.test(heading)) return 0.8
  if (near?.test(text) || near?.test(heading)) return NEARLY
  return pattern.test(opening) || pattern.test(passage) ? BESIDE : 0
}

/** Conclusions often repeat what the abstract says. */
function withoutRepeated(statements: PaperStatement[]): PaperStatement[] {
  const told = new Set<string>()
  return statements.filter(({ text }) => {
    const pairs = pairsIn(text)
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
