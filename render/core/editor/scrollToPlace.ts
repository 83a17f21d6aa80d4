import { glide } from '../widgets/motion'

/** Scrolls until a place of the text stands `margin` pixels below the top; at once where that is far away. */
export function scrollToPlace(area: Element, topOfPlace: () => number, margin: number): void {
  const distance = topOfPlace() - area.getBoundingClientRect().top - margin
  const isNear = Math.abs(distance) < 2 * area.clientHeight
  area.scrollBy({ top: distance, behavior: isNear ? glide() : 'instant' })
}
