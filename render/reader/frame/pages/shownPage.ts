import type { PageViewport, PDFPageProxy } from 'pdfjs-dist'
import type { TextContent } from 'pdfjs-dist/types/src/display/api'
import { shallowRef, type ShallowRef } from 'vue'
import type { PageRect } from '../../annotation'

type Place = Record<'left' | 'top' | 'width' | 'height', string>

/** As a style, where something lies on what has this size. */
export function placeWithin(
  { width, height }: { width: number; height: number },
  [left, top, right, bottom]: number[],
): Place {
  const part = (length: number, whole: number) => `${(100 * length) / whole}%`
  return {
    left: part(left, width),
    top: part(top, height),
    width: part(right - left, width),
    height: part(bottom - top, height),
  }
}

export interface FoundPlaces {
  current: PageRect[]
  others: PageRect[]
}

/**
 * A page that is drawn at present, for everything that stands on it. `layer` covers the page exactly and
 * stays while the page is drawn anew at another zoom; it goes when the page is far away.
 *
 * Draw in an `<svg :viewBox="page.viewBox">` with a `<g :transform="page.transform">`: inside, page units
 * hold, at every zoom and turn. Place elements by `page.box(rect)`, in percent of the layer. So a zoom
 * needs nothing, and a turn is followed by itself. The layer lets the pointer through to the text below:
 * what should feel it sets `pointer-events: auto`.
 */
export class ShownPage {
  readonly layer = document.createElement('div')
  private text?: Promise<TextContent>
  /** What the user has selected of its text: a band on each line. */
  readonly selected = shallowRef<PageRect[]>([])
  /** What was searched for; the place where the search stands is apart. */
  readonly found = shallowRef<FoundPlaces>({ current: [], others: [] })
  /** The page at scale 1, as it is turned at present. */
  private readonly viewport: ShallowRef<PageViewport>

  constructor(
    readonly index: number,
    private readonly page: PDFPageProxy,
    rotation: number,
    private readonly ownLabel: () => string | null,
  ) {
    this.layer.className = 'page-layer'
    this.viewport = shallowRef(this.viewportFor(rotation))
  }

  /** What stands on it. Asked for with the page's picture, it would hold that up. */
  get content(): Promise<TextContent> {
    return (this.text ??= this.page.getTextContent({ disableNormalization: true }))
  }

  /** As the document counts its pages. */
  get label(): string {
    return this.ownLabel() ?? String(this.index + 1)
  }

  turn(rotation: number): void {
    this.viewport.value = this.viewportFor(rotation)
  }

  /** Clockwise, in degrees, with the page's own turn. */
  get rotation(): number {
    return this.viewport.value.rotation
  }

  /** In page units, as it lies on the screen. */
  get width(): number {
    return this.viewport.value.width
  }

  get height(): number {
    return this.viewport.value.height
  }

  get viewBox(): string {
    return `0 0 ${this.width} ${this.height}`
  }

  get transform(): string {
    return `matrix(${this.viewport.value.transform.join(' ')})`
  }

  /** Pixels on the screen for one page unit, at this moment. */
  get scale(): number {
    return this.layer.getBoundingClientRect().width / this.width
  }

  /** A rectangle as it lies on the screen, in page units: left, top, right and bottom. */
  corners([left, bottom, right, top]: PageRect): [number, number, number, number] {
    const [x1, y1] = this.viewport.value.convertToViewportPoint(left, bottom)
    const [x2, y2] = this.viewport.value.convertToViewportPoint(right, top)
    return [Math.min(x1, x2), Math.min(y1, y2), Math.max(x1, x2), Math.max(y1, y2)]
  }

  /** Where a rectangle stands on the layer, as a style. */
  box(rect: PageRect): Place {
    return placeWithin(this, this.corners(rect))
  }

  /** The place in page units under a point of the window. */
  pointAt({ clientX, clientY }: { clientX: number; clientY: number }): [x: number, y: number] {
    const { left, top, width, height } = this.layer.getBoundingClientRect()
    const [x, y] = this.viewport.value.convertToPdfPoint(
      ((clientX - left) / width) * this.width,
      ((clientY - top) / height) * this.height,
    )
    return [x, y]
  }

  /** A box of the window, such as one of a text selection, in page units. */
  rectOf(box: DOMRect): PageRect {
    const [x1, y1] = this.pointAt({ clientX: box.left, clientY: box.bottom })
    const [x2, y2] = this.pointAt({ clientX: box.right, clientY: box.top })
    return [Math.min(x1, x2), Math.min(y1, y2), Math.max(x1, x2), Math.max(y1, y2)]
  }

  private viewportFor(rotation: number): PageViewport {
    return this.page.getViewport({ scale: 1, rotation: (this.page.rotate + rotation) % 360 })
  }
}
