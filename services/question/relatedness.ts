import { isChinese } from '../../render/core/text/printedText'
import { explanationOf } from './dictionary'
import { keysIn } from './plainWords'

/** Long explanations tell a word's rare senses too. */
const MOST_WORDS = 24

const known = new Map<string, Set<string>>()

/** The keys of the English words by which the dictionary explains a Chinese one. */
function explaining(word: string): Set<string> {
  const keys = known.get(word) ?? new Set(keysIn(explanationOf(word)).slice(0, MOST_WORDS))
  known.set(word, keys)
  return keys
}

/** Chinese words that share their characters mostly share a meaning, as 缺点 and 缺陷. */
const SHARED = 0.5

/** Tells how nearly other words mean what a word means, from 0 to 1, in either language. All are given by their keys. */
export const relatedTo =
  (word: string) =>
  (other: string): number => {
    if (other === word) return 1
    if (isChinese(word) && isChinese(other)) {
      const shared = [...word].filter((character) => other.includes(character)).length
      return (SHARED * shared) / Math.max(word.length, other.length)
    }
    if (isChinese(word) === isChinese(other)) return 0
    const [chinese, english] = isChinese(word) ? [word, other] : [other, word]
    const keys = explaining(chinese)
    return keys.has(english) ? 1 / Math.sqrt(keys.size) : 0
  }
