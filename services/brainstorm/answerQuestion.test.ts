import { beforeAll, expect, it } from 'vitest'
import { sampleDatabase } from '../../tests/harness/sampleData'
import { makeSettings } from '../../tests/harness/settings'
import { readConversation } from '../question/conversation'
import { readSources } from '../evidence/readSources'
import { COMPREHENSIVE } from '../evidence/sourceRecords'
import { SourceSearch } from '../evidence/sourceSearch'
import { Database } from '../frame/database'
import { answerQuestion } from './answerQuestion'

let search: SourceSearch
beforeAll(async () => {
  const db = new Database(sampleDatabase())
  search = new SourceSearch({ db, settings: (await makeSettings()).settings })
})

function answer(questions: string[]): string {
  const fates = readConversation(questions)
  const limits = { repo: COMPREHENSIVE, types: [], from: '', to: '', count: 30 }
  const sources = readSources(search.find(fates.aspects, limits))
  const asked = { ...fates, missing: [], query: questions[0], subject: '', sources }
  return answerQuestion(asked).content
}

it.each([
  ['What data do they need?', 'How do graph neural networks predict traffic flow?', '数据划分'],
  ['机制是什么？', '体育锻炼对青少年睡眠质量的影响', '睡眠解释了'],
  ['哪种运动最好？', '运动能改善青少年的抑郁吗', '摘要没有说明'],
  ['How much does it cost?', 'Can deep learning find lung nodules?', '摘要没有说明'],
  ['要吃多久才见效？', '吃他汀能不能少得心梗', '六个月后显现'],
  ['研究是在哪些国家做的？', '远程监测对心衰住院率的影响', '摘要没有说明'],
])('answers “%s” after “%s”, or says that the abstracts do not tell', (question, before, told) => {
  const content = answer([question, before])
  expect(content).toContain(told)
  expect(content).not.toBe(answer([before]))
})

it('names the single fact that the abstracts do not tell, beside what they tell', () => {
  expect(answer(['Why do quantum computers need error correction?'])).toContain('没有说明原因。')
  expect(answer(['个人信息在网络平台上得不到保护，起诉难在哪儿？'])).toContain(
    '关于这一点，文献说到：\n\n- 多数争议取决于举证责任的分配',
  )
  expect(answer(['肠道菌群和抑郁症有没有关系？有哪些人群研究'])).not.toContain('没有说明')
})
