import { tellingWordsIn, wordsNamedIn, type PlacedWord } from '../evidence/askingWords'
import { languageOf } from '../writer-ai/sentences'
import { isWord, knownWordsOf, meaningOf } from './dictionary'
import { patternOfNames } from '../search/wordPattern'

/** One thing that a question names. */
export interface Term {
  name: string
  /** Finds it in papers of either language. */
  pattern: RegExp
  /**
   * How much an answer needs it. Answers speak of every subject, while an action may be told in other words.
   * What is vague, as "patients" or "increase", may be no more than a way to ask.
   */
  kind: 'subject' | 'action' | 'vague'
  /** A paper in the other language can be searched for it. */
  isKnownInBoth: boolean
}

/** What an answer must speak of: actions only where nothing else is named. */
export function subjectsOf(terms: Term[]): Term[] {
  const subjects = terms.filter(({ kind }) => kind === 'subject')
  return subjects.length ? subjects : terms.filter(({ kind }) => kind === 'action')
}

/** More of them tell no more about what a text is about, and each takes time. */
const MOST_TERMS = 12
/** "30 cm", "6小时", "study 1": a number says what it does with what stands beside it. */
const quantities =
  /(?<![\p{L}\d.])(?:(?:study|experiment|phase|step|group|question|model) \d+|\d+(?:[.,]\d+)*(?:\s?(?:%|°C|[µμmcnk]?[mgl]\b|(?:hours?|days?|weeks?|months?|years?)\b)|(?!\s*[\p{L}\d.,])|(?=\p{Script=Han})))/giu

/** What a text names, and then the words that say less. */
export function termsIn(whole: string, most = MOST_TERMS): Term[] {
  const text = whole.replace(quantities, (found) => ' '.repeat(found.length))
  const named = wordsNamedIn(text, isOneName)
  const isNamed = ({ start, end }: PlacedWord) =>
    named.some((word) => word.start < end && start < word.end)
  const vague = tellingWordsIn(text).filter((word) => !isNamed(word))
  const names = new Set(named.flatMap((word) => wordsOf(word, text)))
  const vagueNames = new Set(vague.map((word) => word.text))
  return [
    ...Array.from(new Set(whole.match(quantities)), quantityOf),
    ...[...names, ...vagueNames].slice(0, most).map((name) => termOf(name, !names.has(name))),
  ]
}

/** Who wishes an answer in one of them says so in other words. */
const languages = /^(?:[中英]文|[汉英]语|chinese|english)$/i

const isChinese = (text: string) => /^\p{Script=Han}+$/u.test(text)

/** Chinese words without anything between are cut anew by the dictionary, which has "blood pressure" as well. */
const isOneName = (text: string, between: string): boolean =>
  (!between && isChinese(text)) ||
  (/^[\w-]+ [\w-]+$/.test(text) && meaningOf(text).names.length > 0)

/** How far a word may reach into what surrounds it: 样地 and 数据库 have halves that say nothing. */
const reaches = [
  [0, 1],
  [2, 0],
  [1, 0],
]

/** The words of the dictionary in a run of Chinese text; other words stay as they are. */
function wordsOf({ text: name, start, end }: PlacedWord, text: string): string[] {
  if (!isChinese(name)) return [name]
  const longer = reaches
    .map(([before, behind]) => text.slice(Math.max(0, start - before), end + behind))
    .find((part) => isChinese(part) && part.length > name.length && isWord(part))
  if (longer) return [longer]
  const words = knownWordsOf(name).filter((word) => wordsNamedIn(word).length > 0)
  // 损失碳 names what is lost, while the end of 男女生 says nothing.
  return words.filter(
    (word, index) => word.length > 1 || !index || meaningOf(words[index - 1]).isAction,
  )
}

function quantityOf(name: string): Term {
  const written = name.replace(/[^\p{L}\p{N}]+/gu, '.?')
  const pattern = new RegExp(String.raw`(?<![\d.])${written}(?!\d|\.\d)`, 'i')
  return { name, pattern, kind: 'subject', isKnownInBoth: true }
}

function termOf(name: string, isVague: boolean): Term {
  const { names, isAction } = meaningOf(name)
  const all = [name, ...names]
  return {
    name,
    pattern: patternOfNames(all),
    kind: kindOf(name, isVague, isAction),
    isKnownInBoth: new Set(all.map(languageOf)).size > 1,
  }
}

function kindOf(name: string, isVague: boolean, isAction: boolean): Term['kind'] {
  if ((isVague && !languages.test(name)) || /[a-z]{3}ly$/.test(name)) return 'vague'
  return isAction || /[a-z]{3}ed$/.test(name) ? 'action' : 'subject'
}
