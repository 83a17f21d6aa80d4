import { isAskingWord, isPlainWord, keysIn, tellingWordsIn } from './plainWords'
import { patternOfNames } from './wordPattern'
import { namesOf } from './dictionary'
import { relatedTo } from './relatedness'
import { wordsIn } from './words'

/** One thing that a text names. */
export interface Term {
  name: string
  /** Finds it in papers of either language. */
  pattern: RegExp
  /** From 0 to 1: words by which people also ask, and single characters, say less. */
  importance: number
}

/** Finds each of the words that say anything in texts of either language. */
export const patternsIn = (text: string): RegExp[] =>
  tellingWordsIn(text).map((word) => patternOfNames([word, ...namesOf(word)]))

/** What matters less is no thing of its own, and nobody misses it. */
export const isNamed = ({ importance }: Term): boolean => importance > 0.5

/** Whether it names anything at all, be it as general as "children" or "network", and not only how one asks. */
export const isThing = ({ importance }: Term): boolean => importance >= 0.5

/** More of them tell no more about what a text is about, and each takes time. */
const MOST_TERMS = 12

/** What a text names, and then the words that say less, unless the text around it says enough without them. */
export function termsIn(text: string, around = ''): Term[] {
  const telling = tellingWordsIn(`${text} ${around}`)
  const saysLittle = (word: string) =>
    isAsking(word) && !telling.some((part) => word.includes(part))
  return [...new Set(wordsOf(text))]
    .filter((word) => !saysLittle(word))
    .map((word) => ({ word, importance: importanceOf(word) }))
    .sort((one, other) => other.importance - one.importance)
    .slice(0, MOST_TERMS)
    .map(({ word, importance }) =>
      isProperName(word, text) ? properName(word) : termOf(word, importance),
    )
}

/** The words of a text; those that are one thing stand together: COVID-19, "blood pressure", "side effects". */
function wordsOf(text: string): string[] {
  const names: string[] = []
  let end = 0
  for (const word of wordsIn(text)) {
    const between = text.slice(end, word.start)
    const before = names.at(-1) ?? ''
    const isOne = /^[-–.]$/.test(between) || (between === ' ' && isPhrase(before, word.text))
    const name = word.text.replace(/['’]s$/, '')
    names.push(isOne ? names.pop() + between + name : name)
    end = word.end
  }
  return names
}

/** What has a name of its own in Chinese is more than two words. */
const isPhrase = (one: string, other: string): boolean =>
  [one, other].every((word) =>
    /^(?!(?:after|before|from|into|over|very|with)$)[a-z]{4,}$/i.test(word),
  ) && namesOf(`${one} ${other}`).length > 0

const isAsking = (word: string): boolean => !/\d/.test(word) && isAskingWord(word)

function importanceOf(word: string): number {
  if (isAsking(word)) return 0.25
  return isPlainWord(word) || /^(?:\p{Script=Han}|\d+)$/u.test(word) ? 0.5 : 1
}

/** "Does it run on Windows?" has nothing to do with a window. Titles have capitals throughout: "Support Vector Machines". */
const isProperName = (word: string, text: string): boolean =>
  /^[A-Z][a-z]+s$/.test(word) &&
  new RegExp(String.raw`[a-z\p{Script=Han}],? ?${word}(?! ?[A-Z])`, 'u').test(text)

const properName = (name: string): Term => ({
  name,
  pattern: new RegExp(`(?<![A-Za-z])${name}?(?![a-z])`),
  importance: 1,
})

const termOf = (name: string, importance: number): Term => ({
  name,
  pattern: patternOfNames([name, ...namesOf(name)]),
  importance,
})

const NEARLY_SAME = 0.55

/** Whether a text names a thing, or has a word that means nearly the same. */
export function speaksOf({ name, pattern }: Omit<Term, 'importance'>, text: string): boolean {
  if (pattern.test(text)) return true
  // "Windows" has nothing like it.
  if (!pattern.ignoreCase) return false
  const likenesses = keysIn(name).map(relatedTo)
  return keysIn(text).some((key) => likenesses.some((likeness) => likeness(key) > NEARLY_SAME))
}
