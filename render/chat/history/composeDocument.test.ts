// @vitest-environment jsdom
import { expect, it } from 'vitest'
import type { ReferDoc } from '../chatRecords'
import { composeDocument } from './composeDocument'
import type { MessageRecord } from './previousRecords'

const passage = (source?: string): ReferDoc => ({ page_content: '原文', metadata: { source } })
const message = (content: string, referDocs?: ReferDoc[]) =>
  ({ content, referDocs }) as MessageRecord

it('numbers the cited papers throughout and lets no heading become markup', () => {
  const { html, references } = composeDocument([
    {
      heading: 'p<b & <img src=x onerror=alert(1)>',
      level: 2,
      messages: [
        message('甲[1]，乙[2, 3]', [passage('A.pdf'), passage('B.pdf'), passage('A.pdf')]),
      ],
    },
    {
      heading: '二',
      level: 3,
      messages: [
        message('丙[1][2][9]\n\n```\n没有结束[1]', [passage('B.pdf'), passage()]),
        message('丁[1] <script>alert(1)</script>'),
      ],
    },
  ])
  const body = new DOMParser().parseFromString(html, 'text/html').body
  expect(body.querySelectorAll('script, img')).toHaveLength(0)
  for (const mark of body.querySelectorAll<HTMLElement>('[data-temp-citation]')) {
    mark.replaceWith(`{${mark.dataset.tempCitation}}`)
  }
  expect(
    Array.from(body.children, ({ tagName, textContent }) => [tagName, textContent.trim()]),
  ).toEqual([
    ['H2', 'p<b & <img src=x onerror=alert(1)>'],
    ['P', '甲{1}，乙{2,1}'],
    ['H3', '二'],
    ['P', '丙{2}[2][9]'],
    ['PRE', '没有结束[1]'],
    ['P', '丁[1]'],
  ])
  expect(references).toEqual([{ title: ['A'] }, { title: ['B'] }])
})
