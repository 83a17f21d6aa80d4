import type { Piece } from './textLines'

/** Characters are as wide as high; where they stand so much nearer, they are drawn smaller than their font says. */
const NEAREST = 0.75
const FEWEST = 10

/** Some programs draw each character small in a large place, so that it reaches over the next. Gives all their true size. */
export function withTrueSizes(pieces: Piece[]): Piece[] {
  const steps = new Map<string, number[]>()
  for (const [index, { text, font, size, x, y }] of pieces.entries()) {
    const next = pieces[index + 1]
    const areCharacters = [text, next?.text ?? ''].every((sign) => /^\p{Script=Han}$/u.test(sign))
    if (areCharacters && next.y === y && next.x > x)
      steps.set(font, [...(steps.get(font) ?? []), (next.x - x) / size])
  }
  const scales = new Map<string, number>()
  for (const [font, shares] of steps) {
    const scale = shares.toSorted((one, other) => one - other)[Math.floor(shares.length / 2)]
    if (shares.length > FEWEST && scale < NEAREST) scales.set(font, scale)
  }
  return pieces.map((piece) => {
    const scale = scales.get(piece.font)
    const { x, end, size } = piece
    return scale ? { ...piece, size: size * scale, end: x + (end - x) * scale } : piece
  })
}
