import { expect, it } from 'vitest'
import { captionStyle, layOutGroup, scaleOf } from './groupLayout'
import type { ImageFragment } from './imageGroups'

const fragment = (...bbox: number[]) => ({ bbox }) as ImageFragment
const one = { x: 1, y: 1 }

it.each([
  [1, { fontSize: 14, lineHeight: 18, paddingX: 8, paddingY: 6, gap: 8 }],
  [2, { fontSize: 24, lineHeight: 36, paddingX: 12, paddingY: 8, gap: 12 }],
])('writes captions at scale %i in readable letters', (scale, style) => {
  expect(captionStyle({ x: scale, y: scale })).toEqual(style)
})

it('takes the scale of the finest picture, within what can be drawn', () => {
  const fragments = [fragment(0, 0, 100, 100), fragment(0, 100, 100, 200)]
  const coarse = { width: 100, height: 300 }
  expect(scaleOf(fragments, [coarse, { width: 200, height: 100 }])).toEqual({ x: 2, y: 3 })
  expect(scaleOf([fragment(0, 0, 1000, 0)], [{ width: 500, height: 5000 }]).y).toBe(5000)
  const sliver = [fragment(0, 0, 1000, 1000), fragment(0, 0, 1, 1000)]
  expect(scaleOf(sliver, [coarse, coarse]).x).toBeCloseTo(16.384)
})

it('moves each row below the captions above it', () => {
  const left = fragment(100, 100, 200, 200)
  const right = fragment(300, 105, 400, 200)
  const below = fragment(100, 210, 400, 300)
  const last = fragment(100, 310, 400, 400)
  const heights = new Map([
    [left, 30],
    [right, 20],
    [below, 40],
  ])
  const { places, ...size } = layOutGroup([left, right, below, last], heights, one)
  expect(places).toEqual([
    { x: 0, y: 38, width: 100, height: 100, captionY: 0 },
    { x: 200, y: 43, width: 100, height: 95, captionY: 15 },
    { x: 0, y: 196, width: 300, height: 90, captionY: 148 },
    { x: 0, y: 296, width: 300, height: 90, captionY: 288 },
  ])
  expect(size).toEqual({ width: 300, height: 386, shrink: 1 })
  expect(layOutGroup([left, last], new Map([[left, 32_460]]), one).shrink).toBeCloseTo(0.5, 2)
})
