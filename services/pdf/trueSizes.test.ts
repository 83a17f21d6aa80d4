import { expect, it } from 'vitest'
import { withTrueSizes } from './trueSizes'

it('tells how large characters are that are drawn small in a large place', () => {
  const drawn = (font: string, step: number) =>
    Array.from('湖泊里的水生植物每年都在变化', (text, index) => {
      const x = 50 + index * step
      return { text, x, end: x + 20, y: 100, size: 20, font }
    })
  const [text, heading, usual] = [drawn('text', 10), drawn('heading', 12), drawn('usual', 20)]
  expect(withTrueSizes([...text, ...heading, ...usual])).toEqual([
    ...text.map((piece) => ({ ...piece, size: 10, end: piece.x + 10 })),
    ...heading.map((piece) => ({ ...piece, size: 12, end: piece.x + 12 })),
    ...usual,
  ])
  // Few signs that overlap are those of a formula.
  expect(withTrueSizes([...text, ...usual, ...usual])).toEqual([...text, ...usual, ...usual])
})
