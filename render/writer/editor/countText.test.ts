import { expect, it } from 'vitest'
import { countDocumentWords } from './countText'

it.each([
  ['Hello, world!', 4],
  ['中文写作', 4],
  ['e.g.', 4],
  ['3.14', 3],
  ['GPT-4 模型', 5],
  [' \n　', 0],
  ['👍🏽 naïve', 2],
  ['データ、한글', 6],
])('counts %j as %i words', (text, words) => {
  expect(countDocumentWords(text)).toBe(words)
})
