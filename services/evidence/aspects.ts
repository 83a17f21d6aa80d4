import type { Pair } from '../data/topics/topic'
import { phraseOf } from '../search/fullText'
import {
  findTerms,
  patternOfNames,
  termsAround,
  type Term,
  type TermPart,
} from '../search/question'
import { languageOf, type Language } from '../writer-ai/sentences'
import { wordsNamedIn, type PlacedWord } from './askingWords'
import { withoutLimits } from './namedLimits'
import { listed, say } from './wording'

/** One thing that a question names. Only terms that the sample topics know play a part in it. */
export interface Aspect extends Partial<Pick<Term, 'part' | 'kind'>> {
  text: Pair
  /** Those in which it is a term or a part of one. */
  topics: Pair[]
  /** As the question has it, with what joins it to the thing before. */
  written: string
  /** Together with the thing before it is one: 新生儿|体重. */
  isJoined: boolean
  /** Full-text expression for it, in both languages where both are known. */
  expression: string
  /** Finds it in a text. */
  pattern: RegExp
  /** The question is about cases without it. */
  isExcluded: boolean
}

/** The things that a question names: the terms that the sample topics know, and all other words. */
export function aspectsOf(question: string): Aspect[] {
  const asked = withoutLimits(question)
  const { found, rest } = findTerms(asked)
  const terms = found.filter(({ term }) => wordsNamedIn(term).length)
  const words = wholeWords(wordsNamedIn(rest)).map(({ text, ...place }) => ({
    ...{ text: [text, text] as const, names: [text] },
    ...place,
  }))
  const things: (PlacedThing & Partial<Term>)[] = [...terms, ...words].sort(
    (one, other) => one.start - other.start,
  )
  const aspects = things.map((thing, index): Aspect => {
    const { text, start, end, kind, topic } = thing
    const cores = thing.names.map(coreOf)
    const around = termsAround(cores)
    const names = [...thing.names, ...cores, ...around.flatMap((term) => term.names)]
    const pattern = patternOfNames([...new Set(names)])
    const before = things[index - 1]?.end
    const isJoined = before !== undefined && /^[ 的]?$/.test(asked.slice(before, start))
    return {
      ...{ text, kind, pattern, isJoined },
      topics: [...(topic ? [topic] : []), ...around.map((term) => term.topic)],
      part: partOf(thing, around),
      written: asked.slice(isJoined ? before : start, end),
      expression: [...new Set(names.map(phraseOf))].filter(Boolean).join(' OR '),
      isExcluded: isDenied(asked, pattern),
    }
  })
  const expressions = aspects.map(({ expression }) => expression)
  return aspects.filter(({ expression }, index) => expressions.indexOf(expression) === index)
}

type PlacedThing = Pick<Term, 'text' | 'names'> & Pick<PlacedWord, 'start' | 'end'>

/** 取栓 is a keyword, and a part of nothing but approaches: so it is one too. */
function partOf({ part }: Partial<Term>, around: Term[]): TermPart | undefined {
  if (part && part !== 'keyword') return part
  const parts = new Set(around.map((term) => term.part).filter((one) => one !== 'keyword'))
  return parts.size === 1 ? [...parts][0] : part
}

/** Words that together are a part of a known term stay together: 卷积|神经|网络. */
function wholeWords(words: PlacedWord[]): PlacedWord[] {
  const whole: PlacedWord[] = []
  for (const word of words) {
    const last = whole.at(-1)
    const text = (last?.text ?? '') + word.text
    const isOne = last?.end === word.start && termsAround([text]).length > 0
    if (isOne) whole[whole.length - 1] = { ...last!, text, end: word.end }
    else whole.push(word)
  }
  return whole
}

/** Works on type 2 diabetes are about people with it. */
const coreOf = (name: string): string =>
  name.replace(/(?:患者|人群)$|^(?:people|patients|adults) (?:with|after) /, '')

/** Whether the question asks for cases "without diabetes". */
function isDenied(question: string, { source }: RegExp): boolean {
  const denial = String.raw`(?:(?<!有)没有|(?<!有)无|不伴|未患|without |non-?)(?:the )?`
  return new RegExp(`${denial}(?:${source})`, 'i').test(question)
}

/**
 * What a work has to speak of. Several approaches, outcomes or settings are compared: one of them is
 * enough for a single work.
 */
export function demandsOf(aspects: Aspect[]): Aspect[][] {
  const demands = new Map<string, Aspect[]>()
  for (const aspect of aspects.filter(({ isExcluded }) => !isExcluded)) {
    const { part, expression, isJoined } = aspect
    const isCompared =
      !isJoined && (part === 'approach' || part === 'subject' || part === 'setting')
    const key = isCompared ? part : expression
    demands.set(key, [...(demands.get(key) ?? []), aspect])
  }
  return [...demands.values()]
}

/** How much of what was asked a text speaks of, from 0 to 1. */
export function coverage(aspects: Aspect[], text: string): number {
  const demands = demandsOf(aspects)
  const isExcluded = aspects.some((aspect) => aspect.isExcluded && aspect.pattern.test(text))
  if (isExcluded || !demands.length) return 0
  const met = demands.filter((demand) => demand.some(({ pattern }) => pattern.test(text)))
  return met.length / demands.length
}

/**
 * A work counts only if it speaks of every thing that the question names. Where none speaks of one of the
 * things compared, none counts.
 */
export function worksOnAll<Work>(
  works: Work[],
  aspects: Aspect[],
  textOf: (work: Work) => string,
): Work[] {
  const whole = works.filter((work) => coverage(aspects, textOf(work)) === 1)
  const isMissing = ({ pattern, isExcluded }: Aspect) =>
    !isExcluded && !whole.some((work) => pattern.test(textOf(work)))
  return aspects.some(isMissing) ? [] : whole
}

/** What a question is about, as running text: in its own words, unless they are of the other language. */
export function subjectOf(aspects: Aspect[], language: Language): string {
  const phrases: string[] = []
  for (const { text, written, isJoined, isExcluded } of aspects) {
    const isOwn = text[0] === text[1] || languageOf(written) === language
    const start = isJoined && isOwn ? phrases.pop() : undefined
    const without = isExcluded ? { zh: '无', en: 'no ' }[language] : ''
    const name = isOwn ? written : say(text, language)
    phrases.push(start ? start + without + name : without + name.replace(/^[ 的]/, ''))
  }
  if (language === 'en') return listed(phrases, language)
  const list = [phrases.slice(0, -1).join('、'), phrases.at(-1)].filter(Boolean).join('与')
  return list.replace(/(?<=\p{Script=Han}) (?=\p{Script=Han})/gu, '')
}
