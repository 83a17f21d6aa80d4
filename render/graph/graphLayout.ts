import {
  forceCenter,
  forceCollide,
  forceLink,
  forceManyBody,
  forceSimulation,
  type Simulation,
} from 'd3-force'
import type { GraphLink, GraphNode } from './graphRecords'

export interface Size {
  width: number
  height: number
}

/** With more links than these a graph is pulled together less and cools faster, so that it settles soon. */
const MANY_LINKS = 1000

const shorterSide = ({ width, height }: Size) => Math.min(width, height)

/** Puts the nodes on a circle, from which they spread; gives the scale at which to look at it first. */
export function placeOnCircle(nodes: GraphNode[], size: Size): number {
  const radius = Math.min(0.2 * shorterSide(size), Math.sqrt(nodes.length) * 12)
  nodes.forEach((node, index) => {
    const angle = (2 * Math.PI * index) / nodes.length
    node.x = size.width / 2 + radius * Math.cos(angle)
    node.y = size.height / 2 + radius * Math.sin(angle)
  })
  return Math.min((0.8 * shorterSide(size)) / (2.6 * radius), 1.8)
}

/** The running layout. `size` is read anew on every step, since the window may change. */
export function startLayout(
  nodes: GraphNode[],
  links: GraphLink[],
  size: Size,
): Simulation<GraphNode, GraphLink> {
  const side = shorterSide(size)
  const count = nodes.length
  const isLarge = links.length > MANY_LINKS
  const repulsion = 1.5 * side * Math.max(0.3, Math.sqrt(count / 20)) * (isLarge ? 0.4 : 0.6)
  return forceSimulation(nodes)
    .force(
      'link',
      forceLink<GraphNode, GraphLink>(links)
        .distance(Math.max(0.12 * side * Math.max(0.5, 1 - count / 100), 30))
        .strength(isLarge ? 0.5 : 0.7),
    )
    .force(
      'charge',
      forceManyBody()
        .strength(-Math.min(repulsion, 300))
        .distanceMax(0.6 * side),
    )
    .force('center', forceCenter(size.width / 2, size.height / 2).strength(0.1))
    .force('collision', forceCollide<GraphNode>(({ radius }) => radius + 8).strength(0.8))
    .force('boundary', () => nodes.forEach((node) => pushInside(node, size)))
    .alpha(isLarge ? 0.5 : 0.7)
    .alphaDecay(isLarge ? 0.1 : 0.08)
    .velocityDecay(0.6)
}

/** Lets the layout settle again around the middle of a canvas that has changed its size. */
export function recenter(layout: Simulation<GraphNode, GraphLink>, size: Size): void {
  layout
    .force('center', forceCenter(size.width / 2, size.height / 2))
    .alpha(0.3)
    .restart()
}

function pushInside(node: GraphNode, { width, height }: Size): void {
  const margin = Math.max(node.radius + 10, 25)
  const x = clamp(node.x, margin, width - margin)
  const y = clamp(node.y, margin, height - margin)
  node.vx = (node.vx ?? 0) + (x - node.x) / 2
  node.vy = (node.vy ?? 0) + (y - node.y) / 2
  node.x = x
  node.y = y
}

/** The place nearest to the given one at which the whole node lies on the canvas. */
export function placeInside(
  { radius }: GraphNode,
  place: { x: number; y: number },
  { width, height }: Size,
): { x: number; y: number } {
  const margin = Math.max(25, radius + 15)
  return {
    x: clamp(place.x, margin, width - margin),
    y: clamp(place.y, margin, height - margin),
  }
}

const clamp = (value: number, least: number, most: number) => Math.min(Math.max(value, least), most)

export interface Box {
  left: number
  right: number
  top: number
  bottom: number
}

/** Around all circles. */
export function boxAround(nodes: GraphNode[]): Box {
  const box = { left: Infinity, right: -Infinity, top: Infinity, bottom: -Infinity }
  for (const { x, y, radius } of nodes) {
    box.left = Math.min(box.left, x - radius)
    box.right = Math.max(box.right, x + radius)
    box.top = Math.min(box.top, y - radius)
    box.bottom = Math.max(box.bottom, y + radius)
  }
  return box
}
