import type { Pair } from '../data/topics/topic'
import { withAbsence } from './absence'
import { translationsOf } from './dictionary'
import { areListed } from './demands'
import { isField, termsMeant, topicsMeant } from './meaning'
import { withoutLimits } from './namedLimits'
import type { Named } from './names'
import { isAsking, isDeed, isPeople, phrasesIn, type Phrase } from './phrases'
import { tellingWordsIn } from './plainWords'
import { roleOf } from './roles'
import { findAsked, type Meaning, type Term } from './topicTerms'
import { patternOfNames } from './wordPattern'

/** One thing that a question names. Only what the sample topics have a term for is of some kind. */
export interface Aspect extends Partial<Pick<Term, 'part' | 'kind'>>, Named<Meaning> {
  text: Pair
  question: string
  /** Those in which it is a term. */
  topics: Pair[]
  /** What works call it, in both languages where both are known. */
  names: string[]
  /** Finds it in a text. */
  pattern: RegExp
  /** All works of a field may treat it, and leave it unsaid. */
  isOfField: boolean
  /** The question is about cases without it. */
  isExcluded: boolean
  /** How the question puts what acts, where works look at the opposite: 停用二甲双胍. */
  opposite?: string
}

/** What becomes of the things that a question names: each is searched for, or left out. */
export interface Fates {
  aspects: Aspect[]
  /** They go with the field, whose works may leave them unsaid. */
  leftOut: Aspect[]
  /** The question names nothing new, and asks on about what was named before it. */
  asksOn?: boolean
}

/** The things that a question names, behind those `before` it in its conversation. */
export function fatesIn(question: string, before: Aspect[] = []): Fates {
  const asked = withoutLimits(question)
  const topics = topicsMeant([...before, ...findAsked(asked)])
  const names = findAsked(asked, topics).map((name) => translated(name, topics))
  const isKnown = (name: Named<Meaning>) => termsMeant(name, topics).length > 0
  const asMeant = (name: Named<Meaning>) => aspectOf(asked, name, topics)
  const known = names.filter(isKnown).map(asMeant).filter(isMeant)
  const isOfTopic = ({ meanings }: Named<Meaning>) =>
    meanings.some(({ topic }) => topics.includes(topic))
  // What acts on the others is what they are asked for, however common it is.
  const goesWithField = (phrase: Phrase) =>
    known.length + before.length > 0 &&
    (roleOf(asMeant(phrase)) !== 'approach' || known.some(({ part }) => part === 'approach')) &&
    phrase.telling.every(isOfTopic)
  const others = names.filter((name) => !isKnown(name))
  const phrases = phrasesIn(asked, others, names).filter((phrase) => !goesWithField(phrase))
  // "Cutting nitrogen" has nothing to do with mowing.
  const saysAbsence = ({ end, written }: Aspect) =>
    known.some(({ start, opposite }) => end < start && opposite?.startsWith(written))
  const aside = others.filter(
    (name) =>
      isOfTopic(name) &&
      !isAsking(name) &&
      !isDeed(asked, name) &&
      !phrases.some(({ start, end }) => start <= name.start && name.end <= end),
  )
  return withParts({
    aspects: [...known.filter((one) => !saysAbsence(one)), ...phrases.map(asMeant)],
    leftOut: aside.map(asMeant),
  })
}

/** What a topic knows only under its name in the other language: "pay", where it knows 薪酬. */
function translated(name: Named<Meaning>, topics: Pair[]): Named<Meaning> {
  const isKnown = name.meanings.some(({ topic }) => topics.includes(topic))
  if (isKnown || isAsking(name) || name.written.length < 2) return name
  const meanings = translationsOf(name.written).flatMap((translation) => {
    const [first, ...others] = findAsked(translation, topics)
    return others.length
      ? []
      : first.meanings.filter(({ topic, term }) => term && topics.includes(topic))
  })
  return meanings.length ? { ...name, meanings } : name
}

