import type { PageRect } from '../annotation'

export const union = (one: PageRect, other: PageRect): PageRect => [
  Math.min(one[0], other[0]),
  Math.min(one[1], other[1]),
  Math.max(one[2], other[2]),
  Math.max(one[3], other[3]),
]

export const toHundredths = (value: number) => Math.round(value * 100) / 100
