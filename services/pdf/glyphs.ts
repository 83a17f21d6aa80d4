import { OPS, type PDFPageProxy } from 'pdfjs-dist/legacy/build/pdf.mjs'
import { around, heightOf, widthOf, type Box } from './box'
import { followDrawing, sharedObject } from './drawing'
import { signsOf, UNKNOWN, type FontInFile, type SignInFont } from './fontSigns'
import { multiply, type Matrix } from './matrix'
import { boundsOf, piecesOf } from './outlines'

/** A single sign as it is drawn. */
export interface Glyph {
  /** As far as the file tells. */
  text: string
  /** Its place in the font. */
  code: number
  font: string
  /** Where its ink is. */
  box: Box
  /** The line on which it stands, from the top of the page. */
  line: number
  size: number
}

export interface PageSigns {
  glyphs: Glyph[]
  /** Thin lines, as fractions, roots and tables have them. */
  rules: Box[]
  /** Drawings and pictures; formulas are made of signs and lines. */
  drawings: Box[]
  /** Whether it is the picture of a page, with hidden texts. */
  isScanned: boolean
}

/** The place of signs that have no outline of their own. */
const NOWHERE = -1

const THICKEST_RULE = 1.6
const SHORTEST_RULE = 2.5
/** In sizes of the text; digits of old style are as high as small letters. */
const FLATTEST_DIGIT = 0.37
const HIGHEST_LETTER = 1.3
/** A line or a rectangle has no more strokes. */
const SIMPLE = 5

interface Font extends FontInFile {
  loadedName: string
  fontMatrix?: number[]
  isType3Font: boolean
  /** How the signs are drawn, where each is a picture or a drawing of its own. */
  charProcOperatorList?: Record<string, { fnArray: number[]; argsArray: number[][] }>
}

interface DrawnGlyph extends SignInFont {
  width: number
  isSpace: boolean
  isInFont: boolean
  operatorListId?: string
}

interface TextState {
  matrix: Matrix
  font?: Font
  size: number
  stretch: number
  characterSpace: number
  wordSpace: number
  leading: number
  rise: number
  isHidden: boolean
}

/** Reads a page sign by sign, with the outlines that its fonts draw. */
export async function readSigns(page: PDFPageProxy, rotation = page.rotate): Promise<PageSigns> {
  const reader = new SignReader(page, rotation)
  await followDrawing(page, (operation, values) => reader.follow(operation, values))
  const { glyphs, rules, drawings } = reader
  const unseen = glyphs.filter(({ code }) => code === NOWHERE)
  return { glyphs, rules, drawings, isScanned: unseen.length > glyphs.length / 2 }
}

/** On scanned pages, where a formula stands is told by its ink: hardly any is right in the hidden texts. */
export const signsOfInk = (ink: Box[]): PageSigns => ({
  glyphs: ink.map((box) => ({
    ...{ text: UNKNOWN, code: NOWHERE, font: '' },
    ...{ box, line: box.bottom, size: heightOf(box) },
  })),
  rules: [],
  drawings: [],
  isScanned: true,
})

const START: Matrix = [1, 0, 0, 1, 0, 0]

/** Follows the drawing of a page. */
class SignReader {
  readonly glyphs: Glyph[] = []
  readonly rules: Box[] = []
  readonly drawings: Box[] = []
  readonly #outlines = new Map<string, Box | undefined>()
  readonly #signs = new Map<Font, (sign: SignInFont) => string>()
  readonly #stack: TextState[] = []
  #state: TextState
  #line = START
  #text = START

  constructor(
    private readonly page: PDFPageProxy,
    rotation: number,
  ) {
    const matrix = page.getViewport({ scale: 1, rotation }).transform as Matrix
    const spaces = { characterSpace: 0, wordSpace: 0, leading: 0, rise: 0 }
    this.#state = { matrix, size: 0, stretch: 1, ...spaces, isHidden: false }
  }

  follow(operation: number, values: unknown[]): void {
    const state = this.#state
    const [first, second] = values as number[]
    switch (operation) {
      case OPS.save:
        this.#stack.push({ ...state })
        break
      case OPS.restore:
      case OPS.paintFormXObjectEnd:
        this.#state = this.#stack.pop() ?? state
        break
      case OPS.transform:
        state.matrix = multiply(values as Matrix, state.matrix)
        break
      case OPS.paintFormXObjectBegin:
        this.#stack.push({ ...state })
        if (values[0]) state.matrix = multiply(values[0] as Matrix, state.matrix)
        break
      case OPS.beginText:
        this.#text = this.#line = START
        break
      case OPS.setFont:
        state.font = sharedObject<Font>(this.page, values[0] as string)
        state.size = second
        break
      case OPS.setHScale:
        state.stretch = first / 100
        break
      case OPS.setCharSpacing:
        state.characterSpace = first
        break
      case OPS.setWordSpacing:
        state.wordSpace = first
        break
      case OPS.setLeading:
        state.leading = -first
        break
      case OPS.setTextRise:
        state.rise = first
        break
      case OPS.setTextRenderingMode:
        state.isHidden = first === 3
        break
      case OPS.setTextMatrix:
        this.#text = this.#line = values[0] as Matrix
        break
      case OPS.setLeadingMoveText:
        state.leading = second
        this.#moveLine(first, second)
        break
      case OPS.moveText:
        this.#moveLine(first, second)
        break
      case OPS.nextLine:
        this.#moveLine(0, state.leading)
        break
      case OPS.showText:
        this.#show(values[0] as (DrawnGlyph | number)[])
        break
      case OPS.constructPath:
        if (first !== OPS.endPath) this.#addPath((values[1] as [ArrayLike<number>?])[0] ?? [])
        break
      // Some programs draw lines as pictures of a single colour.
      case OPS.paintSolidColorImageMask:
      case OPS.paintImageMaskXObject:
      case OPS.paintImageXObject:
        this.#addPicture()
        break
    }
  }

