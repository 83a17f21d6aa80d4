import type { OutlineNode } from './outlineTree'

/** The node and all below it. */
export const allNodes = (node: OutlineNode): OutlineNode[] => [
  node,
  ...node.children.flatMap(allNodes),
]

/** Branches that were folded stay so, unless something in them has changed: that is to be seen. */
export function takeFolds(from: OutlineNode, tree: OutlineNode): OutlineNode {
  const folded = new Map(
    allNodes(from).flatMap((node) => (node.payload?.fold ? [[keyOf(node), node.payload]] : [])),
  )
  for (const node of allNodes(tree)) node.payload = folded.get(keyOf(node))
  return tree
}

const keyOf = ({ content, children }: OutlineNode): string =>
  JSON.stringify([content, children.map(keyOf)])
