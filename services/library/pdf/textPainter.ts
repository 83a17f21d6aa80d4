import { multiply, type Matrix } from '../../pdf/matrix'
import { joinPieces, type Drawing, type Piece, type TextLine } from '../../pdf/textLines'
import type { Page, PdfFile } from './pdfFile'
import { readFont, type Font } from './pdfFont'
import { PdfString, Word, type Dictionary, type PdfValue } from './pdfSyntax'

const unmoved: Matrix = [1, 0, 0, 1, 0, 0]
const MAX_FORM_DEPTH = 5
/** No line of a page is longer. */
const MAX_BYTES = 2000

/** The lines of a page from top to bottom. */
export const readPageLines = (file: PdfFile, page: Page): TextLine[] =>
  joinPieces(paintTexts(file, page)).sort((one, other) => other.y - one.y || one.x - other.x)

/** The texts of a page in the order of their drawing, but for those that are written upwards. */
export function paintTexts(file: PdfFile, page: Page): Piece[] {
  const painter = new TextPainter(file)
  painter.paint(page.content, page.resources, unmoved)
  return painter.pieces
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
  color: string
  isVisible: boolean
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
      color: 'black',
      isVisible: true,
    }
    const saved: TextState[] = []
    let line = unmoved
    let text = unmoved

    let drawing: Drawing | undefined
    /** How far the text has moved since the operator began. */
    let moved = 0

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
      this.#add(glyphs.map(({ text }) => text).join(''), place, width * stretch, state, drawing)
      advance(width)
    }
    const advance = (width: number) => {
      moved += width
      text = multiply([1, 0, 0, 1, width * state.stretch, 0], text)
    }
    /** Shows texts; `before` is what the operator does besides. */
    const draw = (parts: PdfValue[], before = '') => {
      drawing = depth ? undefined : { start, end: reader.position, gap: '' }
      moved = 0
      for (const part of parts) {
        if (typeof part === 'number') advance((-part / 1000) * state.size)
        else show(part)
      }
      const gap = state.size ? (-1000 * moved) / state.size : 0
      if (drawing) drawing.gap = ` ${before}[${gap.toFixed(3)}] TJ `
    }

    const reader = this.file.read(content)
    let values: PdfValue[] = []
    let start = 0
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
        case 'Tr':
          state.isVisible = numbers[0] !== 3
          break
        case 'g':
        case 'rg':
        case 'k':
        case 'sc':
        case 'scn':
          state.color = colorOf(numbers)
          break
        case 'Tj':
          draw([values[0]])
          break
        case "'":
          moveLine(0, -state.leading)
          draw([values[0]], 'T* ')
          break
        case '"':
          state.wordSpace = numbers[0]
          state.characterSpace = numbers[1]
          moveLine(0, -state.leading)
          draw([values[2]], `${numbers[0]} Tw ${numbers[1]} Tc T* `)
          break
        case 'TJ':
          draw(Array.isArray(values[0]) ? values[0] : [])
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
      start = reader.position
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
    { size, fontName, color, isVisible }: TextState,
    drawing?: Drawing,
  ): void {
    if (!text || Math.abs(b) > Math.abs(a) / 10) return
    this.pieces.push({
      text,
      x,
      y,
      end: x + a * width,
      size: Math.abs(size) * Math.hypot(c, d),
      font: fontName,
      color,
      isVisible,
      drawing,
    })
  }
}

/** Grey, red with green and blue, or printing inks, each from 0 to 1; other colours have names. */
function colorOf(parts: number[]): string {
  if (parts.some(Number.isNaN)) return 'black'
  const [cyan, magenta, yellow, black] = parts
  const lights =
    parts.length === 4
      ? [cyan, magenta, yellow].map((ink) => (1 - ink) * (1 - black))
      : parts.length === 3
        ? parts
        : [parts[0], parts[0], parts[0]]
  return `rgb(${lights.map((light) => Math.round(light * 255)).join(' ')})`
}
