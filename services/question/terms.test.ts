import { expect, it } from 'vitest'
import { isNamed, speaksOf, termsIn } from './terms'

it.each([
  ['用了多少家公司的年报？', '公司 年报'],
  ['参加者中有精神健康问题的占多少？', '参加者 精神健康'],
  ['根除幽门螺杆菌后血红蛋白变化如何？', '根除 幽门螺杆菌 血红蛋白'],
  ['替莫唑胺会不会引起头痛？', '替莫唑胺 头痛'],
  ['Does COVID-19 raise blood pressure?', 'COVID-19 blood pressure'],
])('cuts “%s” into the things that it names', (question, expected) => {
  const named = termsIn(question).filter(isNamed)
  expect(named.map(({ name }) => name).join(' ')).toBe(expected)
})

it.each([
  ['孕妇', 'Pregnant participants were excluded.', true],
  ['招募', 'We enlisted forty smokers.', true],
  ['traffic congestion', '剑南大道南段较为拥堵。', true],
  ['blood pressure', '干预组的血压较低。', true],
  ['side effects', '两组的不良反应相近。', true],
  ['carbon', '碳的损失很小。', true],
  ['收入', 'Errors were taken from the reporting system.', false],
  ['AI', 'The air was dry.', false],
  ['it runs on Windows', 'The detection windows overlap.', false],
  ['it runs on Windows', 'Windows 10 or later is needed.', true],
])('looks for “%s” also in other words and the other language: “%s”', (name, text, expected) => {
  expect(termsIn(name).some((term) => speaksOf(term, text))).toBe(expected)
})
