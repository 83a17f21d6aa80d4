import { createCanvas, loadImage, type Canvas, type Image } from '@napi-rs/canvas'

/** How a picture looks from afar: the darkness of its fields, row by row, and its proportions. */
export interface Look {
  proportion: number
  fields: Float32Array
}

const ACROSS = 48
const DOWN = 24
const LONGEST_SIDE = 500
/** Darker than the traces that compression leaves on white. */
const INK = 40

/** Looks at a picture of our own. Nothing for one that is blank or damaged. */
export async function lookAt(file: string): Promise<Look | undefined> {
  const image = await open(file)
  return image && lookAtImage(image)
}

/**
 * Looks at what is drawn, without the white around it, and on request without what stands apart at its
 * right, as the number of a formula does. Nothing for a blank picture.
 */
function lookAtImage(image: Image, withoutNumber = false): Look | undefined {
  const scale = Math.min(1, LONGEST_SIDE / Math.max(image.width, image.height))
  const width = Math.max(1, Math.round(image.width * scale))
  const height = Math.max(1, Math.round(image.height * scale))
  const drawing = drawn(image, [0, 0, image.width, image.height], width, height)
  const darkness = darknessOf(drawing)
  let [left, top, right, bottom] = [width, height, 0, 0]
  const hasInk: boolean[] = []
  for (let y = 0, at = 0; y < height; y++) {
    for (let x = 0; x < width; x++, at++) {
      if (darkness[at] < INK) continue
      hasInk[x] = true
      left = Math.min(left, x)
      right = Math.max(right, x + 1)
      top = Math.min(top, y)
      bottom = Math.max(bottom, y + 1)
    }
  }
  if (right <= left) return undefined
  if (withoutNumber) right = endBeforeGap(hasInk, right, bottom - top)
  const area: Area = [left, top, right - left, bottom - top]
  return {
    proportion: (right - left) / (bottom - top),
    fields: darknessOf(drawn(drawing, area, ACROSS, DOWN)),
  }
}

/** Where the columns end behind which the last wide gap begins. */
function endBeforeGap(hasInk: boolean[], end: number, wide: number): number {
  let gap = 0
  for (let x = end - 1; x >= 0; x--) {
    if (hasInk[x] && gap > wide) return x + 1
    gap = hasInk[x] ? 0 : gap + 1
  }
  return end
}

/** Looks at a picture as a whole and as a formula without its number. Nothing for a file that is none. */
export async function readPicture(file: string) {
  const image = await open(file)
  if (!image) return undefined
  const { width, height } = image
  return { width, height, looks: [lookAtImage(image), lookAtImage(image, true)] }
}

async function open(file: string): Promise<Image | undefined> {
  const image = await loadImage(file).catch(() => undefined)
  return image?.width && image.height ? image : undefined
}

type Area = [left: number, top: number, width: number, height: number]

function drawn(picture: Image | Canvas, area: Area, width: number, height: number): Canvas {
  const canvas = createCanvas(width, height)
  const context = canvas.getContext('2d')
  context.imageSmoothingQuality = 'high'
  context.fillStyle = 'white'
  context.fillRect(0, 0, width, height)
  context.drawImage(picture, ...area, 0, 0, width, height)
  return canvas
}

function darknessOf(canvas: Canvas): Float32Array {
  const { data } = canvas.getContext('2d').getImageData(0, 0, canvas.width, canvas.height)
  const darkness = new Float32Array(data.length / 4)
  for (let pixel = 0, at = 0; pixel < darkness.length; pixel++, at += 4) {
    darkness[pixel] = 255 - (data[at] + data[at + 1] + data[at + 2]) / 3
  }
  return darkness
}

/** From -1 to 1; 1 for the same picture, whatever its size. */
export function likeness(one: Look, other: Look): number {
  const [narrow, wide] = [one.proportion, other.proportion].sort((a, b) => a - b)
  // In a small picture a line more or less changes much.
  if (wide > narrow * 1.3) return 0
  const [first, second] = [one.fields, other.fields].map(centred)
  const product = (a: Float32Array, b: Float32Array) =>
    a.reduce((sum, value, index) => sum + value * b[index], 0)
  return product(first, second) / Math.sqrt(product(first, first) * product(second, second) || 1)
}

function centred(fields: Float32Array): Float32Array {
  const mean = fields.reduce((sum, value) => sum + value, 0) / fields.length
  return fields.map((value) => value - mean)
}
