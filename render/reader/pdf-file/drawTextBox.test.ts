// @vitest-environment happy-dom
import { expect, it } from 'vitest'
import { linesOf } from './drawTextBox'

it.each([
  ['结论与实验不一致，需要核对', ['结论与实验不一', '致，需要核对']],
  ['再核对 raw data。好', ['再核对 raw', 'data。好']],
  ['10.1016/j.cpc', ['10.1016', '/j.cpc']],
  ['一\n\n二', ['一', '', '二']],
])('breaks %j into lines', (text, lines) => {
  expect(linesOf(text, (line) => line.length <= 7).map((line) => line.trimEnd())).toEqual(lines)
})
