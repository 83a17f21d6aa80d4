/** What a later page, or another window, needs to go on with a document; see `HeldParagraphs.stateWith`. */
import type { HeldBlock, HeldRecord } from './heldBlocks'
import type { Block } from './heldParagraphs'

/** The blocks with their texts, and what the service may hold. */
export interface HeldState {
  /** In the order of the document. */
  blocks: (ShownBlock | UnchangedBlocks)[]
  /** What the user has taken out and the service may still have. */
  removed: HeldBlock[]
  /** Blocks for which paragraphs were asked for. */
  expected: string[]
  hasLateOrder: boolean
}

/** Without contents it is one that the user has not changed. */
type ShownBlock = HeldBlock & Omit<Block, 'contents'> & Partial<Block>

/**
 * One behind the other, by number and order of each one's record: [7, 1000, 9, 2000]. While somebody writes,
 * the browser's database takes a state after every few letters, and numbers cost it next to nothing.
 */
type UnchangedBlocks = (number | undefined)[]

export function addUnchanged(blocks: HeldState['blocks'], { id, order }: HeldRecord): void {
  const last = blocks.at(-1)
  if (Array.isArray(last)) last.push(id, order)
  else blocks.push([id, order])
}

/** The state in a draft that doesn't tell its form: some give of removed blocks the records alone. */
export const readEarlierState = (state: HeldState): HeldState => ({
  ...state,
  removed: state.removed.map((block) => (Array.isArray(block) ? { records: block } : block)),
})

/** Each block by itself. */
export const shownBlocks = ({ blocks }: HeldState): ShownBlock[] =>
  blocks.flatMap((block) => (Array.isArray(block) ? readUnchanged(block) : block))

function readUnchanged(numbers: UnchangedBlocks): ShownBlock[] {
  const blocks: ShownBlock[] = []
  for (let start = 0; start < numbers.length; start += 2) {
    const id = numbers[start]!
    blocks.push({ id, records: [{ id, order: numbers[start + 1], texts: [] }] })
  }
  return blocks
}
