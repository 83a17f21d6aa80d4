import { downloadBlob } from '../core/files/downloadFile'
import type { GraphCanvas } from './GraphCanvas'
import { createSvg } from './svgElements'

const MARGIN = 40
const PIXELS_PER_UNIT = 2

const FONTS = "-apple-system, BlinkMacSystemFont, 'Segoe UI', Roboto, sans-serif"
const IMAGE_STYLE = `
.link, .graph-link { stroke: #9ca3af; stroke-width: 1px; fill: none }
text { font-family: ${FONTS}, 'Noto Sans SC Variable'; font-size: 11px; font-weight: 600; fill: #374151; text-anchor: middle }
.label { text-shadow: 0 1px 2px rgba(255,255,255,0.8) }`

/** Saves the whole graph as it looks now, whatever part of it is in view. */
export async function downloadImage(canvas: GraphCanvas): Promise<void> {
  const { picture, width, height } = copyDrawing(canvas)
  const style = createSvg('style')
  style.textContent = (await embedShippedFace(picture.textContent)) + IMAGE_STYLE
  picture.append(style)

  const image = new Image()
  const text = new XMLSerializer().serializeToString(picture)
  image.src = `data:image/svg+xml;charset=utf-8,${encodeURIComponent(text)}`
  await image.decode()

  const paper = new OffscreenCanvas(width * PIXELS_PER_UNIT, height * PIXELS_PER_UNIT)
  const context = paper.getContext('2d')!
  context.scale(PIXELS_PER_UNIT, PIXELS_PER_UNIT)
  context.fillStyle = '#ffffff'
  context.fillRect(0, 0, width, height)
  context.drawImage(image, 0, 0, width, height)
  const day = new Date().toISOString().slice(0, 10)
  downloadBlob(`papers-graph-${day}.png`, await paper.convertToBlob({ type: 'image/png' }))
}

function copyDrawing({ svg, group }: GraphCanvas) {
  const box = group.getBBox()
  const width = box.width + 2 * MARGIN
  const height = box.height + 2 * MARGIN
  const picture = createSvg('svg', { width, height, viewBox: `0 0 ${width} ${height}` })
  const content = createSvg('g', {
    transform: `translate(${MARGIN - box.x}, ${MARGIN - box.y})`,
  })
  content.append(...[...group.children].map((shape) => shape.cloneNode(true)))
  picture.append(
    createSvg('rect', { width: '100%', height: '100%', fill: '#ffffff' }),
    svg.querySelector('defs')!.cloneNode(true),
    content,
  )
  return { picture, width, height }
}

/**
 * An image sees no fonts of the page, and some systems have none for Chinese: it takes along those
 * slices of the shipped face that hold its characters.
 */
async function embedShippedFace(text: string): Promise<string> {
  const characters = [...new Set(text)].map((character) => character.codePointAt(0)!)
  const slices = [...document.styleSheets]
    .flatMap((sheet) => [...sheet.cssRules])
    .filter((rule) => rule instanceof CSSFontFaceRule)
    .filter(({ style }) => {
      const ranges = readRanges(style.getPropertyValue('unicode-range'))
      return characters.some((code) => ranges.some(([from, to]) => from <= code && code <= to))
    })
  const rules = await Promise.all(slices.map(embedFile))
  return rules.join('\n')
}

/** Such as "U+4E00-4E0F, U+FF0C". */
const readRanges = (text: string): [from: number, to: number][] =>
  [...text.matchAll(/U\+([\da-f]+)(?:-([\da-f]+))?/gi)].map(([, from, to = from]) => [
    parseInt(from, 16),
    parseInt(to, 16),
  ])

async function embedFile(rule: CSSFontFaceRule): Promise<string> {
  const [found, address] = /url\("?([^")]+)"?\)/.exec(rule.cssText)!
  const base = rule.parentStyleSheet?.href ?? document.baseURI
  const file = await (await fetch(new URL(address, base))).blob()
  return rule.cssText.replace(found, `url("${await toDataAddress(file)}")`)
}

function toDataAddress(file: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(reader.result as string)
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(file)
  })
}
