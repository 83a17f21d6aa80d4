import type { Asked, Composed } from '../evidence/asked'
import { basisOf, comparedIn } from '../evidence/basis'
import {
  citedFindings,
  citedLimits,
  describeSource,
  findingsThat,
  postList,
  studiesAmong,
  trialList,
} from '../evidence/citedText'
import { bullets } from '../evidence/markdown'
import { extremeIn, factsIn } from '../question/answerSigns'
import { kindIn } from '../question/kinds'
import { withoutLimits } from '../question/namedLimits'
import { roleOf } from '../question/roles'
import { speaksOf, termsIn } from '../question/terms'
import { answeringTasks, focusOf } from '../evidence/focus'
import type { Task } from '../evidence/reading'
import type { ReadSource } from '../evidence/readSources'

const MOST_FINDINGS = 5
const MOST_STUDIES = 4

/** The answer first, then the works behind it and what speaks against them. */
export function answerQuestion(asked: Asked): Composed {
  const { query, sources, aspects } = asked
  const studies = studiesAmong(sources)
  const isOnLimits = focusOf(query) === 'limits'
  const detail = studies.length && !isOnLimits ? detailOf(asked, studies) : []
  if (asked.asksOn && detail.length) {
    return { title: query, content: [basisOf(asked, studies), ...detail].join('\n\n') }
  }
  const limits = isOnLimits ? [] : findingsThat('oppose', studies).slice(0, 3)
  const compared = comparedIn(aspects, studies)
  const examples =
    compared.length > 1
      ? [...new Set(compared.flatMap((group) => group.sources.slice(0, 2)))]
      : studies
  const sections: [heading: string, text: string][] = [
    ['代表性研究', examples.slice(0, MOST_STUDIES).map(describeSource).join('\n\n')],
    ['不利的结果', bullets(limits)],
    ['已注册的临床试验', trialList(sources, 3)],
    ['面向公众的说明', postList(sources, 2)],
  ]
  const content = [
    basisOf(asked, studies),
    ...detail,
    ...answersTo(asked, studies),
    ...sections.filter(([, text]) => text).map(([heading, text]) => `## ${heading}\n\n${text}`),
  ]
  return { title: query, content: content.filter(Boolean).join('\n\n') }
}

const QUESTION =
  /[?？]\s*$|[吗呢么]$|什么|怎|哪|多[久少大]|^(?:what|how|which|who|do|is|are|can)\b/i
const YES_OR_NO = /^(?:do|does|did|is|are|was|were|can|could|will|has|have)\b|吗[?？]?$/i
const EXTREMES = { largest: /最[大多高好快]/, smallest: /最[小少低差慢]/ }
const MORE = /还有|其[他它]|别的|更多|继续|\b(?:more|others?|else)\b/i

/** "In more detail" and "还有别的吗？" want just more. */
const isNewQuestion = (query: string): boolean =>
  QUESTION.test(query) && !MORE.test(query) && !kindIn(query)

const factNames: Record<string, string> = {
  reason: '原因',
  place: '地点',
  time: '时间',
  cost: '费用',
  tool: '所用的工具',
  example: '例子',
  person: '有关的人',
}

/** A single fact that is asked for, or that the abstracts don't tell it. */
function detailOf({ query, asksOn, aspects }: Asked, studies: ReadSource[]): string[] {
  // "Carbon prices" are a thing, and no price that is asked for.
  const known = aspects.filter(({ kind }) => kind)
  const rest = known.reduce((text, { written }) => text.replace(written, ''), query)
  const extreme = extremeIn(rest)
  const facts = asksOn || !YES_OR_NO.test(query) ? factsIn(rest) : []
  const signs = [
    ...facts.map(([, sign]) => sign),
    ...(asksOn && extreme ? [EXTREMES[extreme]] : []),
  ]
  // Other words of a question name its things, unless these were named before.
  const isOpen = !signs.length && asksOn && isNewQuestion(query)
  const words = isOpen ? termsIn(withoutLimits(rest)) : []
  const sought = words.filter(({ importance }) => importance >= 0.5)
  if (!signs.length && !isOpen) return []
  const isTold = (text: string) =>
    signs.some((sign) => sign.test(text)) || sought.some(({ pattern }) => pattern.test(text))
  // How long patients were followed is no answer to how long a treatment takes.
  const isOnStudies = /研究|文献|样本|\bstud(?:y|ies)\b/i.test(query)
  const tasks: Task[] = isOnStudies ? ['result', 'method', 'limit'] : ['result', 'limit']
  const told = citedFindings(studies, tasks, isTold)
  if (told.length) return ['关于这一点，文献说到：', bullets(told.slice(0, MOST_FINDINGS))]
  const silent = facts.map(([fact]) => factNames[fact]).join('和')
  return [
    asksOn || !silent
      ? `“${query}”这一点，这些文献的摘要没有说明。`
      : `这些文献的摘要没有说明${silent}。`,
  ]
}

function answersTo({ query, aspects }: Asked, studies: ReadSource[]): string[] {
  if (!studies.length) return []
  const isOnLimits = focusOf(query) === 'limits'
  const tasks = answeringTasks[focusOf(query)]
  const compared = comparedIn(aspects, studies)
  if (compared.length > 1) {
    return compared.map(({ name, sources }) => {
      if (!sources.length) return `**${name}**：检索到的文献没有谈到它的结果。`
      const findings = isOnLimits ? findingsThat('oppose', sources) : citedFindings(sources, tasks)
      const told = findings.slice(0, 3).join('；') || '没有报告不利的结果'
      return `**${name}**（${sources.length} 篇）：${told}。`
    })
  }
  const limits = isOnLimits ? limitsOf(studies) : []
  if (limits.length) return limits
  // What methods are for is no quantity, and neither is a disease.
  const subjects = aspects.filter(
    (aspect) =>
      roleOf(aspect) === 'subject' &&
      (!aspect.part || aspect.part === 'subject') &&
      aspect.kind !== 'method',
  )
  // What no topic knows was asked about as well: 通信太慢怎么办？
  const sought = [...subjects, ...aspects.filter(({ kind }) => !kind)]
  const isOnSubject = (text: string) =>
    sought.some(({ written, pattern }) => speaksOf({ name: written, pattern }, text))
  const onSubject = citedFindings(studies, tasks, isOnSubject)
  const findings = citedFindings(studies, tasks, (text) => !isOnSubject(text))
  const names = [...new Set(subjects.map(({ text }) => text[1]))].join('、')
  const isSilent = focusOf(query) === 'results' && subjects.length > 0 && !onSubject.length
  return [
    isOnLimits ? '这些文献的摘要没有报告不利的结果，也没有说明局限。' : '',
    isSilent
      ? `这些文献的摘要没有给出${names}本身的数值，报告的是与之相关的结果：`
      : '文献中说得最多的是：',
    bullets([...onSubject, ...findings].slice(0, MOST_FINDINGS)),
  ]
}

/** Where the works tell neither, what they found is all that can answer. */
function limitsOf(studies: ReadSource[]): string[] {
  const adverse = findingsThat('oppose', studies)
  const limits = [...citedLimits(studies), ...findingsThat('conditional', studies)]
  if (!adverse.length && !limits.length) return []
  return [
    adverse.length
      ? `报告了不利的结果：\n\n${bullets(adverse.slice(0, 3))}`
      : '这些文献的摘要没有报告不利的结果。',
    limits.length
      ? `适用范围和尚未解决的问题：\n\n${bullets(limits.slice(0, MOST_FINDINGS))}`
      : '这些文献的摘要没有说明局限。',
  ]
}
