import type { Page, PdfFile } from './pdfFile'
import { readFont, type Font } from './pdfFont'
import { PdfString, Word, type Dictionary, type PdfValue } from './pdfSyntax'

/** Texts that stand on one line, without a wide gap between them. */
export interface TextLine {
  text: string
  /** Without raised marks and other small signs. */
  plainText: string
  x: number
  y: number
  end: number
  size: number
  font: string
}

type Piece = Omit<TextLine, 'plainText'>

/** Scale, slant and place: a point (x, y) comes to lie at (ax + cy + e, bx + dy + f). */
type Matrix = [a: number, b: number, c: number, d: number, e: number, f: number]

const unmoved: Matrix = [1, 0, 0, 1, 0, 0]
const MAX_FORM_DEPTH = 5
/** No line of a page is longer. */
const MAX_BYTES = 2000

function multiply(inner: Matrix, outer: Matrix): Matrix {
  const [a, b, c, d, e, f] = inner
  const [A, B, C, D, E, F] = outer
  return [
    a * A + b * C,
    a * B + b * D,
    c * A + d * C,
    c * B + d * D,
    e * A + f * C + E,
    e * B + f * D + F,
  ]
}

/** The lines of a page from top to bottom. What is written upwards, such as a stamp at its side, is left out. */
export function readPageLines(file: PdfFile, page: Page): TextLine[] {
  const painter = new TextPainter(file)
  painter.paint(page.content, page.resources, unmoved)
  return joinPieces(painter.pieces).sort((one, other) => other.y - one.y || one.x - other.x)
}

interface TextState {
  matrix: Matrix
  font?: Font
  fontName: string
  size: number
  leading: number
  characterSpace: number
  wordSpace: number
  stretch: number
  rise: number
}

/** Follows a page's drawing, as far as it shows text. */
class TextPainter {
  readonly pieces: Piece[] = []
  readonly #fonts = new Map<PdfValue, Font>()

  constructor(private readonly file: PdfFile) {}

  paint(content: string, resources: Dictionary, matrix: Matrix, depth = 0): void {
    const fonts = this.file.dictionary(resources.get('Font'))
    const forms = this.file.dictionary(resources.get('XObject'))
    let state: TextState = {
      matrix,
      fontName: '',
      size: 1,
      leading: 0,
      characterSpace: 0,
      wordSpace: 0,
      stretch: 1,
      rise: 0,
    }
    const saved: TextState[] = []
    let line = unmoved
    let text = unmoved

    const moveLine = (x: number, y: number) => (text = line = multiply([1, 0, 0, 1, x, y], line))
    const show = (value: PdfValue) => {
      if (!(value instanceof PdfString) || !state.font) return
      const { size, stretch, characterSpace, wordSpace, rise } = state
      const glyphs = state.font.read(value.bytes.slice(0, MAX_BYTES))
      const width = glyphs.reduce(
        (sum, { text, width }) =>
          sum + (width / 1000) * size + characterSpace + (text === ' ' ? wordSpace : 0),
        0,
      )
      const place = multiply([1, 0, 0, 1, 0, rise], multiply(text, state.matrix))
      this.#add(glyphs.map(({ text }) => text).join(''), place, width * stretch, state)
      text = multiply([1, 0, 0, 1, width * stretch, 0], text)
    }

    const reader = this.file.read(content)
    let values: PdfValue[] = []
    for (let value = reader.next(); value !== undefined; value = reader.next()) {
      if (!(value instanceof Word)) {
        values.push(value)
        continue
      }
      const numbers = values.map(Number)
      switch (value.text) {
        case 'q':
          saved.push({ ...state })
          break
        case 'Q':
          state = saved.pop() ?? state
          break
        case 'cm':
          state.matrix = multiply(numbers as Matrix, state.matrix)
          break
        case 'BT':
          text = line = unmoved
          break
        case 'Tf': {
          const font = fonts.get(String(values[0]))
          state.fontName = String(values[0])
          state.size = numbers[1]
          state.font = font ? this.#font(font) : undefined
          break
        }
        case 'Td':
          moveLine(numbers[0], numbers[1])
          break
        case 'TD':
          state.leading = -numbers[1]
          moveLine(numbers[0], numbers[1])
          break
        case 'Tm':
          text = line = numbers as Matrix
          break
        case 'T*':
          moveLine(0, -state.leading)
          break
        case 'TL':
          state.leading = numbers[0]
          break
        case 'Tc':
          state.characterSpace = numbers[0]
          break
        case 'Tw':
          state.wordSpace = numbers[0]
          break
        case 'Tz':
          state.stretch = numbers[0] / 100
          break
        case 'Ts':
          state.rise = numbers[0]
          break
        case 'Tj':
          show(values[0])
          break
        case "'":
        case '"':
          moveLine(0, -state.leading)
          show(values[values.length - 1])
          break
        case 'TJ':
          for (const part of Array.isArray(values[0]) ? values[0] : []) {
            if (typeof part !== 'number') show(part)
            else text = multiply([1, 0, 0, 1, (-part / 1000) * state.size * state.stretch, 0], text)
          }
          break
        case 'Do':
          if (depth < MAX_FORM_DEPTH)
            this.#paintForm(forms.get(String(values[0])), resources, state.matrix, depth)
          break
        case 'ID':
          // The bytes of a small picture.
          reader.take(/[^]*?\sEI(?=\s)/y)
          break
      }
      values = []
    }
  }

