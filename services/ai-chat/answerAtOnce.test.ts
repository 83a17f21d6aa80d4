import { expect, it } from 'vitest'
import { answerAtOnce } from './answerAtOnce'
import { ReplyText } from './reply'

const record = {
  title: 'Soil carbon',
  author: [
    { first_name: 'Anna', last_name: 'Keller' },
    { first_name: '伟', last_name: '张' },
  ],
  source: 'Soil Journal',
}

it.each([
  ['作者是谁？', ['Anna Keller、张伟']],
  ['Who wrote this paper, and when?', ['Anna Keller, 张伟']],
  ['这篇文章发表在哪个期刊？', ['Soil Journal']],
  ['谢谢！', ['不客气']],
  ['What did the authors find?', undefined],
  ['When were the samples taken?', undefined],
  ['好的土壤是什么样的？', undefined],
])('tells from the record what “%s” asks for', (question, expected) => {
  const reply = new ReplyText(/\p{Script=Han}/u.test(question) ? 'zh' : 'en')
  const paper = { title: record.title, record, hash_id: '', isNamed: true }
  expect(answerAtOnce(reply, question, [paper])).toBe(expected !== undefined)
  for (const text of expected ?? []) expect(reply.content).toContain(text)
})
