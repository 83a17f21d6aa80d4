import type { ShownPage } from '../pages/shownPage'
import { inReadingOrder } from './readingOrder'
import { findLines, type Box, type Point, type TextLine, type TextRun } from './textLines'

export interface PageRun extends TextRun {
  element: HTMLElement
}

export type PageLine = TextLine<PageRun>

/** A piece of text as the viewer lays it out. Its role goes when it stands beside an annotation of the file. */
const RUN = 'span[dir]'

const textLayerOf = (page: ShownPage) =>
  page.layer.parentElement?.querySelector<HTMLElement>('.textLayer')

const known = new WeakMap<HTMLElement, PageLine[]>()

/** The lines of a page as one reads them, at any zoom; none while its text is still on its way. */
export const linesOf = (page: ShownPage): PageLine[] => known.get(textLayerOf(page)!) ?? []

/** Once the text of a page is there. `drawn` are its runs. */
export function readPageText(page: ShownPage, drawn: HTMLElement[]): void {
  const layer = textLayerOf(page)
  if (!layer || known.has(layer)) return
  // A zoom breaks off the drawing; the viewer leaves there what it had drawn so far, and begins anew.
  const current = new Set(drawn)
  for (const run of layer.querySelectorAll<HTMLElement>(RUN)) if (!current.has(run)) run.remove()
  const readLines = () =>
    findLines([...layer.querySelectorAll<HTMLElement>(RUN)].map((run) => readRun(run, page)))
  const written = readLines()
  const ordered = inReadingOrder(written)
  const isInOrder = ordered.every((line, index) => line === written[index])
  if (!isInOrder) arrange(layer, ordered)
  known.set(layer, isInOrder ? written : readLines())
}

/** Selections follow the order of the elements. What the file holds together stays so. */
function arrange(layer: HTMLElement, lines: PageLine[]): void {
  const runs = lines.flatMap(({ runs }) => runs)
  const parts = new Set(runs.map(({ element }) => partOf(layer, element)))
  layer.querySelector('.endOfContent')!.before(...parts)
}

function partOf(layer: HTMLElement, run: HTMLElement): HTMLElement {
  let part = run
  while (part.parentElement !== layer) part = part.parentElement!
  return part
}

function readRun(element: HTMLElement, page: ShownPage): PageRun {
  const { style, textContent: text } = element
  const angle = ((parseFloat(style.getPropertyValue('--rotate')) || 0) + 360) % 360
  const size = parseFloat(style.getPropertyValue('--font-height'))
  const box = readingBox(element.getBoundingClientRect(), page, angle)
  return { element, text, size, angle, ...box }
}

function readingBox(rect: DOMRect, page: ShownPage, angle: number): Box {
  const [x1, y1, x2, y2] = page.rectOf(rect)
  const [one, other] = [asRead([x1, y1], angle), asRead([x2, y2], angle)]
  return {
    left: Math.min(one[0], other[0]),
    top: Math.min(one[1], other[1]),
    right: Math.max(one[0], other[0]),
    bottom: Math.max(one[1], other[1]),
  }
}

/** How far along its line and how far down the text a point of the page lies, for text of an angle. */
export function asRead([x, y]: Point, angle: number): Point {
  const turn = (angle * Math.PI) / 180
  const [along, across] = [Math.cos(turn), Math.sin(turn)]
  return [x * along - y * across, -x * across - y * along]
}

export interface Caret {
  node: Node
  offset: number
}

/** Before the letter of a run in whose first half, or before which, a point lies. */
export function caretIn({ element, angle }: PageRun, page: ShownPage, point: Point): Caret {
  const [x] = asRead(point, angle)
  const texts = document.createTreeWalker(element, NodeFilter.SHOW_TEXT)
  const letter = document.createRange()
  let node: Node = element
  while (texts.nextNode()) {
    node = texts.currentNode
    for (let offset = 0; offset < (node as Text).length; offset++) {
      letter.setStart(node, offset)
      letter.setEnd(node, offset + 1)
      const { left, right } = readingBox(letter.getBoundingClientRect(), page, angle)
      if (x < (left + right) / 2) return { node, offset }
    }
  }
  return { node, offset: (node as Text).length ?? 0 }
}