/**
 * What a name holds, or only says more closely, stands with it: "a heat wave | at flowering", "gamified | exercises",
 * 开花期|高温.
 */
function withParts({ aspects, leftOut }: Fates): Fates {
  const whole: Aspect[] = []
  for (const thing of [...aspects, ...leftOut].sort((one, other) => one.start - other.start)) {
    const last = whole.at(-1)
    const between = last?.question.slice(last.end, thing.start)
    const isHead =
      /^ ?$/.test(between ?? ',') &&
      /approach|subject/.test(last?.part ?? '') &&
      leftOut.includes(thing) &&
      !isPeople(thing)
    const isHeld =
      /^(?: \w{2,3})? ?$/.test(between ?? ',') &&
      last?.text !== thing.text &&
      last?.text.some((name) => name.includes(thing.written))
    const isBegun = between === '' && last?.kind && thing.text[1].startsWith(last.written.slice(-2))
    if (last?.kind && (isHead || isHeld || isBegun)) {
      const written = last.question.slice(last.start, thing.end)
      const { start } = last
      whole[whole.length - 1] = { ...(isBegun ? thing : last), start, end: thing.end, written }
    } else whole.push(thing)
  }
  return {
    aspects: whole.filter((thing) => !leftOut.includes(thing)),
    leftOut: whole.filter((thing) => leftOut.includes(thing)),
  }
}

/** 安全性 is a thing only where no other takes its part, as 准确率 does, or both are listed. */
const isMeant = (one: Aspect, _: number, all: Aspect[]): boolean =>
  !isAsking(one) ||
  !all.some((other) => other.part === one.part && !isAsking(other) && !areListed(one, other))

export const aspectsOf = (question: string): Aspect[] => fatesIn(question).aspects

/** The names of all that a question in everyday language speaks of. Works in its own words come first. */
export const namesIn = (question: string): string[][] => [
  ...aspectsOf(question).map(({ names }) => names),
  ...tellingWordsIn(question).map((word) => [word]),
]

/** What things of several questions are in the topic that they have in common. */
export function together(things: Aspect[]): Aspect[] {
  const topics = topicsMeant(things)
  return things.map((thing) => aspectOf(thing.question, thing, topics))
}

/** What else might act is a thing of its own, although all works of a field may speak of it. */
const COMPARED = /(?:\b(?:than|versus|vs\.?)|比) ?$/i
const DENIAL = /(?:(?<!有)没有?|无|\b(?:without |not |non-?))$/i

/** A thing as some topics have it: as one of their terms, or else as it is written. */
function aspectOf(question: string, name: Named<Meaning>, topics: Pair[]): Aspect {
  const { start, end, written, meanings } = name
  const before = question.slice(0, start)
  const terms = termsMeant(name, topics)
  const names = terms.length
    ? [...new Set(terms.flatMap((term) => term.names))]
    : [written, ...translationsOf(written).filter(({ length }) => written.length > 1 || length > 3)]
  const [part] = terms.map((term) => term.part)
  const isCause = roleOf({ part, meanings, question, start, end }) === 'approach'
  const isAct = isCause || part === 'approach'
  const asked = withAbsence(question, start, end)
  const isOpposite = meanings.some(
    ({ term, isOpposite }) => term && term === terms[0] && isOpposite,
  )
  // What acts is asked for itself: not all works on 数字金融 treat 数字人民币.
  const isNarrower = isCause && part === 'keyword' && !names.includes(written)
  return {
    ...{ start, end, written, meanings, question, names, part },
    text: terms[0]?.text ?? [written, written],
    kind: terms[0]?.kind,
    topics: terms.map(({ topic }) => topic),
    pattern: patternOfNames(names),
    isOfField: terms.some((term) => isField(term.part)) && !isNarrower && !COMPARED.test(before),
    // What no topic knows can't be kept out of the works: "without bruising".
    isExcluded: terms.length > 0 && !isAct && part !== 'subject' && DENIAL.test(before),
    opposite: isAct && terms.length && isOpposite === (asked === written) ? asked : undefined,
  }
}
