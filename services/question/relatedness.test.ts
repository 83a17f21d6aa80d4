import { expect, it } from 'vitest'
import { relatedTo } from './relatedness'
import { keyOf } from './words'

it.each([
  ['杂音', '噪声', '心电图'],
  ['衡量', '刻画', '提高'],
  ['缺陷', '缺点', '优势'],
  ['医生', 'doctor', 'patient'],
  ['lost', 'loss', 'gain'],
])('knows that “%s” is nearer to “%s” than to “%s”', (word, near, far) => {
  const nearness = relatedTo(keyOf(word))
  expect(nearness(keyOf(near))).toBeGreaterThan(0.4)
  expect(nearness(keyOf(far))).toBeLessThan(0.2)
})
