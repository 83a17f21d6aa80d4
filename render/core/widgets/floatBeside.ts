import {
  autoUpdate,
  computePosition,
  flip,
  hide,
  offset,
  shift,
  type Middleware,
  type Placement,
  type ReferenceElement,
} from '@floating-ui/dom'

/**
 * Keeps a popup beside its anchor, within an area or else the window, until the returned function is
 * called. Where the anchor has scrolled out of sight, the popup is hidden as well. It stands in the page's
 * body at its top left corner.
 */
export function floatBeside(
  anchor: ReferenceElement,
  popup: HTMLElement,
  placement: Placement = 'bottom-start',
  area?: Element | null,
): () => void {
  const room = { padding: 8, boundary: area ?? ('clippingAncestors' as const) }
  return float(anchor, popup, placement, [
    offset(8),
    // Sideways it moves no further than it must.
    flip({ ...room, crossAxis: false }),
    // An anchor larger than the window is covered rather than lost.
    shift({ ...room, crossAxis: true }),
  ])
}

/** The same for a popup that must hide nothing above its anchor, even where it leaves the window for that. */
export const floatBelow = (anchor: ReferenceElement, popup: HTMLElement): (() => void) =>
  float(anchor, popup, 'bottom-start', [offset(4), shift({ padding: 12 })])

function float(
  anchor: ReferenceElement,
  popup: HTMLElement,
  placement: Placement,
  place: Middleware[],
): () => void {
  const middleware = [...place, hide()]
  return autoUpdate(anchor, popup, async () => {
    const { x, y, middlewareData } = await computePosition(anchor, popup, { placement, middleware })
    popup.style.translate = `${x}px ${y}px`
    popup.style.visibility = middlewareData.hide?.referenceHidden ? 'hidden' : ''
  })
}
