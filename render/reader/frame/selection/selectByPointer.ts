import { followPointer } from '../followPointer'
import type { DocumentView } from '../pages/documentView'
import { pointOnPage, textNear } from './caret'
import { unitAt } from './textUnits'

/** Nearer to the edge of the view than this, or beyond it, the pointer scrolls. */
const EDGE = 8
const SCROLLING = 0.25

/** The browser takes a press soon after another one for a double click, even if the first was a drag. */
let wasDrag = false

/**
 * Selects from the letter nearest to the pointer to the one where it is let go. The browser itself goes by the
 * order of its elements: from a blank place it would select down to the end of the page.
 */
export function selectByPointer(down: MouseEvent, view: DocumentView): void {
  const start = pointOnPage(down, view)
  if (!start) return
  down.preventDefault()
  view.focus()
  const selection = getSelection()!
  const clicks = wasDrag ? 1 : down.detail
  const anchor = down.shiftKey ? anchorOf(selection) : undefined
  let pointer = down
  wasDrag = false

  function select() {
    const last = textNear(pointOnPage(pointer, view) ?? start!)
    const towards = last.page === start!.page ? last.line : undefined
    const first = anchor ?? unitAt(textNear(start!, towards), clicks)
    selectBetween(selection, first, unitAt(last, clicks))
  }
  select()

  const scrolling = setInterval(() => {
    if (wasDrag && scrollTowards(pointer, view.scroller)) select()
  }, 16)
  followPointer(
    (move) => {
      wasDrag = true
      pointer = move
      select()
    },
    () => clearInterval(scrolling),
  )
}

function anchorOf({ anchorNode, anchorOffset }: Selection): Range | undefined {
  if (!anchorNode?.parentElement?.closest('.textLayer')) return
  const anchor = document.createRange()
  anchor.setStart(anchorNode, anchorOffset)
  return anchor
}

/** The keys go on from where the pointer was last. */
function selectBetween(selection: Selection, first: Range, last: Range): void {
  const isBackwards = last.compareBoundaryPoints(Range.START_TO_START, first) < 0
  if (isBackwards) {
    const { endContainer, endOffset } = first
    selection.setBaseAndExtent(endContainer, endOffset, last.startContainer, last.startOffset)
  } else {
    const { startContainer, startOffset } = first
    selection.setBaseAndExtent(startContainer, startOffset, last.endContainer, last.endOffset)
  }
}

/** Tells whether there was anything to scroll. */
function scrollTowards({ clientX, clientY }: MouseEvent, scroller: HTMLElement): boolean {
  const { left, top, right, bottom } = scroller.getBoundingClientRect()
  const beyond = (place: number, from: number, to: number) =>
    SCROLLING * (Math.min(0, place - from - EDGE) + Math.max(0, place - to + EDGE))
  const { scrollLeft, scrollTop } = scroller
  scroller.scrollBy(beyond(clientX, left, right), beyond(clientY, top, bottom))
  return scroller.scrollLeft !== scrollLeft || scroller.scrollTop !== scrollTop
}
