import { topics } from '../data/samplePapers'
import type { Pair } from '../data/topics/topic'
import { isChinese } from '../../render/core/text/printedText'
import { isProperName, translationsOf } from './dictionary'
import { isPlainWord, tellingWordsIn } from './plainWords'
import { allTerms, findAsked, type Meaning, type Term } from './topicTerms'
import { patternOfNames } from './wordPattern'
import { keyOf, type Place } from './words'

/** A name or a word of a question that could name a thing. */
export interface Thing extends Place {
  meanings: Meaning[]
  /** As it is written, and what it is called in both languages. */
  names: string[]
  /** Names nothing to look up, or goes with too many topics to tell any. */
  isPlain: boolean
}

const MANY_TOPICS = 4

export function thingsIn(question: string): Thing[] {
  const { found, others } = findAsked(question)
  const unknown = others.filter(({ text }) => !isPlainWord(text))
  return [...found, ...unknown.map((word) => ({ ...word, meanings: [] }))]
    .map(({ start, end, meanings }) => {
      const text = question.slice(start, end)
      const names = meanings.length ? [text] : [text, ...translationsOf(text)]
      const topics = new Set(meanings.map(({ topic }) => topic))
      const isPlain = isPlainWord(text) || topics.size >= MANY_TOPICS
      return { start, end, names, isPlain, meanings: [...meanings, ...mentionsOf(names)] }
    })
    .sort((one, other) => one.start - other.start)
}

const textOfTopic = new Map(topics.map((topic) => [topic.name, JSON.stringify(topic)]))

/** Topics whose works speak of a thing without having a name for it. */
function mentionsOf(names: string[]): Meaning[] {
  if (!names.length) return []
  const pattern = patternOfNames(names)
  return [...textOfTopic].flatMap(([topic, text]) => (pattern.test(text) ? { topic } : []))
}

const allTopics = topics.map(({ name }) => name)

/**
 * Whether works on some topics don't speak of a word itself, as those on western counties don't of 云南. What the
 * dictionary doesn't know, or what shares a word with one of their terms, may be another name for it: K药, 网课.
 */
export function isUnheard(word: string, terms: Term[], topics = allTopics): boolean {
  const isSaid = (names: string[]) => mentionsOf(names).some(({ topic }) => topics.includes(topic))
  if (isSaid([word])) return false
  const others = translationsOf(word)
  // 青藏高原 is no 高寒草甸, though both are high.
  if (isProperName(word))
    return !terms.some(({ text: [, name] }) => name.includes(word.slice(0, 2)))
  if (isSaid(others)) return false
  return (
    !terms.length || (others.length > 0 && !terms.some((term) => isAkin([word, ...others], term)))
  )
}

/** Whether names share a letter of Chinese, or a word of English that says anything, with a term. */
function isAkin(names: string[], { names: [english, chinese] }: Term): boolean {
  const keys = tellingWordsIn(english).map(keyOf)
  return names.some((name) =>
    isChinese(name)
      ? [...name].some((letter) => chinese.includes(letter))
      : tellingWordsIn(name).some((word) => keys.some((key) => keyOf(word).endsWith(key))),
  )
}

/**
 * What a thing stands for among the terms of some topics, without being one: works on 肥胖小鼠 speak of 胖. A translation by
 * one letter says too little.
 */
export function termsWith({ names: [written, ...others] }: Thing, topics: Pair[]): Term[] {
  if (GROUP.test(written)) return []
  const pattern = patternOfNames([written, ...others.filter((name) => name.length > 1)])
  const found = allTerms.filter(
    ({ topic, names }) => topics.includes(topic) && names.some((name) => pattern.test(name)),
  )
  const ofField = found.filter(({ part }) => part === 'name' || part === 'keyword')
  return ofField.length ? ofField : found
}

/** People whom any field may look at. */
export const GROUP =
  /成年?人|大人|小孩|孩子|儿童|婴儿|女性|女人|男性|男人|学生|\b(?:adults?|children|kids|wom[ae]n|m[ae]n|students?)\b/i

/** A work treats one topic: a question is about those that know most of its things, also of those `before` it. */
export function topicsMeant(things: Thing[], before: Pair[]): Pair[] {
  const fits = topics.map(({ name }) => {
    let fit = before.includes(name) ? 0.5 : 0
    for (const { meanings, isPlain } of things) {
      const own = meanings.filter(({ topic }) => topic === name)
      if (own.length) fit += isPlain ? 0.05 : 1
      if (own.some(({ term }) => term)) fit += 0.01
      // What a field is called tells more of it than one of the things that it looks at.
      if (own.some(({ term }) => term?.part === 'name')) fit += 0.01
    }
    return { name, fit }
  })
  const best = Math.max(...fits.map(({ fit }) => fit))
  return best < 0.5 ? [] : fits.filter(({ fit }) => fit === best).map(({ name }) => name)
}
