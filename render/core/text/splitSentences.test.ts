import { expect, it } from 'vitest'
import { splitPositionedTextToSentences, splitTextToSentences } from './splitSentences'

it.each([
  ['价格是3.5元。下一句', ['价格是3.5元。', '下一句']],
  ['结果（见表1。）很好。其次', ['结果（见表1。）很好。', '其次']],
  ['See Fig. 3 for details. Next', ['See Fig. 3 for details.', 'Next']],
  ['X et al. found it. Next', ['X et al. found it.', 'Next']],
  ['共3.', ['共3.']],
  ['a|b\nc', ['a', 'b', 'c']],
  ['| |  \n ', []],
  ['好。。', ['好。', '。']],
  ['1。2。3。4。5。6。', ['1。', '2。', '3。', '4。', '5。']],
])('cuts %j', (text, sentences) => {
  expect(splitTextToSentences(text)).toEqual(sentences)
})

it('tells where a citation for a sentence goes, across pieces of text', () => {
  const chunks = [
    { text: ' Hello world.', startPos: 10 },
    { text: ' ', startPos: 23 },
    { text: '再见 ', startPos: 40 },
  ]
  expect(splitPositionedTextToSentences(chunks)).toEqual([
    { text: 'Hello world.', startPos: 11, insertPos: 22 },
    { text: '再见', startPos: 40, insertPos: 42 },
  ])
})
