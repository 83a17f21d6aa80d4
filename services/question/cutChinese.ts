import { kindOfKnown, loadWords, NEVER_COUNTED, wordsAt } from './knownWords'

let unknownNames: RegExp | undefined

/** Learns the words of Chinese, which takes a moment: better before the first question than at it. */
export function loadCutter(): void {
  unknownNames ??= namesAmong(loadWords())
}

/** Characters that stand so often by themselves are words, as 的, 会 and 吃. Nouns and measures are also parts of names. */
const COMMON = 20_000
const COMMON_NOUN = 50_000
/** A name has a character that stands less often by itself. 靠|卖|盐 is none. */
const SOMETIMES = 4000
/** People ask by them: 狗毛过敏咋整. */
const NEVER = '咋啥'

/**
 * Finds names that no dictionary knows in a text that was cut with "|": characters side by side that are hardly ever
 * words. Some drugs begin with others, which never stand before a noun: 他克莫司, 来那度胺, 可替宁.
 */
function namesAmong(characters: string[]): RegExp {
  const counts = characters.map((line) => line.split(' '))
  const lessThan = (least: (kind: string) => number) => {
    const others = counts.filter(([, count, kind]) => Number(count) >= least(kind))
    return `[^${others.map(([character]) => character).join('')}${NEVER}|]`
  }
  const rare = lessThan((kind) => (/^[nq]/.test(kind) ? COMMON_NOUN : COMMON))
  const rarest = lessThan(() => SOMETIMES)
  return new RegExp(
    String.raw`(?<![^|])(?:[他来可]\|(?:那\|)?)?(?=(?:${rare}\|)*${rarest})${rare}(?:\|${rare})+(?:\|单抗)?(?![^|])`,
    'gu',
  )
}

/** The way through a text on which all its words together are most likely. */
function mostLikelyWords(text: string): string[] {
  // For each place, how likely the best way from there to the end is, and where its first word ends.
  const best = new Float64Array(text.length + 1)
  const ends = new Uint32Array(text.length)
  for (let start = text.length - 1; start >= 0; start--) {
    const consider = (likelihood: number, end: number) => {
      if (likelihood + best[end] < best[start]) return
      best[start] = likelihood + best[end]
      ends[start] = end
    }
    best[start] = -Infinity
    consider(NEVER_COUNTED, start + 1)
    wordsAt(text, start, consider)
  }
  const words: string[] = []
  for (let start = 0; start < text.length; start = ends[start])
    words.push(text.slice(start, ends[start]))
  return words
}

/** Cuts Chinese into its most likely words. What is none stays whole, as 利妥昔单抗. */
export function cutChinese(text: string): string[] {
  loadCutter()
  return mostLikelyWords(text)
    .join('|')
    .replace(unknownNames!, (name) => name.replaceAll('|', ''))
    .split('|')
}

/** What kind of word one is: "v" a verb, "t" a time … Names that nobody has counted are of none. */
export function kindOf(word: string): string {
  loadCutter()
  return mostLikelyWords(word).length === 1 ? kindOfKnown(word) : ''
}
