import { expect, it } from 'vitest'
import { withTrueSizes } from './trueSizes'

it('tells how large characters are that are drawn small in a large place', () => {
  const drawn = (font: string, step: number) =>
    Array.from('湖泊里的水生植物每年都在变化', (text, index) => {
      const x = 50 + index * step
      return { text, x, end: x + 20, y: 100, size: 20, font }
    })
  const [small, usual] = [drawn('small', 10), drawn('usual', 20)]
  expect(withTrueSizes([...small, ...usual])).toEqual([
    ...small.map((piece) => ({ ...piece, size: 10, end: piece.x + 10 })),
    ...usual,
  ])
})
