import { inChinese } from '../data/sampleTrials'
import type { Aspect } from './aspects'
import { relationOf, type Relation, type Task } from './reading'
import type { ReadSource } from './readSources'
import { isPost, isTrial, subjectOfSource } from './sourceRecords'
import { commonFindings, deedOf, namedIn, resultsOf } from './wording'
import { retell } from '../translation/sampleTranslation'
import { sentencesOf } from '../writer-ai/sentences'
import { bullets } from './markdown'

/** More marks than these behind one statement help nobody. */
const MOST_CITED = 3

/** The marks by which an answer cites its sources. */
export const marksFor = (sources: { number: number }[]): string =>
  sources
    .slice(0, MOST_CITED)
    .map(({ number }) => `[citation:${number}]`)
    .join('')

/** The sources that have something to say for themselves. */
export const studiesAmong = (sources: ReadSource[]): ReadSource[] =>
  sources.filter(({ excerpts }) => excerpts.length)

/** What the sources say alike in passages of some kinds, the most often said first, each cited. */
export function citedFindings(
  sources: ReadSource[],
  tasks: Task[],
  isWanted?: (text: string) => boolean,
): string[] {
  const excerpts = sources.flatMap((source) =>
    source.excerpts.filter(({ task }) => tasks.includes(task)),
  )
  return commonFindings(excerpts, 'zh', isWanted, MOST_CITED).map(
    ({ text, evidenceIds }) => text + marksFor(evidenceIds.map((number) => ({ number }))),
  )
}

/** What authors say that their work leaves open. To announce a discussion is to say nothing yet. */
export const citedLimits = (sources: ReadSource[]): string[] =>
  citedFindings(sources, ['limit'], (text) => !text.includes('讨论了'))

/** Results that speak against what was hoped for, or hold under some conditions only. */
export const findingsThat = (relation: Relation, sources: ReadSource[]): string[] =>
  citedFindings(sources, ['result'], (text) => relationOf(text) === relation)

/** What one work did and found, as a sentence. */
export function describeSource(source: ReadSource): string {
  const results = source.excerpts
    .filter(({ task }) => task === 'result')
    .flatMap(({ verbatim }) => resultsOf(verbatim, 'zh'))
  const found = results.length ? `，报告${results.join('，')}` : ''
  return `${namedIn(source, 'zh')}${deedOf(source, 'zh')}${found}${marksFor([source])}。`
}

/** The registered trials among the sources. */
export function trialList(sources: ReadSource[], most: number): string {
  const trials = sources.filter(({ source }) => isTrial(source))
  return bullets(
    trials.slice(0, most).map((trial) => {
      const { summary, title } = trial.source
      const size = factIn(summary, '样本量')
      const facts = [
        trial.year && `${trial.year} 年注册`,
        inChinese(factIn(summary, '试验分期')),
        size && `计划纳入 ${size} 例`,
        inChinese(factIn(summary, '试验状态')),
      ]
      return `${retell(title, 'zh')}（${facts.filter(Boolean).join('，')}）${marksFor([trial])}`
    }),
  )
}

const factIn = (summary: string, label: string): string =>
  new RegExp(`^${label}：(.*)$`, 'm').exec(summary)?.[1] ?? ''

/** What posts tell everybody, which is no evidence. */
export const postList = (sources: ReadSource[], most: number): string =>
  bullets(
    sources
      .filter(({ source }) => isPost(source))
      .slice(0, most)
      .map((post) => {
        const first = sentencesOf(post.source.summary)[0].replace(/[。！？]$/, '')
        return `${post.source.origin}《${post.title}》写道：“${first}”${marksFor([post])}`
      }),
  )

/** The sources that speak of every single thing that was asked about, not only of one among several. */
export const speakingOfAll = (sources: ReadSource[], aspects: Aspect[]): ReadSource[] =>
  sources.filter(({ source }) => {
    const text = subjectOfSource(source)
    return aspects.every(({ pattern, isExcluded }) => pattern.test(text) !== isExcluded)
  })
