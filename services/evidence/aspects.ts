import type { Pair } from '../data/topics/topic'
import { phraseOf } from '../search/fullText'
import { findTerms, termsAround, type Term, type TermPart } from '../search/question'
import { patternOfNames } from '../search/wordPattern'
import { languageOf, type Language } from '../writer-ai/sentences'
import { joinWords, wordsNamedIn, type PlacedWord } from './askingWords'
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
  /** Which of the LEADS stands before it; -1 if none. */
  lead: number
  /** Full-text expression for it, in both languages where both are known. */
  expression: string
  /** Finds it in a text. */
  pattern: RegExp
  /** The question is about cases without it. */
  isExcluded: boolean
}

/** A term that the sample topics know, or any other word, where it stands. */
type Thing = Pick<Term, 'text' | 'names'> & Partial<Term> & Pick<PlacedWord, 'start' | 'end'>

/** What leads to the thing that is changed, and to the field in which it is. */
const LEADS = [
  /(?:对|影响|提高|降低|改善|\b(?:on|affects?|raises?|lowers?|reduces?|improves?))(?: the)? ?$/i,
  /(?:在|\b(?:in|for))(?: the)? ?$/i,
]

/** The things that a question names. */
export function aspectsOf(question: string): Aspect[] {
  const asked = withoutLimits(question)
  const things = thingsIn(asked)
  let lead = -1
  return things.map((thing, index) => {
    const { text, kind, start, end } = thing
    const around = termsAround(thing.names)
    const names = [...new Set([...thing.names, ...around.flatMap((term) => term.names)])]
    const pattern = patternOfNames(names)
    const before = things[index - 1]?.end ?? start
    const isJoined = index > 0 && /^[ 的]?$/.test(asked.slice(before, start))
    if (!isJoined) lead = LEADS.findIndex((words) => words.test(asked.slice(0, start)))
    return {
      ...{ text, kind, pattern, isJoined, lead, part: partOf(thing, around) },
      topics: [thing, ...around].flatMap(({ topic }) => (topic ? [topic] : [])),
      written: asked.slice(isJoined ? before : start, end),
      expression: names.map(phraseOf).filter(Boolean).join(' OR '),
      isExcluded: isDenied(asked, pattern),
    }
  })
}

function thingsIn(question: string): Thing[] {
  const { found, rest } = findTerms(question)
  const terms = found.filter(({ term }) => wordsNamedIn(term).length)
  // Words that together are a part of a known term stay together: 卷积|神经|网络.
  const whole = joinWords(wordsNamedIn(rest), rest, (text) => termsAround([text]).length > 0)
  const words = whole.map(({ text, ...place }): Thing => ({
    text: [text, text],
    names: [text],
    ...place,
  }))
  return [...terms, ...words].sort((one, other) => one.start - other.start)
}

/** 取栓 is a keyword, and a part of nothing but approaches: so it is one too. */
function partOf({ part }: Thing, around: Term[]): TermPart | undefined {
  if (part && part !== 'keyword') return part
  const parts = new Set(around.map((term) => term.part).filter((one) => one !== 'keyword'))
  return parts.size === 1 ? [...parts][0] : part
}

/** Whether the question asks for cases "without diabetes". */
function isDenied(question: string, { source }: RegExp): boolean {
  const denial = String.raw`(?:(?<!有)没有|(?<!有)无|不伴|未患|without |non-?)(?:the )?`
  return new RegExp(`${denial}(?:${source})`, 'i').test(question)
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