  #moveLine(x: number, y: number): void {
    this.#text = this.#line = multiply([1, 0, 0, 1, x, y], this.#line)
  }

  #show(parts: (DrawnGlyph | number)[]): void {
    const { font, size, stretch, characterSpace, wordSpace } = this.#state
    if (!font) return
    const unit = (font.fontMatrix?.[0] ?? 0.001) * size
    for (const part of parts) {
      let advance = characterSpace
      if (typeof part === 'number') advance = (-part / 1000) * size
      else {
        this.#add(font, part, (part.width * unit) / size)
        advance += part.width * unit + (part.isSpace ? wordSpace : 0)
      }
      this.#text = multiply([1, 0, 0, 1, advance * stretch, 0], this.#text)
    }
  }

  #add(font: Font, glyph: DrawnGlyph, width: number): void {
    const { fontChar, originalCharCode, isInFont } = glyph
    const { matrix, size, stretch, rise, isHidden } = this.#state
    const place = multiply([size * stretch, 0, 0, size, 0, rise], multiply(this.#text, matrix))
    const isLevel = Math.abs(place[1]) < Math.abs(place[0]) / 10
    const outline =
      boundsOfDrawn(font, glyph) ?? this.#outlineOf(`${font.loadedName}_path_${fontChar}`)
    // What a font doesn't have looks like a box.
    const isDrawn = isInFont && outline && widthOf(outline) > 0
    const text = this.#textOf(font, glyph)
    if (!isLevel || (!isDrawn && (font.isType3Font || !text))) return
    const isUnseen = isHidden || (outline && !isDrawn)
    const isMisnamed = isDrawn && !canBeAsHigh(text, heightOf(outline))
    const box = placed(isDrawn ? outline : { left: 0, right: width, top: 0, bottom: 0.7 }, place)
    this.glyphs.push({
      text: isUnseen || isMisnamed || font.isType3Font ? UNKNOWN : text,
      code: isUnseen ? NOWHERE : originalCharCode,
      font: font.name,
      box,
      // Drawn signs may have any place and size of their own.
      line: font.isType3Font ? box.bottom : place[5],
      size: font.isType3Font ? heightOf(box) : Math.hypot(place[2], place[3]),
    })
  }

  #textOf(font: Font, sign: SignInFont): string {
    const known = this.#signs.get(font) ?? signsOf(font)
    this.#signs.set(font, known)
    return known(sign)
  }

  #addPath(path: ArrayLike<number>): void {
    for (const piece of piecesOf(path)) {
      // Slanted lines are the slash of a large fraction, or the parts of a root.
      if (piece.strokes > SIMPLE || (!this.#addRule(piece) && piece.isSlanted))
        this.drawings.push(placed(piece, this.#state.matrix))
    }
  }

  #addPicture(): void {
    const box = { left: 0, top: 0, right: 1, bottom: 1 }
    if (!this.#addRule(box)) this.drawings.push(placed(box, this.#state.matrix))
  }

  #addRule(box: Box): boolean {
    const rule = placed(box, this.#state.matrix)
    const [thickness, length] = [widthOf(rule), heightOf(rule)].sort((one, other) => one - other)
    const isRule = thickness < THICKEST_RULE && length > SHORTEST_RULE
    if (isRule) this.rules.push(rule)
    return isRule
  }

  #outlineOf(name: string): Box | undefined {
    if (!this.#outlines.has(name)) {
      const found = sharedObject<{ path: ArrayLike<number> }>(this.page, name)
      this.#outlines.set(name, found && boundsOf(found.path))
    }
    return this.#outlines.get(name)
  }
}

/** Some fonts of signs call them by their keys, such as "5" for "=", or an integral by the name of an accent. */
const canBeAsHigh = (text: string, height: number): boolean =>
  !/^[\p{L}\d\p{Sk}]/u.test(text) ||
  (height < HIGHEST_LETTER && (height > FLATTEST_DIGIT || !/^\d$/.test(text)))

/** Signs that are drawn by themselves begin with telling their bounds. */
function boundsOfDrawn(font: Font, { operatorListId = '' }: DrawnGlyph): Box | undefined {
  const { fnArray, argsArray } = font.charProcOperatorList?.[operatorListId] ?? {}
  if (fnArray?.[0] !== OPS.setCharWidthAndBounds) return undefined
  const [, , left, top, right, bottom] = argsArray![0]
  const [across, , , up] = font.fontMatrix!
  return { left: left * across, top: top * up, right: right * across, bottom: bottom * up }
}

function placed({ left, top, right, bottom }: Box, [a, b, c, d, e, f]: Matrix): Box {
  const corners = [left, right].flatMap((x) =>
    [top, bottom].map((y) => ({ x: a * x + c * y + e, y: b * x + d * y + f })),
  )
  return around(corners.map(({ x, y }) => ({ left: x, right: x, top: y, bottom: y })))
}
