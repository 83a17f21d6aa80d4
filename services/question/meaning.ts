import { isChinese } from '../../render/core/text/printedText'
import type { Pair } from '../data/topics/topic'
import type { Named } from './names'
import { isAsking, isTelling } from './phrases'
import { isAskingWord } from './plainWords'
import type { Meaning, Term } from './topicTerms'

/** A topic that knows less of what is named, on average, knows but a word of many: "human faces" are no crystal faces. */
const LEAST_FIT = 0.25

/** A work treats one topic: names are meant as in the one that knows most of them. Several words tell more than one. */
export function topicsMeant(names: Named<Meaning>[]): Pair[] {
  const fits = new Map<Pair, number>()
  // Two names of one term tell hardly more than one does, but they don't speak against the topic.
  const counted = new Set<Pair>()
  for (const { written, meanings } of names.filter((name) => !isAsking(name))) {
    const telling = written.split(/[\s-]/).filter((word) => !isAskingWord(word))
    const words = isChinese(written) ? Math.max(1, written.length / 2.5) : telling.length
    for (const topic of new Set(meanings.map((meaning) => meaning.topic))) {
      const [best] = meanings
        .filter((one) => one.topic === topic && !(one.term && counted.has(one.term.text)))
        .sort((one, other) => other.weight - one.weight)
      if (best?.term) counted.add(best.term.text)
      fits.set(topic, (fits.get(topic) ?? 0) + (best ? best.weight * words : LEAST_FIT))
    }
  }
  const best = Math.max(...fits.values())
  const least = LEAST_FIT * names.filter(isTelling).length
  return [...fits].flatMap(([topic, fit]) =>
    fit === best && (fit >= least || knowsRelation(topic, names)) ? [topic] : [],
  )
}

/** Whether a topic knows what acts and on what, whoever else or wherever else it is asked for. */
function knowsRelation(topic: Pair, names: Named<Meaning>[]): boolean {
  const isOfTopic = (meaning: Meaning) => meaning.topic === topic
  const others = names.filter(
    (name) => !isChinese(name.written) && isTelling(name) && !name.meanings.some(isOfTopic),
  )
  // "Potassium | citrate" is something else than potassium.
  const isWhole = ({ start, end }: Named<Meaning>) =>
    !others.some((other) => other.start === end + 1 || other.end === start - 1)
  const known = names.filter(isWhole).flatMap(({ meanings }) => meanings.filter(isOfTopic))
  return (['approach', 'subject'] as const).every((part) =>
    known.some(({ term }) => term?.part === part),
  )
}

/**
 * What a name stands for in some topics. It may be a treatment and the field that has it: the more precise one is meant.
 * A group of people may be what all works of a field look at.
 */
export function termsMeant({ written, meanings }: Named<Meaning>, topics: Pair[]): Term[] {
  const terms = meanings.flatMap(({ topic, term }) => (term && topics.includes(topic) ? term : []))
  const [first] = terms
  if (!first || (first.part === 'setting' && !isCalled(first, written))) return terms
  const closest = terms.filter(
    ({ part }) => part === first.part || (isField(part) && isField(first.part)),
  )
  return closest.sort(
    (one, other) => Number(isCalled(other, written)) - Number(isCalled(one, written)),
  )
}

export const isField = (part: Term['part']): boolean => part === 'name' || part === 'keyword'
const isCalled = ({ names }: Term, written: string): boolean => names.includes(written)
