import { expect, it } from 'vitest'
import { moveItem } from './moveItem'

const outline = [
  '# 土壤',
  '- 一',
  '- 二',
  '  - 深',
  '',
  '  续',
  '- 三',
  '1. 甲',
  '2. 乙',
  '   - 丙',
]

it.each([
  [
    'below the item before it, with all that it has',
    2,
    'in',
    [2, '  - 二', '    - 深', '', '    续', '- 三'],
  ],
  ['below a number, where its text begins', 8, 'in', [8, '   2. 乙', '      - 丙']],
  ['out beside the item above', 3, 'out', [3, '- 深', '']],
  ['nowhere when it is the first', 1, 'in', []],
  ['nowhere when it is far out already', 6, 'out', []],
] as const)('moves an item %s', (_where, line, direction, [first = 0, ...changed]) => {
  const wanted = outline.toSpliced(Number(first), changed.length, ...(changed as string[]))
  expect(moveItem(outline, [line, line], direction)).toEqual(wanted)
})

it('moves all chosen items, and leaves other lines alone', () => {
  expect(moveItem(['- 一', '- 二', '- 三'], [1, 2], 'in')).toEqual(['- 一', '  - 二', '  - 三'])
  expect(moveItem(outline, [0, 0], 'in')).toBeUndefined()
})
