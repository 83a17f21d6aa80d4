import {
  autoUpdate,
  computePosition,
  flip,
  hide,
  offset,
  shift,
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
  const middleware = [
    offset(8),
    // Sideways it moves no further than it must.
    flip({ ...room, crossAxis: false }),
    // An anchor larger than the window is covered rather than lost.
    shift({ ...room, crossAxis: true }),
    hide(),
  ]
  return autoUpdate(anchor, popup, async () => {
    const { x, y, middlewareData } = await computePosition(anchor, popup, { placement, middleware })
    popup.style.translate = `${x}px ${y}px`
    popup.style.visibility = middlewareData.hide?.referenceHidden ? 'hidden' : ''
  })
}
