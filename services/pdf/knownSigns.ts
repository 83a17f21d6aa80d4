import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { dirname, join } from 'node:path'
import { createCanvas, GlobalFonts, Path2D, type SKRSContext2D } from '@napi-rs/canvas'
import { boundsOf, writtenPath } from './outlines'
import { likenessOf, shapeOf, type Shape } from './signShapes'
import { charactersOf } from './standardCharacters'

/** The first half of the Chinese standard has the common characters, the second one the rare. */
const common = charactersOf('gbk', [0xb0, 0xd7], [[0xa1, 0xfe]])
const rare = charactersOf('gbk', [0xd8, 0xf7], [[0xa1, 0xfe]])
const others =
  'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789.,:;?!()[]%&+-=<>/*“”‘’' +
  '，。、：；？！（）【】《》〔〕—…～·×±≤≥ⅠⅡⅢⅣⅤⅥⅦⅧⅨⅩ①②③④⑤⑥⑦⑧⑨αβγδεθλμπρσφχω'

/** By how much a rare character looks less like a sign, and one that stands elsewhere on its line. */
const RARE = 0.01
const ELSEWHERE = 0.3
interface KnownSign extends Shape {
  text: string
}

let known: KnownSign[] | undefined

export interface Recognised {
  text: string
  /** 1 for signs that are drawn alike. */
  likeness: number
}

/** Tells which of the usual signs an outline looks like, and how much. */
export function recognise(outline: ArrayLike<number>): Recognised {
  known ??= [...others, ...common, ...rare].flatMap(knownSign)
  const shape = shapeOfOutline(outline)
  let best = { text: '', likeness: 0 }
  for (const { text, ...sign } of known) {
    const { top, bottom } = sign.box
    const away = Math.abs(top - shape.box.top) + Math.abs(bottom - shape.box.bottom)
    const less = away * ELSEWHERE + (rareOnes.has(text) ? RARE : 0)
    const likeness = likenessOf(shape, sign, best.likeness + less) - less
    if (likeness > best.likeness) best = { text, likeness }
  }
  return best
}

const rareOnes = new Set(rare)

/** Outlines are drawn upwards. */
function shapeOfOutline(outline: ArrayLike<number>): Shape {
  const { left, right, top, bottom } = boundsOf(outline)
  return shapeOf({ left, right, top: -bottom, bottom: -top }, (context) => {
    context.scale(1, -1)
    context.fill(new Path2D(writtenPath(outline)))
  })
}

/** In which signs are measured, before they are drawn in their own. */
const SIZE = 100

function knownSign(text: string): KnownSign[] {
  const face = faceOf(text)
  if (!face) return []
  const setFace = (context: SKRSContext2D) => {
    context.font = `${SIZE}px "${face}"`
    context.fontVariationSettings = '"wght" 400'
  }
  setFace(ruler)
  const measured = ruler.measureText(text)
  const box = {
    left: -measured.actualBoundingBoxLeft / SIZE,
    right: measured.actualBoundingBoxRight / SIZE,
    top: -measured.actualBoundingBoxAscent / SIZE,
    bottom: measured.actualBoundingBoxDescent / SIZE,
  }
  const draw = (context: SKRSContext2D) => {
    context.scale(1 / SIZE, 1 / SIZE)
    setFace(context)
    context.fillText(text, 0, 0)
  }
  return [{ text, ...shapeOf(box, draw) }]
}

const ruler = createCanvas(1, 1).getContext('2d')

/** Such a face as papers are set in. It comes in slices, each with a range of characters. */
const style = createRequire(import.meta.url).resolve('@fontsource-variable/noto-serif-sc/index.css')
const faces = new Map<string, string>()

function faceOf(text: string): string | undefined {
  if (!faces.size) readFaces()
  return faces.get(text)
}

function readFaces(): void {
  const slices = readFileSync(style, 'utf8').matchAll(/url\((.+?)\)[^}]*unicode-range: ([^;]+)/g)
  for (const [, file, ranges] of slices) {
    const name = `Serif ${file}`
    GlobalFonts.registerFromPath(join(dirname(style), file), name)
    for (const range of ranges.split(',')) {
      const [first, last = first] = range
        .replace('U+', '')
        .split('-')
        .map((code) => parseInt(code, 16))
      for (let code = first; code <= last; code++) faces.set(String.fromCodePoint(code), name)
    }
  }
}
