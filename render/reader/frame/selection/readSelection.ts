import { normalizeUnicode } from 'pdfjs-dist'
import type { AnnotationPosition, PageRect } from '../../annotation'
import { toHundredths, union } from '../pageRects'
import type { DocumentView } from '../pages/documentView'
import type { ShownPage } from '../pages/shownPage'
import { findAsides, type LinePlace } from './asides'
import { linesOf, type PageLine, type PageRun } from './pageText'
import { placeInText } from './placeInText'
import { isParagraphEnd, joinLines, type ReadLine } from './runningText'
import { textOf } from './textLines'

/** Text that the user has selected, as an annotation has it. */
export interface SelectedText {
  text: string
  position: AnnotationPosition
  sortIndex: string
  pageLabel: string
}

interface SelectedLine extends ReadLine {
  page: ShownPage
  line: PageLine
  rect: PageRect
}

/**
 * Reads what a range covers on the pages of a view. A text that goes on upon the next page is one
 * annotation; a longer one is several.
 */
export function readSelection(range: Range, view: DocumentView): SelectedText[] {
  const lines = selectedLines(range, view)
  const words = wordsOf(view)
  const pages = [...new Set(lines.map(({ page }) => page))].map(
    (page) => [page, lines.filter((line) => line.page === page)] as const,
  )
  const selected: SelectedText[] = []
  while (pages.length) {
    const [page, onPage] = pages.shift()!
    const [, onNext] = (pages[0]?.[0].index === page.index + 1 && pages.shift()) || []
    selected.push({
      text: joinLines([...onPage, ...(onNext ?? [])], words),
      position: {
        pageIndex: page.index,
        rects: onPage.map(({ rect }) => rect),
        rotation: (360 - Math.round(onPage[0].line.angle / 90) * 90) % 360,
        ...(onNext && { nextPageRects: onNext.map(({ rect }) => rect) }),
      },
      sortIndex: placeInText(page.index, textBefore(onPage[0]), 0),
      pageLabel: page.label,
    })
  }
  return selected
}

/** All of it as running text. */
export const selectedText = (range: Range, view: DocumentView): string =>
  joinLines(selectedLines(range, view), wordsOf(view))

/** What lies within a range without being meant: see `findAsides`. */
export function asidesIn(range: Range, view: DocumentView): HTMLElement[] {
  const { asides } = coverOf(range, view)
  return [...asides].flatMap(({ runs }) => runs.map(({ element }) => element))
}

function coverOf(range: Range, view: DocumentView) {
  const pages = [...view.shownPages.values()]
    .sort((one, other) => one.index - other.index)
    .map((page) => ({ page, lines: linesOf(page) }))
    .filter(({ lines }) => lines.length && range.intersectsNode(textLayerOf(lines)))
  const places = pages.flatMap(({ lines }, page) =>
    lines.flatMap((line, index): LinePlace | [] =>
      line.runs.some((run) => textIn(range, run)?.trim()) ? { page, index } : [],
    ),
  )
  const allLines = pages.map(({ lines }) => lines)
  const asides = places.length ? findAsides(allLines, places[0], places.at(-1)!) : new Set()
  return { pages, asides: asides as Set<PageLine>, places }
}

const textLayerOf = ([{ runs }]: PageLine[]) => runs[0].element.closest('.textLayer')!

function selectedLines(range: Range, view: DocumentView): SelectedLine[] {
  const { pages, places, asides } = coverOf(range, view)
  const meant = places.filter(({ page, index }) => !asides.has(pages[page].lines[index]))
  return meant.map(({ page: number, index }, order) => {
    const { page, lines } = pages[number]
    const line = lines[index]
    const before = meant[order - 1]
    const previous = before && { lines: pages[before.page].lines, index: before.index }
    return {
      page,
      line,
      text: usualLetters(line.runs.map((run) => textIn(range, run) ?? '').join('')),
      rect: rectIn(range, line, page),
      startsParagraph: previous && isParagraphEnd(previous, { lines, index }),
    }
  })
}

/** How much stands before a line on its page. */
function textBefore({ page, line }: SelectedLine): number {
  const lines = linesOf(page)
  return lines.slice(0, lines.indexOf(line)).map(textOf).join('').length
}

const textIn = (range: Range, run: PageRun) => partIn(range, run)?.toString()

/** As much of a run as a range covers. */
function partIn(range: Range, { element }: PageRun): Range | undefined {
  if (!range.intersectsNode(element)) return
  const part = document.createRange()
  part.selectNodeContents(element)
  if (range.compareBoundaryPoints(Range.START_TO_START, part) > 0) {
    part.setStart(range.startContainer, range.startOffset)
  }
  if (range.compareBoundaryPoints(Range.END_TO_END, part) < 0) {
    part.setEnd(range.endContainer, range.endOffset)
  }
  return part
}

function rectIn(range: Range, { runs }: PageLine, page: ShownPage): PageRect {
  const rects = runs.flatMap((run) => {
    const part = partIn(range, run)
    if (!part?.toString().trim()) return []
    // The letters of the browser's own font reach further up and down than those on the page.
    const letters = part.getBoundingClientRect()
    const box = run.element.getBoundingClientRect()
    const left = Math.max(letters.left, box.left)
    const top = Math.max(letters.top, box.top)
    const right = Math.min(letters.right, box.right)
    const bottom = Math.min(letters.bottom, box.bottom)
    return [page.rectOf(new DOMRect(left, top, right - left, bottom - top))]
  })
  return rects.reduce(union).map(toHundredths) as PageRect
}

/**
 * Some files have joined letters for several, the signs of a dictionary's radicals for Chinese ones, and points
 * of a list that only their own font knows.
 */
function usualLetters(text: string): string {
  const letters: string = normalizeUnicode(text)
  return letters
    .replace(/[\uf0a7\uf0b7]/g, '•')
    .replace(/[\u2e80-\u2fdf]/g, (radical) => radical.normalize('NFKC'))
    .replace(/([¨´ˆ˜ˇ˚])(\p{L})/gu, (apart, accent, letter) => accented(letter, accent) ?? apart)
    .replace(/(\p{L})([¨´ˆ˜ˇ˚])/gu, (apart, letter, accent) => accented(letter, accent) ?? apart)
}

function accented(letter: string, accent: string): string | undefined {
  const joined = ((letter === 'ı' ? 'i' : letter) + accents[accent]).normalize()
  return joined.length === 1 ? joined : undefined
}

/** Some fonts have accents as letters of their own, which stand before or after the letter that has them. */
const accents: Record<string, string> = {
  '¨': '\u0308',
  '´': '\u0301',
  ˆ: '\u0302',
  '˜': '\u0303',
  ˇ: '\u030c',
  '˚': '\u030a',
}

function wordsOf(view: DocumentView): Set<string> {
  const lines = [...view.shownPages.values()].flatMap(linesOf)
  const text = lines.map(textOf).join('\n')
  return new Set(
    usualLetters(text)
      .toLowerCase()
      .match(/[\p{L}\p{N}]+(-[\p{L}\p{N}]+)*/gu),
  )
}
