import { usualSigns, withoutSpreading } from './printedText'

/** A text that a page draws at once. */
export interface PrintedPiece {
  text: string
  x: number
  y: number
  end: number
  size: number
  font: string
}

/** A word's end shows as a gap in most files, not as a character. */
export const WORD_GAP = 0.15
/** Between a character and a letter or a digit is usually some white. */
const CHINESE_GAP = 0.5

/** The text of a line as one reads it. */
export function readLine(pieces: Pick<PrintedPiece, 'text' | 'x' | 'end' | 'size'>[]): string {
  let text = ''
  let end = Infinity
  for (const piece of pieces) {
    const isChinese = isCharacter(text.at(-1)) !== isCharacter(piece.text[0])
    const gap = piece.size * (isChinese && !number.test(text) ? CHINESE_GAP : WORD_GAP)
    text += (piece.x - end > gap ? ' ' : '') + piece.text
    end = piece.end
  }
  return withoutSpreading(usualSigns(text).replace(/\s+/g, ' ').trim())
}

/** Of a heading or a caption. */
const number = /^[图表圖]?\s*[\d.-]+$/
const isCharacter = (sign = '') => /\p{Script=Han}/u.test(sign)
