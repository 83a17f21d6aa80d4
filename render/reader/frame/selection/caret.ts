import type { DocumentView } from '../pages/documentView'
import type { ShownPage } from '../pages/shownPage'
import { asRead, caretIn, linesOf, type Caret, type PageLine } from './pageText'
import { nearestLine, outside } from './textLines'

export interface NearText extends Caret {
  page: ShownPage
  line: PageLine
}

interface Pointer {
  clientX: number
  clientY: number
}

/** The place between two letters that is meant by a point anywhere in a view. */
export function textNear(pointer: Pointer, view: DocumentView): NearText | undefined {
  const page = nearestPage(pointer, view)
  if (!page) return
  const point = page.pointAt(pointer)
  const line = nearestLine(linesOf(page), (angle) => asRead(point, angle))!
  const [x] = asRead(point, line.angle)
  const runs = line.runs.filter(({ text }) => text.trim())
  const distances = runs.map((run) => outside(run, x))
  const run = runs[distances.indexOf(Math.min(...distances))]
  return { page, line, ...caretIn(run, page, point) }
}

function nearestPage({ clientX, clientY }: Pointer, view: DocumentView): ShownPage | undefined {
  const distanceTo = (page: ShownPage) => {
    const { left, top, right, bottom } = page.layer.getBoundingClientRect()
    return Math.hypot(
      outside({ left, right }, clientX),
      outside({ left: top, right: bottom }, clientY),
    )
  }
  return [...view.shownPages.values()]
    .filter((page) => linesOf(page).length)
    .sort((one, other) => distanceTo(one) - distanceTo(other))[0]
}
