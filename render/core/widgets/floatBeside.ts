import {
  autoUpdate,
  computePosition,
  flip,
  offset,
  shift,
  type Placement,
  type ReferenceElement,
} from '@floating-ui/dom'

/**
 * Keeps a popup beside its anchor, within the window, until the returned function is called. The popup
 * stands in the page's body at its top left corner.
 */
export function floatBeside(
  anchor: ReferenceElement,
  popup: HTMLElement,
  placement: Placement = 'bottom-start',
): () => void {
  const middleware = [
    offset(8),
    // Sideways it moves no further than it must.
    flip({ padding: 8, crossAxis: false }),
    // An anchor larger than the window is covered rather than lost.
    shift({ padding: 8, crossAxis: true }),
  ]
  return autoUpdate(anchor, popup, async () => {
    const { x, y } = await computePosition(anchor, popup, { placement, middleware })
    popup.style.translate = `${x}px ${y}px`
  })
}
