import type { Pair } from '../data/topics/topic'
import { isChinese, translationsOf, usesAsVerb } from '../search/dictionary'
import { findAskedTerms, termsAround, type Term } from '../search/question'
import { patternOfNames } from '../search/wordPattern'
import { languageOf, type Language } from '../writer-ai/sentences'
import { tellingWordsIn, wordsNamedIn, type PlacedWord } from './askingWords'
import { withoutLimits } from './namedLimits'
import { listed, say } from './wording'

type Place = Pick<PlacedWord, 'start' | 'end'>

/** One thing that a question names. Only terms that the sample topics know play a part in it. */
export interface Aspect extends Partial<Pick<Term, 'part' | 'kind'>>, Place {
  text: Pair
  question: string
  /** Those in which it is a term or a part of one. */
  topics: Pair[]
  /** In both languages where both are known. */
  names: string[]
  /** Finds it in a text. */
  pattern: RegExp
  /** The question is about cases without it. */
  isExcluded: boolean
}

const DENIAL = /(?:(?<!有)没有|无|\b(?:without |non-?))$/i

/** The things that a question names. */
export function aspectsOf(question: string): Aspect[] {
  const asked = withoutLimits(question)
  const things = thingsIn(asked)
  const isBetween = (place: number) => place > 0 && place < things.length - 1
  return things
    .filter(({ names: [word] }, place) => !(isBetween(place) && isJoiningVerb(word)))
    .map(({ names: own, ...thing }) => {
      const translations = thing.part ? [] : translationsOf(own[0]).filter(saysSomething)
      const meant = [...own, ...translations]
      const near = termsAround(meant)
      const names = [...new Set([...meant, ...near.flatMap((term) => term.names)])]
      // Its own name tells more of its place than those in the dictionary.
      const known = termsAround(own)
      const around = known.length ? known : near
      // 取栓 is a keyword, and a part of nothing but approaches: so it is one too.
      const parts = new Set(around.map(({ part }) => part).filter((part) => part !== 'keyword'))
      return {
        ...thing,
        part: parts.size === 1 ? [...parts][0] : thing.part,
        topics: around.map(({ topic }) => topic),
        question: asked,
        names,
        pattern: patternOfNames(names),
        isExcluded: DENIAL.test(asked.slice(0, thing.start)),
      }
    })
}

const saysSomething = (words: string): boolean => wordsNamedIn(words).length > 0

/** Whether a word says only what one thing does to the next: 刷|社交媒体, "catch the flu". */
function isJoiningVerb(word: string): boolean {
  // Of the longer verbs in Chinese, many name a thing: 戒烟.
  const isNoThing = isChinese(word) ? word.length === 1 : !termsAround([word]).length
  return isNoThing && usesAsVerb(word) > 0.5
}

/** The names of all that a question in everyday language speaks of. Works in its own words come first. */
export const namesIn = (question: string): string[][] => [
  ...aspectsOf(question).map(({ names }) => names),
  ...tellingWordsIn(question).map((word) => [word]),
]

/** The terms that the sample topics know, and all other words, as they stand in a question. */
function thingsIn(question: string): (Place & Pick<Term, 'text' | 'names'> & Partial<Term>)[] {
  const { found, rest } = findAskedTerms(question)
  const terms = found.filter(({ start, end }) => saysSomething(question.slice(start, end)))
  // Words that together are a part of a known term stay together: 卷积|神经|网络.
  const words = wordsNamedIn(rest, (whole) => termsAround([whole]).length > 0)
  return [
    ...terms,
    ...words.map(({ text, ...place }) => ({ text: [text, text] as Pair, names: [text], ...place })),
  ].sort((one, other) => one.start - other.start)
}

/** What a question is about, as running text: in its own words, unless they are of the other language. */
export function subjectOf(aspects: Aspect[], language: Language): string {
  const phrases: string[] = []
  aspects.forEach(({ text, question, start, end, isExcluded }, index) => {
    const written = question.slice(start, end)
    const isOwn = text[0] === text[1] || languageOf(written) === language
    const before = aspects[index - 1]
    const between = before?.question === question ? question.slice(before.end, start) : ','
    const without = isExcluded ? { zh: '无', en: 'no ' }[language] : ''
    // Things that stand side by side are one: 新生儿|体重.
    if (isOwn && /^[ 的]?$/.test(between)) phrases.push(phrases.pop() + between + written)
    else phrases.push(without + (isOwn ? written : say(text, language)))
  })
  if (language === 'en') return listed(phrases, language)
  const list = [phrases.slice(0, -1).join('、'), phrases.at(-1)].filter(Boolean).join('与')
  return list.replace(/(?<=\p{Script=Han}) (?=\p{Script=Han})/gu, '')
}
