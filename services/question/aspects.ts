import type { Pair } from '../data/topics/topic'
import { withoutLimits } from './namedLimits'
import { isAskingWord, isPlainWord, tellingWordsIn } from './plainWords'
import { isUnheard, termsWith, thingsIn, topicsMeant, type Thing } from './things'
import type { Term } from './topicTerms'
import { patternOfNames } from './wordPattern'
import { wordsIn, type Place, type Word } from './words'

/** One thing that a question names. Only terms that the sample topics know play a part in it. */
export interface Aspect extends Partial<Pick<Term, 'part' | 'kind'>>, Place {
  text: Pair
  question: string
  /** What it stands for, if only in topics that the question isn't about. */
  terms: Term[]
  /** Those in which it is a term. */
  topics: Pair[]
  /** What works call it, in both languages where both are known. */
  names: string[]
  /** Finds it in a text. */
  pattern: RegExp
  /** The question is about cases without it. */
  isExcluded: boolean
  /** All works of a field may treat it, and leave it unsaid. */
  isOfField: boolean
  /** No work on the subject speaks of it by this name. */
  isUnheard: boolean
}

/** What becomes of the things that a question names: each is searched for, or left out. */
export interface Fates {
  aspects: Aspect[]
  leftOut: Aspect[]
  /** There are works on these, but none that treats what is searched for as well. */
  apart?: Aspect[]
  /** It names nothing itself and asks on about what was named before it. */
  asksOn?: boolean
}

const DENIAL = /(?:(?<!有)没有|无|\b(?:without |non-?))$/i

/** A thing as the topics know it that a question is about. */
interface Read extends Thing {
  terms: Term[]
  isOfField: boolean
}

/** The things that a question names, behind those `before` it in its conversation. */
export function fatesIn(question: string, before: Aspect[] = []): Fates {
  const asked = withoutLimits(question)
  const things = thingsIn(asked)
  const topicsBefore = before.flatMap(({ topics }) => topics)
  const meant = topicsMeant(things, topicsBefore)
  const meantBy = ({ meanings }: Thing) => meanings.filter(({ topic }) => meant.includes(topic))
  const isSure = things.some((thing) => meantBy(thing).some(({ term }) => term))
  const read = things.map((thing): Read => {
    const own = meantBy(thing)
    const terms = own.flatMap(({ term }) => term ?? [])
    // 碳 in 碳税 is a part of something else.
    const isAlone = !things.some(({ start, end }) => start === thing.end || end === thing.start)
    const isPart = isSure && own.length > 0 && !terms.length && isAlone && !isPlain(thing, asked)
    const meaning = isPart ? termsWith(thing, meant) : terms
    return { ...thing, isOfField: own.length > 0, terms: closest(meaning) }
  })
  if (isElsewhere(read, asked, meant)) for (const thing of read) thing.terms = []
  const known = read.filter((thing) => thing.terms.length && !isOnlySaid(thing, read))
  // What many other fields apply tells none, but is asked about all the same: "exercise" beside dementia.
  const isStrange = ({ isOfField, meanings, start, end }: Read) =>
    !isOfField &&
    !before.length &&
    known.length < 2 &&
    meanings.some(({ term }) => term?.part === 'approach') &&
    isNamed(asked.slice(start, end))
  const named = read.filter(
    (thing) => known.includes(thing) || !isPlain(thing, asked) || isStrange(thing),
  )
  const isSought = (thing: Read) => known.includes(thing) || isMissing(thing, read, asked)
  const told = named.map((thing) => {
    const aspect = aspectOf(thing, isSought(thing) ? known : read, asked)
    const written = asked.slice(thing.start, thing.end)
    return { ...aspect, isUnheard: isUnheard(written, thing.terms, meant) }
  })
  const sought = told.filter((_, index) => isSought(named[index]))
  const aspects = sought.filter((aspect, index) => !isRepeated(aspect, index, sought))
  const leftOut = told.filter(
    (aspect) => !sought.includes(aspect) || (!aspects.includes(aspect) && aspect.isUnheard),
  )
  return { aspects, leftOut }
}

export const aspectsOf = (question: string): Aspect[] => fatesIn(question).aspects

/** Works that speak of none of several things by its name treat something else: 免耕 and 土壤 aren't what 绿色生产技术 is about. */
function isElsewhere(all: Read[], question: string, topics: Pair[]): boolean {
  const named = all.filter((thing) => !isPlain(thing, question))
  return (
    named.length > 1 &&
    named.every(({ start, end, terms }) => isUnheard(question.slice(start, end), terms, topics))
  )
}

/**
 * A name may stand for a treatment and for the field that has it: the more precise one is meant. A group of people may be
 * what all works of a field look at.
 */
const closest = (terms: Term[]): Term[] =>
  terms[0]?.part === 'setting' ? terms : terms.filter(({ part }) => part === terms[0].part)

