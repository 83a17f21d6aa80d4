import { downloadBlob } from '../core/files/downloadFile'
import type { GraphView } from './graphView'
import { createSvg } from './svgElements'

const MARGIN = 40
const PIXELS_PER_UNIT = 2
const LABEL = { size: 7, weight: 500, color: '#374151', halo: 'rgba(255, 255, 255, 0.8)' }

/** Saves the whole graph as it looks now, whatever part of it is in view. */
export async function downloadImage({ svg, group }: GraphView): Promise<void> {
  const { x, y, width, height } = group.getBBox()
  const size = { width: width + 2 * MARGIN, height: height + 2 * MARGIN }
  const origin = { x: MARGIN - x, y: MARGIN - y }
  const labels = [...group.querySelectorAll('text')].map((label) => label.cloneNode(true))
  const font = `${LABEL.weight} ${LABEL.size}px ${getComputedStyle(svg).fontFamily}`

  const image = new Image()
  image.src = toAddress(copyShapes({ svg, group }, size, origin))
  await Promise.all([
    image.decode(),
    document.fonts.load(font, labels.map((label) => label.textContent).join('')),
  ])

  const canvas = new OffscreenCanvas(size.width * PIXELS_PER_UNIT, size.height * PIXELS_PER_UNIT)
  const context = canvas.getContext('2d')!
  context.scale(PIXELS_PER_UNIT, PIXELS_PER_UNIT)
  context.fillStyle = '#ffffff'
  context.fillRect(0, 0, size.width, size.height)
  context.drawImage(image, 0, 0, size.width, size.height)
  context.translate(origin.x, origin.y)
  context.font = font
  for (const label of labels) drawLabel(context, label as SVGTextElement)

  const day = new Date().toISOString().slice(0, 10)
  downloadBlob(`papers-graph-${day}.png`, await canvas.convertToBlob({ type: 'image/png' }))
}

type Drawing = Pick<GraphView, 'svg' | 'group'>

/** Circles and links. An image sees no fonts of the page, and some systems have none for Chinese. */
function copyShapes(
  { svg, group }: Drawing,
  { width, height }: { width: number; height: number },
  origin: { x: number; y: number },
): SVGSVGElement {
  const picture = createSvg('svg', { width, height, viewBox: `0 0 ${width} ${height}` })
  const style = createSvg('style')
  style.textContent = '.link { stroke: #9ca3af; stroke-width: 1px }'
  const shapes = createSvg('g', { transform: `translate(${origin.x}, ${origin.y})` })
  shapes.append(...[...group.querySelectorAll('line, circle')].map((shape) => shape.cloneNode()))
  picture.append(svg.querySelector('defs')!.cloneNode(true), style, shapes)
  return picture
}

const toAddress = (picture: SVGSVGElement): string =>
  `data:image/svg+xml;charset=utf-8,${encodeURIComponent(new XMLSerializer().serializeToString(picture))}`

function drawLabel(context: OffscreenCanvasRenderingContext2D, label: SVGTextElement): void {
  const numberOf = (attribute: string) => Number(label.getAttribute(attribute))
  const place = [label.textContent, numberOf('x'), numberOf('y')] as const
  context.globalAlpha = numberOf('opacity') * numberOf('fill-opacity')
  context.textAlign = 'center'
  context.lineJoin = 'round'
  context.strokeStyle = LABEL.halo
  const halo = numberOf('stroke-width')
  if (halo) {
    context.lineWidth = halo
    context.strokeText(...place)
  }
  context.fillStyle = LABEL.color
  context.fillText(...place)
}
