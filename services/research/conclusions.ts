import type { Language } from '../writer-ai/sentences'
import { subjectOf, type Aspect } from '../evidence/aspects'
import {
  aspectsOfSubQuestion,
  countWorks,
  documentOf,
  evidenceFor,
  type Claim,
  type Dossier,
  type Evidence,
  type SubQuestion,
} from './dossier'
import { answeringTasks, focusOf, type Focus } from '../evidence/focus'
import { relationOf } from '../evidence/reading'
import type { Work } from './stages'
import {
  capitalised,
  commonFindings,
  listed,
  say,
  worksInWords,
  type Finding,
} from '../evidence/wording'

/** Draws from the evidence on a sub-question what it comes to. */
export function concludeFor(subQuestion: SubQuestion, dossier: Dossier, { tell }: Work): void {
  const { code, title, id } = subQuestion
  const tasks = answeringTasks[focusOf(title)]
  const found = evidenceFor(dossier, id).filter(({ task }) => tasks.includes(task))
  if (found.length) dossier.claims.push(claimFrom(found, subQuestion, dossier))
  tell('activity', {
    agent: '综合推理',
    title: `${code} ${found.length ? '形成结论' : '没有结论'}`,
    detail: found.length ? dossier.claims.at(-1)!.text : '没有证据，不作推断',
  })
}

function claimFrom(found: Evidence[], subQuestion: SubQuestion, dossier: Dossier): Claim {
  const language = dossier.scope.reportLang
  const aspects = aspectsOfSubQuestion(subQuestion, dossier)
  const focus = focusOf(subQuestion.title)
  const parts = comparedParts(found, aspects, dossier, language).map(({ name, excerpts }) => ({
    name,
    findings: findingsIn(excerpts, focus, language).slice(0, name ? 2 : 3),
  }))
  // Each thing that is compared is named with its results.
  const others = aspects.filter(
    ({ text }) => !parts.some(({ name }) => name === say(text, language)),
  )
  const things = subjectOf(others.length ? others : aspects, language)
  const text = openings[focus][language]
    .replace('{n}', worksInWords(countWorks(found), language))
    .replace('{X}', () => things)
    .replace('{results}', () => parts.map((part) => resultsIn(part, language)).join(gap[language]))
  const findings = parts.flatMap((part) => part.findings)
  // Of the things compared each needs works that agree.
  const agreeing = parts.map((part) => Math.max(...part.findings.map((one) => one.documents.size)))
  return {
    id: dossier.claims.length + 1,
    point: pointOf(things, parts, language),
    text: capitalised(text),
    ...certaintyOf(found, Math.min(...agreeing), language),
    subQuestionCode: subQuestion.code,
    evidenceIds: [...new Set(findings.flatMap(({ evidenceIds }) => evidenceIds))],
    type: 'supported',
  }
}

/** What speaks against a thing is its limits, and comes last among its results. */
function findingsIn(excerpts: Evidence[], focus: Focus, language: Language): Finding[] {
  const isAdverse = (text: string) => relationOf(text) === 'oppose'
  const findings = commonFindings(
    excerpts,
    language,
    (text, { task }) => focus !== 'limits' || task !== 'result' || isAdverse(text),
  )
  return focus === 'limits'
    ? findings
    : findings.sort((one, other) => Number(isAdverse(one.text)) - Number(isAdverse(other.text)))
}

const gap = { zh: '；', en: '; ' }

const openings: Record<Focus, Record<Language, string>> = {
  results: {
    zh: '{n}考察了{X}：{results}。',
    en: '{n} on {X} found that {results}.',
  },
  limits: {
    zh: '关于{X}，{n}提到了局限或风险：{results}。',
    en: '{n} on {X} named limits or risks: {results}.',
  },
  methods: {
    zh: '关于{X}，{n}交代了研究设计：{results}。',
    en: '{n} on {X} described the design: {results}.',
  },
  background: {
    zh: '关于{X}，{n}交代了背景：{results}。',
    en: '{n} on {X} gave the background: {results}.',
  },
}

interface Part {
  /** What a sub-question compares; empty when it compares nothing. */
  name: string
  findings: Finding[]
}

function resultsIn({ name, findings }: Part, language: Language): string {
  const list = findings.map(({ text, documents: { size } }) =>
    size < 2 ? text : language === 'zh' ? `${text}（${size} 篇）` : `${text} (${size} works)`,
  )
  if (language === 'zh') return (name && `就${name}而言，`) + list.join('，')
  return (name && `for ${name}, `) + listed(list, language)
}

function pointOf(things: string, parts: Part[], language: Language): string {
  const colon = language === 'zh' ? '：' : ': '
  return parts
    .map(({ name, findings }) => `${name || things}${colon}${findings[0].text}`)
    .join(gap[language])
}

/** So many works have to report the same before it counts as certain. */
const SEVERAL = 3

/** How far a conclusion can be trusted, and what speaks against more. */
function certaintyOf(
  used: Evidence[],
  agreeing: number,
  language: Language,
): Pick<Claim, 'certainty' | 'downgradeReason'> {
  const doubt = (name: keyof typeof doubts) => doubts[name][language]
  if (countWorks(used) === 1) return { certainty: '低', downgradeReason: doubt('single') }
  if (used.some(({ relation }) => relation === 'oppose')) {
    return { certainty: '中', downgradeReason: doubt('mixed') }
  }
  if (agreeing < SEVERAL) return { certainty: '中', downgradeReason: doubt('few') }
  return { certainty: '高', downgradeReason: '' }
}

const doubts = {
  single: { zh: '只有一篇文献', en: 'there is only one work' },
  mixed: { zh: '部分文献报告了不利的结果', en: 'some works report unfavourable results' },
  few: { zh: '报告同一结果的文献不足三篇', en: 'fewer than three works report the same result' },
}

/** The evidence for each of the things that a sub-question compares; all together if it compares none. */
function comparedParts(
  excerpts: Evidence[],
  aspects: Aspect[],
  dossier: Dossier,
  language: Language,
): { name: string; excerpts: Evidence[] }[] {
  for (const part of ['setting', 'approach', 'subject'] as const) {
    const groups = aspects
      .filter((aspect) => aspect.part === part)
      .map(({ text }) => ({
        name: say(text, language),
        excerpts: excerpts.filter(
          ({ documentId }) => documentOf(dossier, documentId)[part]?.[0] === text[0],
        ),
      }))
      .filter((group) => group.excerpts.length)
    if (groups.length > 1) return groups
  }
  return [{ name: '', excerpts }]
}
