import { isTreated, type Asked, type Composed } from '../evidence/asked'
import {
  citedFindings,
  citedLimits,
  describeSource,
  findingsThat,
  postList,
  studiesAmong,
  trialList,
} from '../evidence/citedText'
import { focusOf, type Focus } from '../evidence/focus'
import { bullets } from '../evidence/markdown'
import type { ReadSource } from '../evidence/readSources'
import { subjectOf } from '../evidence/subject'
import { themesOf } from '../evidence/themes'
import type { Group } from '../evidence/treated'

const sections = {
  background: '背景',
  results: '结果',
  adverse: '不利的结果',
  methods: '研究方法',
  limits: '局限',
  studies: '代表性研究',
  trials: '已注册的临床试验',
  posts: '面向公众的说明',
}
type Section = keyof typeof sections

const everything = [
  ...(['results', 'adverse', 'methods', 'limits', 'studies', 'trials', 'posts'] as const),
]

/** Who wants to know something of the works gets that first, or alone. */
const wishes: [sign: RegExp, sections: Section[]][] = [
  [
    /为什么|为何|为啥|原因|机[制理]|怎么会|\b(?:why|reasons?|causes?|mechanisms?)\b/i,
    ['background', ...everything],
  ],
  [
    /副作用|不良反应|坏处|安全|(?:什么|哪些|有)风险|\b(?:side effects?|downsides?|adverse|harms?|safer?|risks)\b/i,
    ['adverse', 'limits', 'studies'],
  ],
  [/先读|先看|哪几?篇|\bread\b|\bpapers?\b/i, ['studies']],
]

const sectionsOn: Record<Focus, Section[]> = {
  results: everything,
  limits: ['limits', 'adverse', 'studies'],
  methods: ['methods', 'studies'],
  background: ['background', 'studies'],
}

const sectionsFor = (question: string): Section[] =>
  wishes.find(([sign]) => sign.test(question))?.[1] ?? sectionsOn[focusOf(question)]

/** What works tell of the things asked about, under a heading of its own where that isn't the whole answer. */
export function answerQuestion(asked: Asked): Composed {
  const { query, wanted, unused, areTogether, groups } = asked
  const isAnswer = isTreated(asked) && areTogether && !unused.length
  const content = groups.flatMap((group) => [
    ...(isAnswer ? [] : [`## 关于${subjectOf(group.things, 'zh')}`]),
    ...tell(group, sectionsFor(wanted)).map(
      ([heading, text]) => `${isAnswer ? '##' : '###'} ${heading}\n\n${text}`,
    ),
  ])
  return { title: query, content: content.join('\n\n') }
}

function tell({ things, works }: Group<ReadSource>, wanted: Section[]) {
  const studies = studiesAmong(works)
  const texts: Record<Section, () => string> = {
    background: () => bullets(citedFindings(studies, ['background']).slice(0, 3)),
    results: () => resultsOf({ things, works: studies }),
    adverse: () => bullets(findingsThat('oppose', studies).slice(0, 3)) || noHarms(wanted, studies),
    methods: () => bullets(citedFindings(studies, ['method']).slice(0, 3)),
    limits: () =>
      bullets([...findingsThat('conditional', studies), ...citedLimits(studies)].slice(0, 4)),
    studies: () => studies.slice(0, 4).map(describeSource).join('\n\n'),
    trials: () => trialList(works, 3),
    posts: () => postList(works, 2),
  }
  return wanted.flatMap((section): [string, string][] => {
    const text = texts[section]()
    return text ? [[sections[section], text]] : []
  })
}

const HARMS = /副作用|不良|side effect|adverse/i

/** Who asks for harms is told that abstracts are silent, in the words by which that was counted. */
function noHarms(wanted: Section[], studies: ReadSource[]): string {
  const isTold = studies.some(({ source }) => HARMS.test(source.summary))
  if (wanted[0] !== 'adverse' || !studies.length || isTold) return ''
  return `这 ${studies.length} 篇文献的摘要中没有出现“副作用”、“不良”、“side effect”、“adverse”。`
}

/** Who leaves open what acts on a thing is told what each does to it. */
function resultsOf({ things, works }: Group<ReadSource>): string {
  const isOpen = !things.some(({ part }) => part === 'approach')
  const themes = isOpen ? themesOf(works, things) : []
  if (themes.length < 2) return bullets(citedFindings(works, ['result']).slice(0, 5))
  return bullets(
    themes.map(({ name, sources }) => {
      const findings = citedFindings(sources, ['result']).slice(0, 2)
      return `**${name}**（${sources.length} 篇）：${findings.join('；')}`
    }),
  )
}