  #paintForm(
    form: PdfValue | undefined,
    resources: Dictionary,
    matrix: Matrix,
    depth: number,
  ): void {
    const dictionary = this.file.dictionary(form)
    if (dictionary.get('Subtype') !== 'Form') return
    const own = this.file.list(dictionary.get('Matrix')).map(Number)
    const inside = own.length === 6 ? multiply(own as Matrix, matrix) : matrix
    const ownResources = dictionary.has('Resources')
      ? this.file.dictionary(dictionary.get('Resources'))
      : resources
    this.paint(this.file.stream(form), ownResources, inside, depth + 1)
  }

  #font(value: PdfValue): Font {
    const known = this.#fonts.get(value) ?? readFont(this.file, this.file.dictionary(value))
    this.#fonts.set(value, known)
    return known
  }

  #add(
    text: string,
    [a, b, c, d, x, y]: Matrix,
    width: number,
    { size, fontName }: TextState,
  ): void {
    if (!text || Math.abs(b) > Math.abs(a) / 10) return
    this.pieces.push({
      text,
      x,
      y,
      end: x + a * width,
      size: Math.abs(size) * Math.hypot(c, d),
      font: fontName,
    })
  }
}

/** A word's end shows as a gap in most files, not as a character. */
const WORD_GAP = 0.15
const COLUMN_GAP = 1.5

function joinPieces(pieces: Piece[]): TextLine[] {
  const lines: Piece[][] = []
  for (const piece of pieces) {
    const last = lines.at(-1)?.at(-1)
    if (last && continues(last, piece)) lines.at(-1)?.push(piece)
    else lines.push([piece])
  }
  return lines.map(lineOf).filter(({ text }) => text)
}

function continues(last: Piece, next: Piece): boolean {
  const size = Math.max(last.size, next.size)
  const gap = next.x - last.end
  return Math.abs(next.y - last.y) < size / 2 && gap > -size && gap < size * COLUMN_GAP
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
    text: textOf(pieces),
    plainText: textOf(plain),
    x: pieces[0].x,
    end: pieces[pieces.length - 1].end,
  }
}

function textOf(pieces: Piece[]): string {
  let text = ''
  let end = Infinity
  for (const piece of pieces) {
    text += (piece.x - end > piece.size * WORD_GAP ? ' ' : '') + piece.text
    end = piece.end
  }
  return joinAccents(usualCharacters(text)).replace(/\s+/g, ' ').trim()
}

/** Parts of Chinese characters that have signs of their own, each followed by the whole character. */
const radicals =
  '⺟母⺠民⻁虎⻄西⻅见⻆角⻉贝⻋车⻓长⻔门⻘青⻚页⻛风⻜飞⻝食⻢马⻣骨⻤鬼⻥鱼⻦鸟⻨麦⻩黄⻬齐⻮齿⻰龙'

/** Some programs write ligatures and radicals that look like the text, and that no search finds. */
function usualCharacters(text: string): string {
  return text
    .replace(/[\ufb00-\ufb06\u2f00-\u2fdf]/g, (sign) => sign.normalize('NFKC'))
    .replace(/[\u2e80-\u2eff]/g, (sign) => radicals[radicals.indexOf(sign) + 1] ?? sign)
}

/** Accents that are drawn by themselves, before their letter, with the signs that combine with it. */
const looseAccents: Record<string, string> = {
  '´': '\u0301',
  ˋ: '\u0300',
  ˆ: '\u0302',
  '˜': '\u0303',
  '¨': '\u0308',
  ˇ: '\u030c',
  '˚': '\u030a',
}

function joinAccents(text: string): string {
  return text
    .replace(
      /([´ˋˆ˜¨ˇ˚]) ?(\p{L})/gu,
      (_, accent: string, letter: string) => (letter === 'ı' ? 'i' : letter) + looseAccents[accent],
    )
    .normalize('NFC')
}