/** Words that go with many things name one only where nothing else takes its part: 安全性 beside 强化学习. */
const isOnlySaid = ({ isPlain, terms }: Read, all: Read[]): boolean =>
  isPlain &&
  terms[0].part !== 'keyword' &&
  all.some((one) => !one.isPlain && one.terms[0]?.part === terms[0].part)

/** Two names may mean the same term, and a term may hold another name: "heat stress at flowering". */
function isRepeated(aspect: Aspect, index: number, all: Aspect[]): boolean {
  const { text, topics, question, start, end, isExcluded } = aspect
  if (all.findIndex((one) => one.text === text) < index) return true
  if (isExcluded) return false
  const written = patternOfNames([question.slice(start, end)])
  return all.some(
    (one) =>
      one.text !== text &&
      one.part !== 'name' &&
      one.part !== 'keyword' &&
      one.topics.some((topic) => topics.includes(topic)) &&
      one.text.some((name) => written.test(name)),
  )
}

/** "Pick up" is a name somewhere, but only of plain words. */
const isPlain = (thing: Thing, question: string): boolean =>
  thing.isPlain || !isNamed(question.slice(thing.start, thing.end))

const isNamed = (written: string): boolean =>
  !isPlainWord(written) && !wordsIn(written, isPlainWord).every(({ text }) => isPlainWord(text))

/** Whether works would have to speak of a thing that is no term. */
function isMissing(thing: Read, all: Read[], question: string): boolean {
  const { end, isOfField, meanings } = thing
  const known = all.filter(({ terms }) => terms.length)
  if (isOfField && known.length) return false
  if (new Set(known.map(({ terms }) => terms[0])).size < 2) return true
  // Beside two things of a work, a question tells its circumstances: in other clauses, or in words that go with other
  // fields, without being one of their terms.
  const clauseOf = (place: Place) =>
    question.slice(0, place.end).split(/[，。；！？,;!?]|\. /).length
  if (!known.some((one) => clauseOf(one) === clauseOf(thing))) return false
  const isOther = meanings.some(({ term }) => term)
  // What stands right before a thing makes it another one: 钠|离子|电池, "flu vaccine".
  const tellsWhich = all.some(
    (one) => one.start >= end && !one.isPlain && /^[ -]?$/.test(question.slice(end, one.start)),
  )
  // 术后 only tells when.
  const tellsWhen = /[前后]$/.test(question.slice(thing.start, end))
  return !meanings.length || isOther || (tellsWhich && !tellsWhen)
}

function aspectOf(thing: Read, known: Place[], question: string): Omit<Aspect, 'isUnheard'> {
  const { terms, meanings } = thing
  const { start, end } = terms.length ? thing : phraseAt(question, thing, known)
  const written = question.slice(start, end)
  // Of a part of a term's name only the whole is sought.
  const others = terms.length ? thing.names.slice(0, 1) : thing.names
  const names = [...new Set([...terms.flatMap((term) => term.names), ...others])]
  return {
    ...{ start, end, question, names },
    terms: terms.length ? terms : meanings.flatMap(({ term }) => term ?? []),
    text: terms[0]?.text ?? [written, written],
    kind: terms[0]?.kind,
    part: terms[0]?.part ?? meanings.find(({ term }) => term)?.term?.part,
    topics: terms.map(({ topic }) => topic),
    pattern: patternOfNames(names),
    isExcluded: DENIAL.test(question.slice(0, start)),
    isOfField: !terms.length || terms.some(({ part }) => part === 'name' || part === 'keyword'),
  }
}

/** The names of all that a question in everyday language speaks of. Works in its own words come first. */
export const namesIn = (question: string): string[][] => [
  ...aspectsOf(question).map(({ names }) => names),
  ...tellingWordsIn(question).map((word) => [word]),
]

/** The dictionary has 有什么 and 多大年纪 too. */
const QUESTION = /什么|怎[么样]|哪|多[少大]|[吗呢]$/

/** With the words beside it by which nobody asks: "dark matter", "honey bees recognise faces". */
function phraseAt(question: string, { start, end }: Place, known: Place[]): Place {
  const isAsking = (word?: Word) => !word || isAskingWord(word.text) || QUESTION.test(word.text)
  const words = wordsIn(question, isPlainWord).filter((word, index, all) => {
    // Nobody asks by the second word of "intermittent fasting" and "shift workers".
    const isNoun =
      /[a-z](?:ing|ers)$/.test(word.text) && !isAsking(all[index - 1]) && isAsking(all[index + 1])
    const isKnown = known.some((one) => one.start < word.end && word.start < one.end)
    return (isNoun || !isAsking(word)) && !isKnown
  })
  const isBeside = (from: number, to: number) =>
    from <= to && /^[\s-]*$/.test(question.slice(from, to))
  for (const word of words) if (isBeside(end, word.start)) end = word.end
  for (const word of words.reverse()) if (isBeside(word.end, start)) start = word.start
  return { start, end }
}
