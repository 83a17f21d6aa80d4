import { tellingWordsIn, wordsNamedIn } from '../evidence/askingWords'
import { patternOfNames } from '../search/wordPattern'
import { chineseWordsOf, isChinese, meaningOf } from '../search/dictionary'

/** One thing that a text names. */
export interface Term {
  name: string
  /** Finds it in papers of either language. */
  pattern: RegExp
  /** Finds words that mean nearly the same. */
  near?: RegExp
  /** From 0 to 1: words by which people also ask, and single characters, say less. */
  importance: number
}

/** What matters less is no thing of its own, and nobody misses it. */
export const isNamed = ({ importance }: Term): boolean => importance > 0.5

/** More of them tell no more about what a text is about, and each takes time. */
const MOST_TERMS = 12
/** "Study 1", "30 cm", runs of Chinese characters, and words such as "COVID-19". */
const pieces =
  /(?:study|experiment|phase|step|group|question|model) \d+|\d+(?:[.,]\d+)*\s?(?:%|°C|[µμmcnk]?[mgl]\b)|\p{Script=Han}+|(?:(?!\p{Script=Han})[\p{L}\p{N}]|\b[-–'’.]\b)+/giu

/** What a text names, and then the words that say less. */
export function termsIn(text: string, most = MOST_TERMS): Term[] {
  const telling = tellingWordsIn(text)
  const saysLittle = (word: string) =>
    isAsking(word) && (isShort(word) || !telling.some((part) => word.includes(part)))
  const words = Array.from(text.matchAll(pieces), ([piece]) =>
    isChinese(piece) ? chineseWordsOf(piece, isAsking) : piece,
  ).flat()
  return [...new Set(words)]
    .filter((word) => !saysLittle(word))
    .map((word) => ({ word, importance: importanceOf(word) }))
    .sort((one, other) => other.importance - one.importance)
    .slice(0, most)
    .map(({ word, importance }) => termOf(word, importance, text))
}

/** 多, "in", "the": too short to say anything where it is no name. */
const isShort = (word: string): boolean => word.length < (isChinese(word) ? 2 : 4)

const isAsking = (word: string): boolean => !/\d/.test(word) && !wordsNamedIn(word).length

function importanceOf(word: string): number {
  if (isAsking(word)) return 0.3
  return /^(?:\p{Script=Han}|\d+)$/u.test(word) ? 0.5 : 1
}

function termOf(name: string, importance: number, text: string): Term {
  const { names, near } = meaningOf(name)
  return {
    name,
    pattern: patternOfNames([name, ...names, ...namesOfPairs(name, text)]),
    near: near.length ? patternOfNames(near) : undefined,
    importance,
  }
}

/** "Blood pressure" has a name of its own in Chinese, and each of the words may be found by it. */
function namesOfPairs(name: string, text: string): string[] {
  if (!/^[a-z]+$/i.test(name)) return []
  const pairs = [`[a-z]+ ${name}`, `${name} [a-z]+`].flatMap(
    (pair) => new RegExp(String.raw`\b${pair}\b`).exec(text) ?? [],
  )
  return pairs.flatMap((pair) => meaningOf(pair).names)
}

export const speaksOf = ({ pattern, near }: Term, text: string): boolean =>
  pattern.test(text) || near?.test(text) === true
