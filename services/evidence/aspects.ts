import type { Pair } from '../data/topics/topic'
import type { Database } from '../frame/database'
import { phraseOf, subjectWords } from '../search/fullText'
import type { Language } from '../writer-ai/sentences'
import {
  findTerms,
  patternOfNames,
  termsAround,
  type Term,
  type TermPart,
} from '../search/question'
import { withoutLimits } from './namedLimits'
import { listed, say } from './wording'

/** One thing that a question speaks of. Only terms that the sample topics know play a part in it. */
export interface Aspect extends Partial<Pick<Term, 'part' | 'kind' | 'topic'>> {
  text: Pair
  /** Full-text expression for it, in both languages where both are known. */
  expression: string
  /** Finds it in a text. */
  pattern: RegExp
  /** The question is about cases without it. */
  isExcluded: boolean
  /** How many works speak of it. */
  works: number
  /** The rarer in the literature, the more it says. */
  weight: number
}

/** Words by which people ask, and that say nothing about what they ask for. */
const ASKING = new RegExp(
  `^(?:${[
    '什么|为什么|这一|合适|适合|恰当|请帮|请|帮我|查找|寻找|检索|推荐|介绍|列出|给出|最新|技术|方案|这篇|稿件|论文|文章|文献|是否|能否|可否|有没有|有无|没有|如何|怎样|怎么|怎么样|哪些|哪个|哪种|多少|多大|为何|究竟|到底|有何|何种|方面|情况|情形|之后|之前|目前|现有|已有|近年来|其中|中的',
    '能够|可以|应该|需要|提高|提升|改善|改进|降低|减少|增加|促进|抑制|导致|引起|有效|效果|效应|作用|影响|因素|差异|区别|比较|相比|获益|证据|结论|局限|风险|一致|幅度|关联|相关|关系',
    '问题|现状|进展|趋势|原因|机制|条件|结果|其他|不同|更好|优于|起到|存在|哪里|以及|或者|还是|他们|它们|对象|主要|设计|质量|可靠|尚未|解决|采用|得到|背景|争论|反映|研究|联合|价值|用于|辅助|常规|发生|下降|延缓|抑制作用|优势|相对|传统|长期|期间|水平|变化|治疗|疗效|预测|事件|使用|成人|患者|人群|保护|世纪|指出|提到|反映出|特点|特征|说明',
    'adults|patients|people|names?|does|do|did|is|are|can|could|should|would|will|has|have|had|improve|increase|reduce|lower|raise|affect|effective|effects?|impact|influence|better|than|compared?|versus|vs|evidence|benefits?|risks?|there|any|whether|differ|factors?|other|about|into|its|their|those|known|much|many|limits?|who|was|were|been|be|it|as|not|no|also|same|found|find|studies|results?|reported|open|questions?|designed|reliable|they|background|debate|tell|after|before|among',
  ].join('|')})$`,
  'i',
)

/** What a question names: the terms that the sample topics know, then what is left, word by word. */
export function thingsNamedIn(
  question: string,
): (Pick<Term, 'text' | 'names'> & Partial<Pick<Term, 'part' | 'kind' | 'topic'>>)[] {
  const { found, rest } = findTerms(question)
  const words = wholeWords(rest.normalize('NFKC'))
    .map((word) => word.replace(/的$/, ''))
    .filter((word) => word.length > 1 && !ASKING.test(word))
    .map((word) => ({ text: [word, word] as const, names: [word, ...termsAround(word)] }))
  return [...found, ...words]
}

/** The same, with what the literature has about each. */
export function aspectsOf(question: string, db: Database): Aspect[] {
  const aspects = new Map<string, Aspect>()
  for (const { names, text, part, kind, topic } of thingsNamedIn(withoutLimits(question))) {
    const expression = names.map(phraseOf).filter(Boolean).join(' OR ')
    if (!expression || aspects.has(expression)) continue
    const pattern = patternOfNames(names)
    const isExcluded = isDenied(question, pattern)
    const known = { text, part, kind, topic, expression, pattern, isExcluded }
    aspects.set(expression, { ...known, ...rarity(db, expression) })
  }
  return [...aspects.values()]
}

/** The words of a text as terms hold them together: the dictionary cuts 心|血管 and 生物|炭. */
function wholeWords(text: string): string[] {
  const whole = subjectWords(text).map((word) => {
    let start = text.indexOf(word)
    let end = start + word.length
    while (start > 0 && isPartOfTerm(text.slice(start - 1, end))) start--
    while (end < text.length && isPartOfTerm(text.slice(start, end + 1))) end++
    return text.slice(start, end)
  })
  const words = [...new Set(whole)]
  return words.filter((word) => !words.some((other) => other !== word && other.includes(word)))
}

