import { isUsualHeading } from '../extraction/paperHeadings'
import { answerSigns } from '../question/answerSigns'
import { isAskingWord, keysIn } from '../question/plainWords'
import { relatedTo } from '../question/relatedness'
import { countsOf } from './counts'
import type { Inquiry } from './inquiry'
import { fitOf, type Role } from './paperRoles'
import type { PaperStatement } from './paperStatements'

/**
 * What speaks for a statement as an answer, each from 0 to 1, and how much it counts. Learned from the answers of 2,700
 * questions to 160 papers.
 */
const WEIGHTS = {
  /** It has the words of the question, or others that mean the same. */
  words: 4,
  /** It is worded like the question. */
  wording: 1.2,
  /** The statement before it has the words. */
  before: 1.4,
  /** It is worded as answers to such questions are. */
  sign: 3,
  /** It has a number of what the question wants to know the number of. */
  counted: 2,
  weight: 0.1,
}

export type Marks = Record<keyof typeof WEIGHTS, number>

interface Ranked {
  statement: PaperStatement
  score: number
  /** How much of the question it has in its own words, from 0 to 1. */
  share: number
}

type Wanted = Pick<Inquiry, 'asked'>

/** Puts the statements first that most likely answer a question. */
export function rankStatements(
  { asked }: Wanted,
  statements: PaperStatement[],
): (Ranked & { marks: Marks })[] {
  const texts = statements.map(({ text }) => keysIn(text))
  const words = wordsOf(asked, texts)
  const subjectOf = memoised((heading) => (isUsualHeading(heading) ? [] : keysIn(heading)))
  const shares = texts.map((keys, index) =>
    matchOf(words, keys, subjectOf(statements[index].heading)),
  )
  const matches = ofBest(shares)
  const wordings = ofBest(likenessOfWording(asked.join(' '), statements))
  const signs = signsFor(asked)
  const countIn = countsOf(asked[0])
  return statements
    .map((statement, index) => {
      const before = statements[index - 1]
      const marks: Marks = {
        words: matches[index],
        wording: wordings[index],
        before: before?.opening === statement.opening ? matches[index - 1] : 0,
        sign: signShareOf(signs, statement.text),
        counted: countIn(statement.text),
        weight: Math.max(-1, statement.weight / 10),
      }
      return { statement, marks, score: scoreOf(marks), share: shares[index] }
    })
    .sort((one, other) => other.score - one.score)
}

/** "And the women?" asks for the same as the question before it. */
const signsFor = (asked: string[]): RegExp[] =>
  (asked.map(answerSigns).find(({ length }) => length) ?? []).map(
    (sign) => new RegExp(sign, `g${sign.flags}`),
  )

/** Findings, limits or aims are known by what they do in the paper, whatever they are about. */
export const rankByRole = (role: Role, statements: PaperStatement[]): Ranked[] =>
  statements
    .map((statement) => ({ statement, fit: fitOf(role, statement) }))
    .filter(({ statement, fit }) => fit > BESIDE && statement.weight > NOT_OWN)
    .map(({ statement, fit }) => ({
      statement,
      score: 0.7 * fit + 0.04 * statement.weight,
      share: 1,
    }))
    .sort((one, other) => other.score - one.score)

/** A statement fits a role more closely than only by the paragraph in which it stands. */
const BESIDE = 0.4
/** What weighs less tells of other works, or of the making of this one. */
const NOT_OWN = -5

const scoreOf = (marks: Marks): number =>
  Object.entries(WEIGHTS).reduce(
    (sum, [name, weight]) => sum + weight * marks[name as keyof Marks],
    0,
  )

const ofBest = (values: number[]): number[] => {
  const best = Math.max(...values) || 1
  return values.map((value) => value / best)
}

/** A word of the question. */
interface Word {
  /** How nearly another word means the same. */
  nearness: (other: string) => number
  /** The rarer it is in the paper, the more it says. */
  weight: number
}

/** Words by which one only asks, and those of earlier questions, say less. */
const ASKING = 0.5
const EARLIER = 0.4

function wordsOf(asked: string[], texts: string[][]): Word[] {
  const newest = new Set(keysIn(asked[0]))
  const words = [...new Set(asked.flatMap(keysIn))].map((key) => {
    const related = relatedTo(key)
    const nearness = memoised((other) => related(other) ** 1.5)
    const count = texts.reduce((sum, keys) => sum + nearest(nearness, keys), 0)
    const rarity = Math.log(1 + texts.length / (0.5 + count))
    const importance = (isAskingWord(key) ? ASKING : 1) * (newest.has(key) ? 1 : EARLIER)
    return { nearness, weight: rarity * importance }
  })
  const whole = words.reduce((sum, { weight }) => sum + weight, 0)
  return words.map(({ nearness, weight }) => ({ nearness, weight: weight / whole }))
}

/** The same words come up again and again. */
function memoised<Result>(compute: (text: string) => Result): (text: string) => Result {
  const known = new Map<string, Result>()
  return (text) => {
    if (!known.has(text)) known.set(text, compute(text))
    return known.get(text)!
  }
}

const nearest = (nearness: Word['nearness'], keys: string[]): number =>
  keys.reduce((best, key) => Math.max(best, nearness(key)), 0)

/** Who reads under "3.3 RippleNet" knows what the text is about without its name. */
const IN_HEADING = 0.5

const matchOf = (words: Word[], keys: string[], heading: string[] = []): number =>
  words.reduce((sum, { nearness, weight }) => {
    const best = Math.max(nearest(nearness, keys), IN_HEADING * nearest(nearness, heading))
    return sum + weight * best
  }, 0)

/** How many of the signs by which answers are known stand in a text; a second word for one says a little more. */
const signShareOf = (signs: RegExp[], text: string): number =>
  signs.reduce((sum, sign) => {
    const count = [...text.matchAll(sign)].length
    return sum + 1 - 0.5 ** count
  }, 0) / (signs.length || 1)

/** How much each statement is worded like the question: single characters and pairs of them, or else words. */
function likenessOfWording(question: string, statements: PaperStatement[]): number[] {
  const texts = statements.map(({ text }) => piecesOf(text))
  const length = texts.reduce((sum, pieces) => sum + pieces.length, 0) / texts.length
  const sums = texts.map(() => 0)
  for (const piece of new Set(piecesOf(question))) {
    const counts = texts.map((pieces) => pieces.filter((other) => other === piece).length)
    const holding = counts.filter(Boolean).length
    const rarity = Math.log(1 + (texts.length - holding + 0.5) / (holding + 0.5))
    counts.forEach((count, index) => {
      const spread = 0.6 * (1 + texts[index].length / length)
      sums[index] += (rarity * count * 2.2) / (count + spread)
    })
  }
  return sums
}

function piecesOf(text: string): string[] {
  const pieces: string[] = []
  for (const [run] of text.matchAll(/\p{Script=Han}+/gu)) {
    for (let at = 0; at < run.length; at++) {
      pieces.push(run[at])
      if (at) pieces.push(run.slice(at - 1, at + 1))
    }
  }
  return [...pieces, ...keysIn(text.replace(/\p{Script=Han}+/gu, ' '))]
}
