import { drag, type D3DragEvent } from 'd3-drag'
import type { Simulation } from 'd3-force'
import { select, type Selection } from 'd3-selection'
import { zoom, zoomIdentity, zoomTransform, type D3ZoomEvent, type ZoomTransform } from 'd3-zoom'
import type { Paper } from '../academic/paper'
import type { PaperGraph } from '../academic/paperRequests'
import {
  boxAround,
  placeInside,
  placeOnCircle,
  recenter,
  startLayout,
  type Size,
} from './graphLayout'
import { darkness, lightPaper, type Lighting } from './graphLighting'
import { readGraph, type DrawnGraph, type GraphLink, type GraphNode } from './graphRecords'
import { findReadableLabels } from './readableLabels'
import {
  citationLooks,
  labelLooks,
  nodeLooks,
  paint,
  ring,
  similarityLooks,
  type Look,
  type Shape,
} from './shapeLooks'
import { arrowMarker, createSvg } from './svgElements'

export interface CanvasEvents {
  /** A click on a paper, or on the background. */
  nodeClick(paper: Paper | null): void
  /** The pointer has come to a paper, or left it. */
  nodeHover(id: string | null): void
}

const ZOOM_STEP = 1.5
const ZOOM_RANGE: [number, number] = [0.1, 4]
const MOST_FITTED_SCALE = 1.8
/** By then the layout has found its extent, though not yet its rest. */
const SPREAD_AFTER_TICKS = 30
/** Milliseconds between two drawings of a settling graph. Under the user's hand every frame counts. */
const TICK_THROTTLE = 20
const RESIZE_PAUSE = 150
/** Room for the labels of the outermost circles. */
const VIEW_MARGIN = 40
const LABEL_SIZE = 7
/** From the rim of a circle to the foot of its label. */
const LABEL_DISTANCE = 14
/** Pixels on the screen, however small the graph is drawn. */
const LEAST_LABEL_SIZE = 10

/** The halo keeps a label readable where it lies over circles and lines. */
const LABEL_STYLE =
  `font-size: var(--label-size, ${LABEL_SIZE}px); font-weight: 500; fill: #374151; ` +
  'stroke: rgba(255,255,255,0.8); stroke-width: 2px; stroke-linejoin: round; paint-order: stroke; ' +
  'pointer-events: none'

/** How the view moves when the canvas itself moves it. Under the user's hand it follows at once. */
const CALM_MOVE = 'transform 400ms cubic-bezier(0.2, 0, 0, 1)'

/**
 * Draws a citation graph and lets the user look around in it. All of it lives outside the page's
 * reactive state: a frame moves the shapes and does nothing else.
 */
export class GraphCanvas {
  readonly svg: SVGSVGElement
  /** Holds the shapes, moved and scaled by the view. */
  readonly group: SVGGElement
  readonly #surface: Selection<SVGSVGElement, unknown, null, undefined>
  readonly #zoom = zoom<SVGSVGElement, unknown>().scaleExtent(ZOOM_RANGE)
  readonly #size: Size

  #graph: DrawnGraph = { nodes: [], links: [], centerIds: [], neighbours: new Map() }
  #circles: Shape[] = []
  #lines: Shape[] = []
  #labels: Shape[] = []
  #restingLooks: Look[] = []
  #readableLabels = new Set<string>()

  #layout?: Simulation<GraphNode, GraphLink>
  #ticks = 0
  #drawnAt = 0
  #dragged?: GraphNode
  #resizePause?: ReturnType<typeof setTimeout>
  /** The user has chosen what to look at, and keeps it. */
  #isViewChosen = false

  #lighting: Lighting = darkness()
  #hoveredId: string | null = null
  #clickedId: string | null = null

