import { expect, it } from 'vitest'
import { groupFragments, resolveMergedBbox, type ImageFragment } from './imageGroups'

function fragment(bbox: number[], description = '', pageIndex = 0): ImageFragment {
  const caption = { description, descriptionHtml: '', descriptionMarkdown: description }
  return { path: '', rotation: 0, bbox, pageIndex, blob: new Blob(), ...caption }
}
const upper = [0, 100, 400, 300]

it.each([
  ['below each other', [fragment(upper), fragment([0, 325, 400, 500])], [2]],
  ['too far below', [fragment(upper), fragment([0, 331, 400, 500])], [1, 1]],
  ['side by side', [fragment([0, 200, 400, 300]), fragment([500, 210, 900, 800])], [2]],
  ['not level', [fragment([0, 200, 400, 300]), fragment([500, 211, 900, 800])], [1, 1]],
  ['on two pages', [fragment(upper), fragment(upper, '', 1)], [1, 1]],
  [
    'each continuing the one before',
    [fragment(upper), fragment([0, 310, 400, 600]), fragment([0, 610, 400, 900])],
    [3],
  ],
  [
    'with another between them',
    [fragment(upper), fragment([0, 700, 400, 900]), fragment([0, 310, 400, 500])],
    [1, 1, 1],
  ],
  ['of no known place', [fragment([]), fragment([])], [1, 1]],
  [
    'of one number',
    [fragment(upper, 'Fig. 2a Rain'), fragment([0, 310, 400, 500], 'Figure 2b. Wind')],
    [2],
  ],
  [
    'of two numbers with a part between them',
    [
      fragment(upper, '图 1 降雨'),
      fragment([0, 310, 400, 500]),
      fragment([0, 510, 400, 600], '图2'),
    ],
    [2, 1],
  ],
  [
    'of two series',
    [fragment(upper, 'Fig. 1 a'), fragment([0, 310, 400, 500], 'Extended Data Fig. 1 a')],
    [1, 1],
  ],
])('groups pictures %s', (_, fragments, sizes) => {
  expect(groupFragments(fragments).map((group) => group.length)).toEqual(sizes)
})

it('encloses all pictures of a group, whichever corners their boxes name', () => {
  const boxes = [fragment([400, 300, 100, 200]), fragment([150, 250, 500])]
  expect(resolveMergedBbox(boxes)).toEqual([100, 0, 500, 300])
})
