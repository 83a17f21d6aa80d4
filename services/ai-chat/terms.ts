import { tellingWordsIn, wordsNamedIn, type PlacedWord } from '../evidence/askingWords'
import { languageOf } from '../writer-ai/sentences'
import { isWord, meaningOf } from './dictionary'
import { wordPattern } from './wordPattern'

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
const quantities = /(?<![\p{L}\d.])\d+(?:[.,]\d+)*\s?(?:%|[a-zμ°]+\d?(?![a-z]))?/giu

/** What a text names, and then the words that say less. */
export function termsIn(whole: string, most = MOST_TERMS): Term[] {
  const text = whole.replace(quantities, (found) => ' '.repeat(found.length))
  const named = wordsNamedIn(text)
  const isNamed = ({ start, end }: PlacedWord) =>
    named.some((word) => word.start < end && start < word.end)
  const vague = tellingWordsIn(text).filter((word) => !isNamed(word))
  const names = new Set([
    ...(whole.match(quantities) ?? []),
    ...joined(named.slice(0, most), text).flatMap((name) => knownWords(name, text)),
  ])
  const vagueNames = new Set(vague.map((word) => word.text))
  return [
    ...[...names].map((name) => termOf(name)),
    ...[...vagueNames].slice(0, most - names.size).map((name) => termOf(name, true)),
  ]
}

/** The words, with those as one that the dictionary knows together, as "blood pressure". */
function joined([word, next, ...others]: PlacedWord[], text: string): string[] {
  if (!next) return word ? [word.text] : []
  const both = text.slice(word.start, next.end)
  const isOne = /^[\w-]+ [\w-]+$/.test(both) && meaningOf(both).names.length > 0
  return isOne ? [both, ...joined(others, text)] : [word.text, ...joined([next, ...others], text)]
}

/** Chinese words as the dictionary has them: 样地 is one, 损失碳 are two. */
function knownWords(name: string, text: string): string[] {
  if (!/^\p{Script=Han}+$/u.test(name)) return [name]
  const longer = text.slice(text.indexOf(name)).slice(0, name.length + 1)
  if (isWord(longer)) return [longer]
  const start = name.slice(0, -1)
  const isActionOnThing = !isWord(name) && isWord(start) && meaningOf(start).isAction
  return isActionOnThing ? [start, name.slice(-1)] : [name]
}

function termOf(name: string, isVague = false): Term {
  const { names, isAction } = meaningOf(name)
  const all = [name, ...names]
  return {
    name,
    pattern: new RegExp(all.map(wordPattern).join('|'), 'i'),
    kind: isVague ? 'vague' : isAction || /[a-z]{3}ed$/.test(name) ? 'action' : 'subject',
    isKnownInBoth: new Set(all.map(languageOf)).size > 1,
  }
}
