import { expect, it } from 'vitest'
import { writeLatex } from './latex'

it('knows a transposed matrix, whose sign many files call another', () => {
  const piece = (text: string, x: number, y: number, size: number) => ({
    ...{ text, x, y, size, end: x + size / 2 },
    ...{ font: '', color: '', isVisible: true },
  })
  const pieces = [piece('X', 0, 0, 10), piece('>', 5, 4, 7), piece('β', 10, 0, 10)]
  expect(writeLatex(pieces, [])).toBe(String.raw`X^{\top}\beta`)
})
