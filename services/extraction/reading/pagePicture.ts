import { createCanvas, type Canvas, type SKRSContext2D } from '@napi-rs/canvas'
import { AnnotationMode, type PDFPageProxy } from 'pdfjs-dist/legacy/build/pdf.mjs'
import { around, type Box } from './box'

/** Pixels for a point of the page: 200 dots per inch, unless the page is a poster. */
const SCALE = 200 / 72
const MAX_SIDE = 6000

/** Parts of a drawing that stand nearer together than this belong together, in points. */
const CELL = 3

/** The lines drawn in a table. */
export interface Rules {
  level: Box[]
  upright: Box[]
}

/** A page as it looks, and where there is ink on it. */
export class PagePicture {
  private constructor(
    private readonly canvas: Canvas,
    private readonly context: SKRSContext2D,
    private readonly scale: number,
  ) {}

  static async draw(page: PDFPageProxy): Promise<PagePicture> {
    const { width, height } = page.getViewport({ scale: 1 })
    const scale = Math.min(SCALE, MAX_SIDE / Math.max(width, height))
    const viewport = page.getViewport({ scale })
    const canvas = createCanvas(Math.ceil(viewport.width), Math.ceil(viewport.height))
    const context = canvas.getContext('2d')
    await page.render({
      canvas: canvas as unknown as HTMLCanvasElement,
      canvasContext: context as unknown as CanvasRenderingContext2D,
      viewport,
      // What a reader has marked is no part of the paper.
      annotationMode: AnnotationMode.DISABLE,
    }).promise
    return new PagePicture(canvas, context, scale)
  }

  /** The boxes of everything drawn outside the given boxes. */
  inkOutside(covered: Box[]): Box[] {
    const { width, height } = this.canvas
    const { data } = this.context.getImageData(0, 0, width, height)
    const pixels = new Uint32Array(data.buffer)
    // Some pages are tinted.
    const paper = pixels[0]
    const cell = CELL * this.scale
    const columns = Math.ceil(width / cell)
    const rows = Math.ceil(height / cell)
    const cells: (Box | undefined)[] = new Array(columns * rows)
    const hidden = new Uint8Array(width * height)
    for (const box of covered) {
      const [left, top, right, bottom] = this.pixelsOf(box)
      for (let y = top; y < bottom; y++) hidden.fill(1, y * width + left, y * width + right)
    }
    for (let y = 0, at = 0; y < height; y++) {
      for (let x = 0; x < width; x++, at++) {
        if (pixels[at] === paper || hidden[at] || isFaint(data, at * 4)) continue
        const index = Math.floor(y / cell) * columns + Math.floor(x / cell)
        const box = (cells[index] ??= { left: x, top: y, right: x + 1, bottom: y + 1 })
        if (x < box.left) box.left = x
        if (x >= box.right) box.right = x + 1
        if (y >= box.bottom) box.bottom = y + 1
      }
    }
    return clusters(cells, columns).map(({ left, top, right, bottom }) => ({
      left: left / this.scale,
      top: top / this.scale,
      right: right / this.scale,
      bottom: bottom / this.scale,
    }))
  }

  /** The thin lines, level and upright, of a table. */
  rulesIn(box: Box): Rules {
    const [left, top, right, bottom] = this.pixelsOf(box)
    const [width, height] = [right - left, bottom - top]
    const { data } = this.context.getImageData(left, top, width, height)
    const isInk = (x: number, y: number) =>
      x >= 0 && y >= 0 && x < width && y < height && data[(y * width + x) * 4 + 1] < 190
    const level = thinLines(isInk, width, height, this.scale)
    const upright = thinLines((y, x) => isInk(x, y), height, width, this.scale)
    const boxOf = (left: number, top: number, right: number, bottom: number) => ({
      left: box.left + left / this.scale,
      top: box.top + top / this.scale,
      right: box.left + right / this.scale,
      bottom: box.top + bottom / this.scale,
    })
    return {
      level: level.map(({ start, end, at, thickness }) => boxOf(start, at, end, at + thickness)),
      upright: upright.map(({ start, end, at, thickness }) =>
        boxOf(at, start, at + thickness, end),
      ),
    }
  }

  private pixelsOf({ left, top, right, bottom }: Box): [number, number, number, number] {
    const { width, height } = this.canvas
    return [
      Math.max(0, Math.floor(left * this.scale)),
      Math.max(0, Math.floor(top * this.scale)),
      Math.min(width, Math.ceil(right * this.scale)),
      Math.min(height, Math.ceil(bottom * this.scale)),
    ]
  }

  /** A part of the page as a PNG file. */
  async cut(box: Box): Promise<Buffer> {
    const [left, top, right, bottom] = this.pixelsOf(box)
    const canvas = createCanvas(right - left, bottom - top)
    canvas.getContext('2d').drawImage(this.canvas, -left, -top)
    return canvas.encode('png')
  }
}

type InkTest = (along: number, across: number) => boolean

/** Runs of ink that are long and thin, in pixels. */
function thinLines(isInk: InkTest, length: number, across: number, scale: number) {
  const shortest = 12 * scale
  const thickest = 2 * scale
  const found = []
  for (let at = 0; at < across; at++) {
    for (let along = 0; along < length; along++) {
      const start = along
      while (along < length && isInk(along, at) && !isInk(along, at - 1)) along++
      if (along - start < shortest) continue
      let thickness = 1
      while (isInk(Math.floor((start + along) / 2), at + thickness)) thickness++
      if (thickness <= thickest) found.push({ start, end: along, at, thickness })
    }
  }
  return found
}

/** Hardly to be told from the paper, whose colour the outermost corner has. */
function isFaint(data: Uint8ClampedArray, pixel: number): boolean {
  const difference =
    Math.abs(data[pixel] - data[0]) +
    Math.abs(data[pixel + 1] - data[1]) +
    Math.abs(data[pixel + 2] - data[2])
  return difference < 24
}

/** Joins cells that touch, also at their corners. */
function clusters(cells: (Box | undefined)[], columns: number): Box[] {
  const found: Box[] = []
  const neighbours = [
    -columns - 1,
    -columns,
    -columns + 1,
    -1,
    1,
    columns - 1,
    columns,
    columns + 1,
  ]
  for (let start = 0; start < cells.length; start++) {
    if (!cells[start]) continue
    const members: Box[] = []
    const waiting = [start]
    while (waiting.length) {
      const at = waiting.pop()!
      const cell = cells[at]
      if (!cell) continue
      cells[at] = undefined
      members.push(cell)
      for (const step of neighbours) if (cells[at + step]) waiting.push(at + step)
    }
    found.push(members.length > 1000 ? aroundMany(members) : around(members))
  }
  return found
}

const aroundMany = (boxes: Box[]): Box => boxes.reduce((one, other) => around([one, other]))
