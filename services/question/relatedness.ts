import { isChinese } from '../../render/core/text/printedText'
import { listIn } from '../data/listIn'
import { explanationOf } from './dictionary'
import bridge from './lists/bridge.txt?raw'
import paraphrases from './lists/paraphrases.txt?raw'
import { families } from './wordPattern'
import { keyOf } from './words'

/** What people say, with what papers write in its place, and the other way round; all by their keys. */
let paraphrased: Map<string, string[]> | undefined

/** Texts are compared in small letters: AI is "ai" there. */
const keysOf = (words: string[]): string[] => words.map((word) => keyOf(word.toLowerCase()))

function readParaphrases(): Map<string, string[]> {
  const others = new Map<string, string[]>()
  const add = (words: string[], related: string[]) => {
    for (const word of keysOf(words)) {
      others.set(word, [...(others.get(word) ?? []), ...keysOf(related)])
    }
  }
  for (const line of [paraphrases, bridge].flatMap((list) => listIn(list).split('\n'))) {
    const [said, written = said] = line.split(':').map((words) => words.trim().split(' '))
    add(said, written)
    add(written, said)
  }
  for (const family of families) add(family, family)
  return others
}

/** Long explanations tell a word's rare senses too. */
const MOST_WORDS = 24
const EMPTY =
  /^(?:the|and|for|with|from|that|this|which|what|who|how|when|where|into|one|not|its|his|her|their|your|some|such|than|has|have|was|were|are|been|being|can|more|any|also|other|sth|adj)$/

/** The English words in a meaning, with their shares. */
type Meaning = Map<string, number>

const meanings = new Map<string, Meaning>()

function meaningOf(word: string): Meaning {
  const known = meanings.get(word)
  if (known) return known
  const told =
    explanationOf(word)
      .toLowerCase()
      .match(/[a-z]{3,}/g) ?? []
  const keys = told.filter((form) => !EMPTY.test(form)).slice(0, MOST_WORDS)
  const meaning: Meaning = new Map()
  for (const key of isChinese(word) ? keys.map(keyOf) : [word]) {
    meaning.set(key, (meaning.get(key) ?? 0) + 1)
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
  paraphrased ??= readParaphrases()
  const paraphrases = new Set(paraphrased.get(word))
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