  constructor(
    container: HTMLElement,
    private readonly events: CanvasEvents,
  ) {
    this.#size = sizeOf(container)
    this.svg = createSvg('svg', {
      width: '100%',
      height: '100%',
      preserveAspectRatio: 'xMidYMid meet',
    })
    this.#setViewBox()
    this.group = createSvg('g')
    this.svg.append(this.group, arrowMarker())
    container.replaceChildren(this.svg)

    this.#surface = select(this.svg)
    this.#zoom.on('zoom', (event: D3ZoomEvent<SVGSVGElement, unknown>) => {
      if (event.sourceEvent) this.#chooseView()
      this.#drawView(event.transform)
    })
    this.#zoom
      .on('end', () => this.#chooseLabels())
      .extent(() => [
        [0, 0],
        [this.#size.width, this.#size.height],
      ])
    this.#surface.call(this.#zoom).on('click', ({ target }: MouseEvent) => {
      if (target === this.svg) this.#clickBackground()
    })
  }

  /** Draws another graph from the start; without one the canvas is empty. */
  show(graph: PaperGraph | null): void {
    this.clear()
    if (!graph?.nodes || !graph.edges) return
    this.#graph = readGraph(graph)
    const { nodes, links } = this.#graph
    if (!nodes.length) return

    const scale = placeOnCircle(nodes, this.#size)
    this.#createShapes()
    this.#drawPlaces()
    this.#isViewChosen = false
    this.group.style.transition = ''
    this.#fit(scale, 0)
    this.#layout = startLayout(nodes, links, this.#size)
      .on('tick', () => this.#tick())
      .on('end', () => this.#rest())
  }

  clear(): void {
    this.#layout?.stop()
    this.#layout = undefined
    this.#ticks = 0
    this.#dragged = undefined
    this.group.replaceChildren()
    this.#graph = { nodes: [], links: [], centerIds: [], neighbours: new Map() }
    this.#circles = this.#lines = this.#labels = []
    this.#lighting = darkness()
    this.#clickedId = null
  }

  /** Nothing runs on after this. */
  destroy(): void {
    clearTimeout(this.#resizePause)
    this.clear()
    this.svg.remove()
  }

  zoomIn(): void {
    this.#scaleBy(ZOOM_STEP)
  }

  zoomOut(): void {
    this.#scaleBy(1 / ZOOM_STEP)
  }

  resetView(): void {
    if (!this.#graph.nodes.length) return
    this.#isViewChosen = false
    this.group.style.transition = CALM_MOVE
    this.#fit(MOST_FITTED_SCALE, 20)
  }

  handleResize(container: HTMLElement): void {
    const { width, height } = sizeOf(container)
    const { width: oldWidth, height: oldHeight } = this.#size
    if (Math.abs(width - oldWidth) <= 1 && Math.abs(height - oldHeight) <= 1) return
    Object.assign(this.#size, { width, height })
    this.#setViewBox()
    if (!this.#layout) return
    recenter(this.#layout, this.#size)
    clearTimeout(this.#resizePause)
    this.#resizePause = setTimeout(() => this.#bringAllIntoView(), RESIZE_PAUSE)
  }

  /** Lights a paper that is pointed at outside the canvas; null ends that. */
  setHoveredNode(id: string | null): void {
    if (!id) this.#hover(null, darkness())
    else if (this.#graph.nodes.some((node) => node.id === id)) this.#hover(id, this.#light(id))
  }

  /** Marks a paper that was clicked outside the canvas; null takes the mark away. */
  setClickedNode(id: string | null): void {
    this.#clickedId = id
    this.updateHighlight()
  }

  /** Gives every shape the look that fits what is pointed at and clicked. */
  updateHighlight(): void {
    const { nodes: litNodes, links: litLinks } = this.#lighting
    const { nodes, links } = this.#graph
    nodes.forEach((node, index) => {
      const isLit = litNodes.has(node.id)
      paint(this.#circles[index], this.#nodeLook(node, isLit) ?? this.#restingLooks[index])
      paint(this.#labels[index], labelLooks[this.#labelState(node, isLit)])
    })
    links.forEach(({ source, target, isSimilarity }, index) => {
      const looks = isSimilarity ? similarityLooks : citationLooks
      const isLit = litLinks.has(source.id, target.id)
      paint(this.#lines[index], looks[stateOf(isLit, litLinks.isEmpty)])
    })
  }

  /** Labels that lie over each other are faint until the user points at their papers or comes closer. */
  #labelState({ id }: GraphNode, isLit: boolean): keyof typeof labelLooks {
    if (this.#lighting.nodes.size) return isLit ? 'lit' : 'dimmed'
    return this.#readableLabels.has(id) ? 'resting' : 'covered'
  }

  #nodeLook({ id, isCenter }: GraphNode, isLit: boolean): Look | undefined {
    if (isCenter) return nodeLooks.center
    if (id === this.#clickedId) return nodeLooks.clicked
    if (!isLit) return undefined
    return id === this.#hoveredId ? nodeLooks.hovered : nodeLooks.lit
  }

  #light = (id: string): Lighting => lightPaper(id, this.#graph.centerIds, this.#graph.neighbours)

  #hover(id: string | null, lighting: Lighting): void {
    this.#hoveredId = id
    this.#lighting = lighting
    this.updateHighlight()
  }

  #enterNode({ id }: GraphNode): void {
    if (this.#dragged) return
    this.#hover(id, this.#light(id))
    this.events.nodeHover(id)
  }

  /** The lighting of the clicked paper comes back. */
  #leaveNode(): void {
    if (this.#dragged) return
    this.#hover(null, this.#clickedId === null ? darkness() : this.#light(this.#clickedId))
    this.events.nodeHover(null)
  }

  #clickNode({ id, paper }: GraphNode): void {
    this.#clickedId = id
    this.updateHighlight()
    this.events.nodeClick(paper)
  }

  #clickBackground(): void {
    this.#clickedId = null
    this.#lighting = darkness()
    this.updateHighlight()
    this.events.nodeClick(null)
  }

  #createShapes(): void {
    const { nodes, links } = this.#graph
    this.#lines = links.map(() => ({ element: createSvg('line', { class: 'link graph-link' }) }))
    this.#circles = nodes.map(({ radius }) => ({
      element: createSvg('circle', { class: 'node graph-node', r: radius, cursor: 'pointer' }),
    }))
    this.#labels = nodes.map(({ label }) => {
      const element = createSvg('text', {
        class: 'label',
        'text-anchor': 'middle',
        style: LABEL_STYLE,
      })
      element.textContent = label
      return { element }
    })
    this.#restingLooks = nodes.map(({ color }) => ring(color, 'none', 1))
    this.group.append(
      ...[this.#lines, this.#circles, this.#labels].flat().map(({ element }) => element),
    )
    this.#listen()
  }

  #listen(): void {
    type DragEvent = D3DragEvent<SVGElement, GraphNode, GraphNode>
    const grip = drag<SVGElement, GraphNode>()
      .on('drag', (event: DragEvent, node) => this.#drag(node, event))
      .on('end', (_event: DragEvent, node) => this.#drop(node))
    select(this.group)
      .selectAll<SVGElement, GraphNode>('circle')
      .data(this.#graph.nodes)
      .on('pointerenter', (_event, node) => this.#enterNode(node))
      .on('pointerleave', () => this.#leaveNode())
      .on('click', (_event, node) => this.#clickNode(node))
      .call(grip)
  }

  /** The layout wakes with the first move: a mere click leaves it at rest. */
  #drag(node: GraphNode, pointer: { x: number; y: number }): void {
    if (!this.#dragged) this.#layout?.alphaTarget(0.3).restart()
    this.#dragged = node
    const { x, y } = placeInside(node, pointer, this.#size)
    node.fx = x
    node.fy = y
  }

  #drop(node: GraphNode): void {
    if (!this.#dragged) return
    this.#dragged = undefined
    this.#layout?.alphaTarget(0)
    node.fx = node.fy = null
    // The pointer may have lost the node on the way.
    const circle = this.#circles[this.#graph.nodes.indexOf(node)]
    if (!circle.element.matches(':hover')) this.#leaveNode()
  }

  #tick(): void {
    this.#ticks++
    for (const node of this.#graph.nodes) Object.assign(node, placeInside(node, node, this.#size))
    const now = performance.now()
    if (this.#dragged || now - this.#drawnAt >= TICK_THROTTLE) {
      this.#drawnAt = now
      this.#drawPlaces()
    }
    if (this.#ticks !== SPREAD_AFTER_TICKS) return
    this.#bringAllIntoView()
    this.#chooseLabels()
  }

  #rest(): void {
    this.#drawPlaces()
    this.#bringAllIntoView()
    this.#chooseLabels()
  }

  #chooseLabels(): void {
    this.#readableLabels = findReadableLabels(this.#graph.nodes, this.#labelSize)
    this.updateHighlight()
  }

  #drawPlaces(): void {
    const { nodes, links } = this.#graph
    nodes.forEach(({ x, y, radius }, index) => {
      const circle = this.#circles[index].element
      circle.setAttribute('cx', String(x))
      circle.setAttribute('cy', String(y))
      const label = this.#labels[index].element
      label.setAttribute('x', String(x))
      label.setAttribute('y', String(y + radius + LABEL_DISTANCE))
    })
    links.forEach(({ source, target }, index) => {
      // From rim to rim, so that an arrow touches the circle it points at.
      const dx = target.x - source.x
      const dy = target.y - source.y
      const distance = Math.hypot(dx, dy) || 1
      const { element } = this.#lines[index]
      element.setAttribute('x1', String(source.x + (dx / distance) * source.radius))
      element.setAttribute('y1', String(source.y + (dy / distance) * source.radius))
      element.setAttribute('x2', String(target.x - (dx / distance) * target.radius))
      element.setAttribute('y2', String(target.y - (dy / distance) * target.radius))
    })
  }

  #scaleBy(factor: number): void {
    this.#chooseView()
    this.#zoom.scaleBy(this.#surface, factor)
  }

  #chooseView(): void {
    this.#isViewChosen = true
    this.group.style.transition = ''
  }

  /** No paper stays outside the view, unless the user has moved it there. */
  #bringAllIntoView(): void {
    if (this.#isViewChosen || !this.#graph.nodes.length) return
    const view = zoomTransform(this.svg)
    const { left, right, top, bottom } = boxAround(this.#graph.nodes)
    const { width, height } = this.#size
    const isAllInside =
      view.applyX(left) >= VIEW_MARGIN &&
      view.applyX(right) <= width - VIEW_MARGIN &&
      view.applyY(top) >= VIEW_MARGIN &&
      view.applyY(bottom) <= height - VIEW_MARGIN
    if (isAllInside) return
    this.group.style.transition = CALM_MOVE
    this.#fit(view.k, VIEW_MARGIN)
  }

  /** Shows all circles with a margin around them, at the given scale or a smaller one. */
  #fit(mostScale: number, margin: number): void {
    const { width, height } = this.#size
    const { left, right, top, bottom } = boxAround(this.#graph.nodes)
    const scale = Math.min(
      width / (right - left + 2 * margin),
      height / (bottom - top + 2 * margin),
      mostScale,
    )
    const view = zoomIdentity
      .translate(width / 2, height / 2)
      .scale(scale)
      .translate(-(left + right) / 2, -(top + bottom) / 2)
    this.#zoom.transform(this.#surface, view)
  }

  get #labelSize(): number {
    return Math.max(LABEL_SIZE, LEAST_LABEL_SIZE / zoomTransform(this.svg).k)
  }

  #drawView({ x, y, k }: ZoomTransform): void {
    this.group.style.transform = `translate(${x}px, ${y}px) scale(${k})`
    this.group.style.setProperty('--label-size', `${this.#labelSize}px`)
  }

  #setViewBox(): void {
    this.svg.setAttribute('viewBox', `0 0 ${this.#size.width} ${this.#size.height}`)
  }
}

function stateOf(isLit: boolean, isNothingLit: boolean): 'resting' | 'lit' | 'dimmed' {
  if (isNothingLit) return 'resting'
  return isLit ? 'lit' : 'dimmed'
}

function sizeOf({ clientWidth, clientHeight }: HTMLElement): Size {
  return { width: Math.max(clientWidth || 600, 200), height: Math.max(clientHeight || 500, 200) }
}
