import type { Kind, Pair } from '../data/topics/topic'
import { phraseOf } from '../search/fullText'
import { findTerms, namesAround, patternOfNames, type Term } from '../search/question'
import type { Language } from '../writer-ai/sentences'
import { wordsNamedIn } from './askingWords'
import { withoutLimits } from './namedLimits'
import { listed, say } from './wording'

/** One thing that a question names. Only terms that the sample topics know play a part in it. */
export interface Aspect extends Partial<Pick<Term, 'part' | 'kind' | 'topic'>> {
  text: Pair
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
  const words = wordsNamedIn(rest).map((word) => ({
    ...word,
    text: [word.text, word.text] as const,
    names: [word.text],
  }))
  const things: (Partial<Term> & (typeof words)[number])[] = [...found, ...words].sort(
    (one, other) => one.start - other.start,
  )
  const aspects = things.map(({ text, names, start, end, part, kind, topic }, index): Aspect => {
    const cores = names.map(coreOf)
    const all = [...new Set([...names, ...cores, ...namesAround(cores)])]
    const pattern = patternOfNames(all)
    const before = things[index - 1]
    const isJoined = Boolean(before) && /^[ 的]?$/.test(asked.slice(before.end, start))
    return {
      ...{ text, part, kind, topic, pattern },
      written: asked.slice(isJoined ? before.end : start, end),
      isJoined,
      expression: all.map(phraseOf).filter(Boolean).join(' OR '),
      isExcluded: isDenied(asked, pattern),
    }
  })
  const expressions = aspects.map(({ expression }) => expression)
  return aspects.filter(({ expression }, index) => expressions.indexOf(expression) === index)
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
    const { part, expression } = aspect
    const isCompared = part === 'approach' || part === 'subject' || part === 'setting'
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

/** {M} is what acts, {O} what it acts on. */
const subjects: Partial<Record<Kind, Pair>> = {
  method: ['{M} for {O}', '{M}在{O}中的应用'],
  history: ['{O} as seen in {M}', '{M}所见{O}'],
}
const effect: Pair = ['the effect of {M} on {O}', '{M}对{O}的影响']

/** What a question is about, as running text. */
export function subjectOf(aspects: Aspect[], language: Language): string {
  const named = (part: Term['part']) =>
    listed(
      aspects.filter((aspect) => aspect.part === part).map(({ text }) => say(text, language)),
      language,
    )
  const [approach, subject, setting] = [named('approach'), named('subject'), named('setting')]
  const [{ topic, kind } = {} as Partial<Aspect>] = aspects
  const isCovered = aspects.every(
    (aspect) => aspect.part !== 'keyword' && aspect.topic === topic && !aspect.isExcluded,
  )
  if (!kind || !subject || !isCovered) return phrasesOf(aspects, language)
  const object =
    language === 'zh'
      ? [setting, subject].filter(Boolean).join(approach ? '' : '的')
      : [subject, setting].filter(Boolean).join(' in ')
  if (!approach) return object
  return say(subjects[kind] ?? effect, language)
    .replace('{M}', () => approach)
    .replace('{O}', () => object)
}

/** The things in the words of the question. */
export function phrasesOf(aspects: Aspect[], language: Language): string {
  const phrases: string[] = []
  for (const { written, isJoined, isExcluded } of aspects) {
    const without = isExcluded ? { zh: '无', en: 'no ' }[language] : ''
    phrases.push((isJoined ? phrases.pop()! : '') + without + written)
  }
  if (language === 'en') return listed(phrases, language)
  return [phrases.slice(0, -1).join('、'), phrases.at(-1)].filter(Boolean).join('与')
}
