import { createCanvas, type Canvas, type SKRSContext2D } from '@napi-rs/canvas'
import { AnnotationMode, type PDFPageProxy } from 'pdfjs-dist/legacy/build/pdf.mjs'
import { around, type Box } from './box'

/** Pixels for a point of the page: 200 dots per inch, unless the page is a poster. */
const SCALE = 200 / 72
const MAX_SIDE = 6000

/** Parts of a drawing that stand nearer together than this belong together, in points. */
const CELL = 3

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

  /** Thin level lines, as fractions and roots have them. */
  rulesIn(box: Box): Box[] {
    const [left, top, right, bottom] = this.pixelsOf(box)
    const width = right - left
    const { data } = this.context.getImageData(left, top, width, bottom - top)
    const isInk = (x: number, y: number) =>
      y >= 0 && y < bottom - top && data[(y * width + x) * 4] < 160
    const shortest = 4 * this.scale
    const thickest = Math.ceil(1.2 * this.scale)
    const rules: Box[] = []
    for (let y = 0; y < bottom - top; y++) {
      for (let x = 0; x < width; x++) {
        const start = x
        while (x < width && isInk(x, y) && !isInk(x, y - 1)) x++
        if (x - start < shortest) continue
        const middle = Math.floor((start + x) / 2)
        let end = y
        while (isInk(middle, end)) end++
        if (end - y > thickest) continue
        rules.push({
          left: (left + start) / this.scale,
          right: (left + x) / this.scale,
          top: (top + y) / this.scale,
          bottom: (top + end) / this.scale,
        })
      }
    }
    return rules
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
