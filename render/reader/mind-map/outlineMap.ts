import { deriveOptions, Markmap } from 'markmap-view'
import type { OutlineNode } from './outlineTree'

const branchColors = ['green', 'blue', 'orange', 'purple', 'yellow', 'indigo']

const options = deriveOptions({
  color: branchColors.map((hue) => `var(--hue-${hue})`),
  // A branch keeps the colour of its beginning.
  colorFreezeLevel: 2,
  spacingVertical: 8,
})

const MOVING_MS = 500

/** Whole sentences stand in the nodes. Those of a long outline are wider, so that more of it can be read. */
const MANY_NODES = 30
const nodeWidth = (tree: OutlineNode) => (countNodes(tree) > MANY_NODES ? 640 : 320)
const countNodes = ({ children }: OutlineNode): number =>
  children.reduce((count, child) => count + countNodes(child), 1)

/** The drawn outline, whose branches also fold by key. */
export class OutlineMap extends Markmap {
  constructor(surface: SVGSVGElement) {
    super(surface, options)
    surface.addEventListener('keydown', (event) => {
      if (event.key !== 'Enter' && event.key !== ' ') return
      if (!(event.target instanceof SVGCircleElement)) return
      event.preventDefault()
      event.target.dispatchEvent(new MouseEvent('click'))
    })
  }

  /** What has changed moves to its place; a new outline is there at once. */
  async show(tree: OutlineNode, isNew: boolean): Promise<void> {
    await this.setData(tree, { maxWidth: nodeWidth(tree), duration: isNew ? 0 : MOVING_MS })
    // Formulas are measured with the fonts that they are drawn in.
    if (document.fonts.status === 'loading') {
      await document.fonts.ready
      await this.renderData()
    }
    await this.fit()
    this.setOptions({ duration: MOVING_MS })
  }

  override async renderData(...changed: Parameters<Markmap['renderData']>): Promise<void> {
    await super.renderData(...changed)
    for (const handle of this.svg.node()!.querySelectorAll('circle')) {
      const isFolded = handle.parentElement!.classList.contains('markmap-fold')
      handle.setAttribute('role', 'button')
      handle.setAttribute('tabindex', '0')
      handle.setAttribute('aria-label', '分支')
      handle.setAttribute('aria-expanded', String(!isFolded))
    }
  }
}