const isPartOfTerm = (text: string) =>
  /^\p{Script=Han}+$/u.test(text) && termsAround(text).length > 0

/** Whether the question asks for cases "without diabetes". */
function isDenied(question: string, { source }: RegExp): boolean {
  const denial = String.raw`(?:(?<!有)没有|(?<!有)无|不伴|未患|without |non-?)(?:the )?`
  return new RegExp(`${denial}(?:${source})`, 'i').test(question)
}

/** What no work speaks of counts the most: works on the rest don't answer a question about it. */
function rarity(db: Database, expression: string): Pick<Aspect, 'works' | 'weight'> {
  const { works, all } = db.get<{ works: number; all: number }>(
    `SELECT (SELECT count(*) FROM paper_text WHERE paper_text MATCH ?) AS works,
       (SELECT count(*) FROM papers) AS "all"`,
    expression,
  )!
  return { works, weight: Math.min(Math.log((all + 1) / (works + 1)), 6) }
}

/**
 * The aspects that a work should speak of. Several approaches, outcomes or settings are alternatives:
 * one of them is enough.
 */
export function demandsOf(aspects: Aspect[]): Aspect[][] {
  const demands = new Map<string, Aspect[]>()
  for (const aspect of aspects.filter(({ isExcluded }) => !isExcluded)) {
    const { part, expression } = aspect
    const hasAlternatives = part === 'approach' || part === 'subject' || part === 'setting'
    const key = hasAlternatives ? part : expression
    demands.set(key, [...(demands.get(key) ?? []), aspect])
  }
  return [...demands.values()]
}

const speaksOf = (text: string) => (demand: Aspect[]) =>
  demand.some(({ pattern }) => pattern.test(text))

/** How much of what was asked a text speaks of, from 0 to 1. */
export function coverage(aspects: Aspect[], text: string): number {
  const demands = demandsOf(aspects)
  const sum = (list: Aspect[][]) =>
    list.reduce((total, demand) => total + Math.max(...demand.map(({ weight }) => weight)), 0)
  const all = sum(demands)
  return all ? sum(demands.filter(speaksOf(text))) / all : 0
}

/** The parts of a question that a text doesn't speak of. */
const missingParts = (aspects: Aspect[], text: string) =>
  demandsOf(aspects)
    .filter((demand) => !speaksOf(text)(demand))
    .map(([{ part }]) => part)

/** Whether a work is about what was asked: wholly, about other cases, or about something related. */
export type Fit = 'direct' | 'near' | 'far'

/** So much of a question a work must speak of to be about the whole of it. */
const WHOLE = 0.8

/** Works on other cases than those of the question speak of something near. */
export function fitOf(aspects: Aspect[], text: string): Fit {
  const missing = missingParts(aspects, text)
  if (missing.includes('approach') || missing.includes('subject')) return 'far'
  const hasExcluded = aspects.some(({ isExcluded, pattern }) => isExcluded && pattern.test(text))
  const isNear = hasExcluded || missing.includes('setting') || coverage(aspects, text) < WHOLE
  return isNear ? 'near' : 'direct'
}

/** A question that names nothing of its own is about what the one before it asks. */
export function aspectsOfFirst(questions: string[], db: Database): Aspect[] {
  for (const question of questions) {
    const aspects = aspectsOf(question, db)
    if (aspects.length) return aspects
  }
  return []
}

/** What a question is about, as running text. */
export function thingsIn(aspects: Aspect[], language: Language): string {
  const list = (some: Aspect[]) =>
    listed(
      some.map(({ text }) => say(text, language)),
      language,
    )
  const named = (part: TermPart) => list(aspects.filter((aspect) => aspect.part === part))
  const approach = named('approach')
  const subject = named('subject')
  const isHistory = aspects.some(({ kind }) => kind === 'history')
  if (approach && subject && isHistory) {
    return language === 'zh' ? `${approach}所见的${subject}` : `${subject} as seen in ${approach}`
  }
  if (approach && subject) {
    return language === 'zh'
      ? `${approach}对${subject}的影响`
      : `the effect of ${approach} on ${subject}`
  }
  const rest = aspects.filter(({ part, isExcluded }) => part !== 'setting' && !isExcluded)
  // Beside a known term, the other words say little by themselves.
  const terms = rest.filter(({ part }) => part)
  const settings = aspects.filter(({ part }) => part === 'setting')
  const telling = [terms, settings, rest].find(({ length }) => length) ?? aspects
  const rarest = telling.toSorted((one, other) => other.weight - one.weight)
  return approach || subject || list(rarest.slice(0, 3))
}
