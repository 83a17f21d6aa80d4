import { isChinese } from '../../render/core/text/printedText'
import { listIn } from '../data/listIn'
import { explanationsOfWords } from './dictionary'
import paraphrases from './lists/paraphrases.txt?raw'
import { families } from './wordPattern'
import { keyOf } from './words'

/** What is known of words, by their keys. */
interface Knowledge {
  /** The English words by which the dictionary explains each Chinese word. */
  explanations: Map<string, string[]>
  /** How many words each of them explains. */
  counts: Map<string, number>
  /** What people say, with what papers write in its place, and the other way round. */
  paraphrases: Map<string, string[]>
}

let knowledge: Knowledge | undefined

/** Takes a moment: better before the first question than at it. */
export const loadRelatedness = (): Knowledge =>
  (knowledge ??= { ...readExplanations(), paraphrases: readParaphrases() })

/** Long explanations tell a word's rare senses too. */
const MOST_WORDS = 24
const EMPTY =
  /^(?:the|and|for|with|from|that|this|which|what|who|how|when|where|into|one|not|its|his|her|their|your|some|such|than|has|have|was|were|are|been|being|can|more|any|also|other)$/

function readExplanations(): Pick<Knowledge, 'explanations' | 'counts'> {
  const explanations = new Map<string, string[]>()
  const counts = new Map<string, number>()
  const keys = new Map<string, string>()
  for (const [word, english] of explanationsOfWords()) {
    const found = english.toLowerCase().match(/[a-z]{3,}/g) ?? []
    const own = found.slice(0, MOST_WORDS).flatMap((form) => {
      if (EMPTY.test(form)) return []
      if (!keys.has(form)) keys.set(form, keyOf(form))
      return [keys.get(form)!]
    })
    explanations.set(word, [...(explanations.get(word) ?? []), ...own])
    for (const key of new Set(own)) counts.set(key, (counts.get(key) ?? 0) + 1)
  }
  return { explanations, counts }
}

function readParaphrases(): Map<string, string[]> {
  const others = new Map<string, string[]>()
  const add = (words: string[], related: string[]) => {
    for (const word of words.map(keyOf)) {
      others.set(word, [...(others.get(word) ?? []), ...related.map(keyOf)])
    }
  }
  for (const line of listIn(paraphrases).split('\n')) {
    const [said, written = said] = line.split(':').map((words) => words.trim().split(' '))
    add(said, written)
    add(written, said)
  }
  for (const family of families) add(family, family)
  return others
}

/** The English words in a meaning, with their shares: the rarer they are, the more they say. */
type Meaning = Map<string, number>

const meanings = new Map<string, Meaning>()

function meaningOf(word: string): Meaning {
  const known = meanings.get(word)
  if (known) return known
  const { explanations, counts } = loadRelatedness()
  const meaning: Meaning = new Map()
  for (const key of isChinese(word) ? (explanations.get(word) ?? []) : [word]) {
    const rarity = Math.log(explanations.size / (counts.get(key) ?? 1))
    meaning.set(key, (meaning.get(key) ?? 0) + rarity)
  }
  const length = Math.hypot(...meaning.values()) || 1
  for (const [key, share] of meaning) meaning.set(key, share / length)
  meanings.set(word, meaning)
  return meaning
}

const PARAPHRASED = 0.8
/** Chinese words that share their characters mostly share a meaning, as 缺点 and 缺陷. */
const SHARED = 0.6

/** Tells how nearly other words mean what a word means, from 0 to 1, in either language. All are given by their keys. */
export function relatedTo(word: string): (other: string) => number {
  const paraphrases = new Set(loadRelatedness().paraphrases.get(word))
  const meaning = meaningOf(word)
  return (other) => {
    if (other === word) return 1
    if (paraphrases.has(other)) return PARAPHRASED
    let nearness = 0
    for (const [key, share] of meaningOf(other)) nearness += share * (meaning.get(key) ?? 0)
    return Math.max(nearness, sharedCharacters(word, other))
  }
}

function sharedCharacters(word: string, other: string): number {
  if (!isChinese(word) || !isChinese(other)) return 0
  const shared = [...word].filter((character) => other.includes(character)).length
  return (SHARED * shared) / Math.max(word.length, other.length)
}
