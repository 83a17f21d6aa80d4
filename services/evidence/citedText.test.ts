import { expect, it } from 'vitest'
import { citedFindings } from './citedText'
import { readSources } from './readSources'
import type { Source } from './sourceRecords'

const studies = (works: [title: string, result: string][]) =>
  readSources(
    works.map(
      ([title, result]) =>
        ({
          title,
          summary: `高血压没有疼痛。目的在此。方法在此。结果表明，${result}。`,
          author: '',
        }) as Source,
    ),
  )

it('cites of many works those in which both ends of a range stand', () => {
  const fell = [20, 22, 24, 9, 35].map((share): [string, string] => [
    '氨氯地平对老年高血压患者收缩压的影响',
    `收缩压下降${share}%；脑卒中减少9%`,
  ])
  expect(citedFindings(studies(fell), ['result'])).toEqual([
    '收缩压下降9–35%[citation:1][citation:4][citation:5]',
    '脑卒中减少9%[citation:1][citation:2][citation:3]',
  ])
})
