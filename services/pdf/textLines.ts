import { usualSigns, withoutSpreading } from '../../render/core/text/printedText'

/** A text that a page draws at once. */
export interface Piece {
  text: string
  x: number
  y: number
  end: number
  size: number
  font: string
  /** Known where it is to be drawn anew: as CSS has it. */
  color?: string
  /** Where the page's own content draws it; nothing for the texts of the forms in it. */
  drawing?: Drawing
}

/** The part of a page's content that draws a text. */
export interface Drawing {
  start: number
  end: number
  /** What may stand in its place, so that everything behind it stays where it is. */
  gap: string
}

/** Texts that stand on one line, without a wide gap between them. */
export interface TextLine extends Piece {
  /** Without raised marks and other small signs, but with all its blanks; two of them stand for a wide gap. */
  plainText: string
  pieces: Piece[]
}

/** A word's end shows as a gap in most files, not as a character. */
export const WORD_GAP = 0.15
/** Between a character and a letter or a digit is usually some white. */
const CHINESE_GAP = 0.5
/** Wider than between the words of a name. */
const WIDE_GAP = 0.7
const COLUMN_GAP = 1.5

/** In the order of their drawing. */
export function joinPieces(pieces: Piece[]): TextLine[] {
  const lines: Piece[][] = []
  for (const piece of pieces) {
    const line = lines.at(-1)
    if (line && continues(line, piece)) line.push(piece)
    else lines.push([piece])
  }
  return lines.map(lineOf).filter(({ text }) => text)
}

function continues(line: Piece[], next: Piece): boolean {
  const last = line[line.length - 1]
  const size = Math.max(last.size, next.size)
  const gap = next.x - last.end
  // Behind the raised number of a cited work, the line goes on below it.
  const { y } = /[\]］]$/.test(last.text) && next.size > last.size ? line[0] : last
  return Math.abs(next.y - y) < size / 2 && gap > -size && gap < size * COLUMN_GAP
}

function lineOf(pieces: Piece[]): TextLine {
  const largest = pieces.reduce((one, other) =>
    other.size > one.size * 1.02 && other.text.trim() ? other : one,
  )
  // Small capitals are as small as marks, but stand on the line.
  const isMark = ({ size, y }: Piece) =>
    size < largest.size * 0.95 && Math.abs(y - largest.y) > largest.size / 10
  const plain = pieces.filter((piece) => !isMark(piece))
  return {
    ...largest,
    // Foreign words and digits in a Chinese line have fonts of their own.
    font: (pieces.find(({ text }) => isCharacter(text)) ?? largest).font,
    text: withoutSpreading(textOf(pieces).replace(/\s+/g, ' ')),
    plainText: textOf(plain),
    pieces,
    x: pieces[0].x,
    end: pieces[pieces.length - 1].end,
  }
}

function textOf(pieces: Piece[]): string {
  let text = ''
  let end = Infinity
  for (const piece of pieces) {
    const isChinese = isCharacter(text.at(-1)) !== isCharacter(piece.text[0])
    const gap = piece.size * (isChinese && !number.test(text) ? CHINESE_GAP : WORD_GAP)
    const blanks = piece.x - end > piece.size * WIDE_GAP ? '  ' : piece.x - end > gap ? ' ' : ''
    text += blanks + withReadLigatures(piece.text)
    end = piece.end
  }
  return usualSigns(text).trim()
}

/** Of a heading or a caption. */
const number = /^[图表圖]?\s*[\d.-]+$/
const isCharacter = (sign = '') => /\p{Script=Han}/u.test(sign)

/** Joined letters of older fonts whose files don't say what they stand for, by their usual places. */
const ligatures: Record<string, string> = {
  ...{ '\u000b': 'ff', '\u000c': 'fi', '\u000d': 'fl', '\u000e': 'ffi', '\u000f': 'ffl' },
  ...{ '\u001b': 'ff', '\u001c': 'fi', '\u001d': 'fl', '\u001e': 'ffi', '\u001f': 'ffl' },
}
/** At the end of a word the same places are those of footnote marks. */
const earlyLigatures: Record<string, string> = { '\u0002': 'fi', '\u0003': 'fl', ...ligatures }

/** In formulas, where they stand alone, the places are those of Greek letters. */
export const withReadLigatures = (text: string): string =>
  text
    .replace(/\p{Cc}(?=\p{Ll})/gu, (sign) => earlyLigatures[sign] ?? sign)
    .replace(/(?<=\p{L})\p{Cc}/gu, (sign) => ligatures[sign] ?? sign)
