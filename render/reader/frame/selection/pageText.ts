import type { ShownPage } from '../pages/shownPage'
import { printedRuns, type PrintedRun } from './printedRuns'
import { inReadingOrder } from './readingOrder'
import { findLines, type TextLine } from './textLines'

export interface PageRun extends PrintedRun {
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
export async function readPageText(page: ShownPage, drawn: HTMLElement[]): Promise<void> {
  const layer = textLayerOf(page)
  if (!layer || known.has(layer)) return
  known.set(layer, [])
  // A zoom breaks off the drawing; the viewer leaves there what it had drawn so far, and begins anew.
  const current = new Set(drawn)
  for (const run of layer.querySelectorAll<HTMLElement>(RUN)) if (!current.has(run)) run.remove()
  const printed = printedRuns(await page.content)
  const runs = new Map(drawn.map((element, index) => [element, { ...printed[index], element }]))
  const readLines = () =>
    findLines([...layer.querySelectorAll<HTMLElement>(RUN)].map((element) => runs.get(element)!))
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
