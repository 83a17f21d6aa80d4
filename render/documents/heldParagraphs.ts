/**
 * What the service holds of a document, as far as the page knows. Comparing it with the blocks on screen
 * tells what is still to be sent; comparing it with what the service really has tells what was changed
 * elsewhere.
 */
import { serializeNode, type NodeJson } from './documentJson'
import type { NewParagraph, ParagraphRecord } from './documentRequests'
import { MAX_PARAGRAPH_CONTENT_LENGTH, splitNodeByLimit } from './longBlocks'
import type { StoredBlock } from './paragraphModel'
import { fitBetween, spread, weave, type Place } from './paragraphOrder'

/** A block's `paragraphId`: a number once it is stored, before that a text that the page made up. */
export type BlockId = number | string

export interface Block {
  id: BlockId
  /** Its texts for the service, one for each record; see `blockContents`. */
  contents: readonly string[]
  /** It is not to be saved yet, such as a picture that is on its way. */
  isUnfinished?: boolean
}

interface HeldRecord {
  id: number
  /**
   * What the service may hold: one text once it has confirmed it, more while a change is under way or has
   * failed. Null stands for a record that may be deleted.
   */
  texts: (string | null)[]
  /** What was sent without an answer, and may still arrive. */
  late?: (string | null)[]
  /** Unknown while a new order is under way. */
  order?: number
}

interface HeldBlock {
  records: HeldRecord[]
  /**
   * How the editor writes the block as it was loaded. Its text may differ from the stored one, by
   * attributes that are new or nodes that nobody knows; only the user's own changes are saved.
   */
  untouched?: readonly string[]
}

export interface ParagraphChanges {
  created: (NewParagraph & { blockId: BlockId })[]
  updated: { paragraphId: number; content: string }[]
  deleted: number[]
  /** New places of stored paragraphs, when those that they have don't do. */
  reordered: { paragraph_id: number; sort_order: number }[]
}

export const hasChanges = (changes: ParagraphChanges): boolean =>
  Object.values(changes).some((list) => list.length > 0)

/** A block of the document after changes from elsewhere were taken over. */
export interface MergedBlock {
  id: BlockId
  /** What comes from the service; without it the block stays as it is here. */
  node?: NodeJson
}

/** What a later page needs to go on from here: the blocks with their texts, and what the service may hold. */
export interface HeldState {
  /** In the order of the document. Those that the user has not changed have no contents. */
  blocks: (Pick<HeldBlock, 'records' | 'untouched'> & {
    id: BlockId
    contents?: readonly string[]
  })[]
  /** What the user has taken out and the service may still have. */
  removed: HeldRecord[][]
  /** Blocks for which paragraphs were asked for. */
  expected: string[]
  hasLateOrder: boolean
}

/** Stands for the contents of a block that nobody has changed since it was loaded. */
const UNCHANGED: readonly string[] = []

/** Room for the id that a new paragraph's text holds. */
const ID_LENGTH = 64

/** The block's texts without its id, so that a block reads the same before and after it gets one. */
export function blockContents(node: NodeJson): string[] {
  const { paragraphId, ...attrs } = node.attrs ?? {}
  const limit = MAX_PARAGRAPH_CONTENT_LENGTH - ID_LENGTH
  return splitNodeByLimit({ ...node, attrs }, limit).map(serializeNode)
}

export class HeldParagraphs {
  readonly #blocks = new Map<string, HeldBlock>()
  /** Blocks keep the name under which they were first held, whatever ids they get later. */
  readonly #names = new Map<string, string>()
  /** How many requests for a paragraph of each block have no answer: one that was lost may still arrive. */
  readonly #expected = new Map<string, number>()

  /** An order or new paragraphs were sent without an answer, and may still arrive. */
  #hasLateOrder = false

  constructor(stored: StoredBlock[] = []) {
    for (const block of stored) this.#hold(block)
  }

  /** What an earlier page held when it ended, and the blocks that it showed. */
  static restore(state: HeldState): { held: HeldParagraphs; blocks: Block[] } {
    const held = new HeldParagraphs()
    held.#hasLateOrder = state.hasLateOrder
    const add = (name: string, block: HeldBlock) => {
      for (const { id } of block.records) held.#names.set(String(id), name)
      held.#blocks.set(name, block)
    }
    for (const { id, contents, records, untouched } of state.blocks) {
      if (records.length) add(String(id), { records, untouched: contents ? untouched : UNCHANGED })
    }
    for (const records of state.removed) add(String(records[0].id), { records })
    for (const id of state.expected) held.#expected.set(id, 1)
    return { held, blocks: state.blocks.map(({ id, contents = UNCHANGED }) => ({ id, contents })) }
  }

  /**
   * What `restore` takes. As a whole it needs no answer of the service to tell what was changed here, for a
   * window that goes on with the text as it shows it.
   */
  stateWith(blocks: Block[], isWhole = false): HeldState {
    const removed = new Set(this.#blocks.values())
    const finished = blocks.filter(({ isUnfinished }) => !isUnfinished)
    const shown = finished.map(({ id, contents }) => {
      const held = this.#find(id)
      if (!held || !removed.delete(held)) return { id, contents, records: [] }
      const { records, untouched } = held
      if (isWhole) return { id, contents, records, untouched }
      // Of a block that was asked for twice the service may have two, and then its text tells them apart.
      const isUncertain = this.#expected.has(this.#name(id)) || records.some(({ late }) => late)
      if (isUncertain || isChanged(held, contents)) return { id, contents, records }
      return { id, records: records.map((record) => ({ ...record, texts: [] })) }
    })
    return {
      blocks: shown,
      removed: [...removed].map(({ records }) => records),
      expected: [...this.#expected.keys()],
      hasLateOrder: this.#hasLateOrder,
    }
  }

  /** Takes the blocks as they are now for those that were loaded. */
  markUntouched(blocks: Block[]): void {
    for (const { id, contents } of blocks) {
      const held = this.#find(id)
      if (held) held.untouched = contents
    }
  }

  /** The number under which the service holds the block. */
  storedId(id: BlockId): number | undefined {
    return this.#find(id)?.records[0].id
  }

  /** What to send so that the service holds these blocks in this order. */
  detectParagraphChanges(blocks: Block[]): ParagraphChanges {
    const changes: ParagraphChanges = { created: [], updated: [], deleted: [], reordered: [] }
    const places: Place[] = []
    const seen = new Set<HeldBlock>()

    for (const { id, contents, isUnfinished } of blocks) {
      if (isUnfinished) continue
      const found = this.#find(id)
      // Of two blocks with one id, the first is the stored one.
      const held = found && !seen.has(found) ? found : undefined
      if (held) seen.add(held)
      if (held && isSame(held.untouched, contents)) {
        places.push(...held.records.map((record) => ({ record })))
        continue
      }
      contents.forEach((content, index) => {
        const record = held?.records[index]
        if (record) {
          places.push({ record })
          if (!isHeld(record, content)) changes.updated.push({ paragraphId: record.id, content })
        } else {
          const created = { blockId: id, content, sort_order: 0 }
          places.push({ created })
          changes.created.push(created)
        }
      })
    }

    const kept = new Set(places.map(({ record }) => record))
    changes.deleted = this.#records()
      .filter((record) => !kept.has(record))
      .map(({ id }) => id)
    if (!fitBetween(places)) changes.reordered = spread(places)
    return changes
  }

  /** The changes are on their way: until the answers are there, nobody knows what the service holds. */
  expect({ created, updated, deleted, reordered }: ParagraphChanges): void {
    for (const id of new Set(created.map(({ blockId }) => String(blockId)))) {
      this.#expected.set(id, (this.#expected.get(id) ?? 0) + 1)
    }
    const sent = new Map<number, string | null>([
      ...updated.map(({ paragraphId, content }) => [paragraphId, content] as const),
      ...deleted.map((id) => [id, null] as const),
    ])
    for (const held of this.#blocks.values()) {
      for (const record of held.records) {
        if (!sent.has(record.id)) continue
        record.texts.push(sent.get(record.id)!)
        held.untouched = undefined
      }
    }
    const moved = new Set(reordered.map(({ paragraph_id }) => paragraph_id))
    for (const record of this.#records()) if (moved.has(record.id)) record.order = undefined
  }

  /** The service has made these paragraphs. */
  addCreated(created: ParagraphChanges['created'], ids: number[]): void {
    created.forEach(({ blockId, content, sort_order }, index) => {
      this.#add(blockId, ids[index], content, sort_order)
    })
    for (const id of new Set(created.map(({ blockId }) => String(blockId)))) {
      const others = (this.#expected.get(id) ?? 1) - 1
      if (others) this.#expected.set(id, others)
      else this.#expected.delete(id)
    }
  }

  #add(blockId: BlockId, id: number, text: string, order: number): void {
    const name = this.#name(blockId)
    const record = { id, texts: [text], order }
    const held = this.#blocks.get(name)
    if (held) {
      held.records.push(record)
      held.untouched = undefined
    } else {
      this.#blocks.set(name, { records: [record] })
    }
    this.#names.set(String(id), name)
  }

  setText(paragraphId: number, text: string): void {
    const record = this.#records().find(({ id }) => id === paragraphId)
    if (record) record.texts = [text]
  }

  setOrders(orders: ParagraphChanges['reordered']): void {
    const wanted = new Map(orders.map(({ paragraph_id, sort_order }) => [paragraph_id, sort_order]))
    for (const record of this.#records()) record.order = wanted.get(record.id) ?? record.order
  }

  /** The service no longer has these paragraphs. */
  remove(paragraphIds: Set<number>): void {
    for (const [name, held] of this.#blocks) {
      const left = held.records.filter(({ id }) => !paragraphIds.has(id))
      if (left.length === held.records.length) continue
      held.records = left
      held.untouched = undefined
      if (!left.length) this.#blocks.delete(name)
    }
  }

  /**
   * Compares with what the service really has, which may have been changed elsewhere, and gives the
   * document as it shall be: what was not changed here is taken over, and where both sides changed a block
   * both stay.
   */
  takeOver(stored: StoredBlock[], blocks: Block[]): MergedBlock[] {
    this.#expectLate()
    this.#findLostAnswers(stored)
    const shown = new Map<HeldBlock, Block>()
    for (const block of blocks) {
      const held = this.#find(block.id)
      if (held && !shown.has(held)) shown.set(held, block)
    }
    const takesOrder =
      !this.#hasLateOrder &&
      !isInOrder(this.#ownersOf(stored).filter((held) => shown.has(held))) &&
      isInOrder([...shown.keys()])

    const merged = new Map<Block | StoredBlock, MergedBlock[]>()
    const records = new Map(
      stored.flatMap((block) => block.records).map((one) => [one.paragraph_id, one]),
    )
    const seen = new Set<HeldBlock>()
    const order = stored.map((theirs) => {
      const held = this.#find(theirs.records[0].paragraph_id)
      const mine = held && shown.get(held)
      if (held && seen.has(held)) return theirs
      if (held) seen.add(held)
      merged.set(mine ?? theirs, this.#merge(theirs, records, held, mine))
      return mine ?? theirs
    })

    for (const [name, held] of this.#blocks) {
      if (held.records.some(({ id }) => records.has(id))) continue
      const mine = shown.get(held)
      const isDeletedHere = held.records.some((record) => ownText(record) === null)
      if (mine && !isDeletedHere && !isChanged(held, mine.contents)) merged.set(mine, [])
      this.#blocks.delete(name)
    }

    const all: (Block | StoredBlock)[] = takesOrder ? weave(order, blocks) : weave(blocks, order)
    return all.flatMap((block) => merged.get(block) ?? ('id' in block ? [{ id: block.id }] : []))
  }

  #merge(
    theirs: StoredBlock,
    records: Map<number, ParagraphRecord>,
    held?: HeldBlock,
    mine?: Block,
  ): MergedBlock[] {
    const isTheirs = !held || !holds(held, theirs, records)
    const texts = theirs.records.map(({ content }) => withoutId(content).text)
    if (held && (!isTheirs || (mine && isSame(mine.contents, texts)))) {
      if (isTheirs) this.#hold(theirs)
      else confirm(held, records)
      return mine ? [{ id: mine.id }] : []
    }
    const { node } = theirs
    if (!held || !mine || !isChanged(held, mine.contents)) {
      this.#hold(theirs)
      return [{ id: mine?.id ?? theirs.records[0].paragraph_id, node }]
    }
    // What was written here keeps its place on the service and the caret; theirs becomes a block of its own.
    this.#hold(theirs)
    return [{ id: crypto.randomUUID(), node }, { id: mine.id }]
  }

  /** Requests without an answer, of this page or an earlier one, may be carried out at any later time. */
  #expectLate(): void {
    if (this.#expected.size) this.#hasLateOrder = true
    for (const record of this.#records()) {
      if (record.order === undefined) this.#hasLateOrder = true
      if (record.texts.length > 1) record.late = [...(record.late ?? []), ...record.texts]
    }
  }

  /** New paragraphs whose answer was lost are known by the id that their text holds. */
  #findLostAnswers(stored: StoredBlock[]): void {
    const known = new Set(this.#records().map(({ id }) => id))
    for (const { paragraph_id, content, sort_order } of stored.flatMap(({ records }) => records)) {
      if (known.has(paragraph_id)) continue
      const { blockId, text } = withoutId(content)
      if (!this.#expected.has(String(blockId))) continue
      this.#add(blockId as BlockId, paragraph_id, text, sort_order)
    }
  }

  #hold({ records }: StoredBlock): void {
    const name = this.#name(records[0].paragraph_id)
    this.#blocks.set(name, {
      records: records.map(({ paragraph_id, content, sort_order }) => ({
        id: paragraph_id,
        texts: [content],
        order: sort_order,
      })),
    })
    for (const { paragraph_id } of records) this.#names.set(String(paragraph_id), name)
  }

  #ownersOf = (stored: StoredBlock[]): HeldBlock[] =>
    stored.flatMap(({ records }) => this.#find(records[0].paragraph_id) ?? [])

  #name(id: BlockId): string {
    return this.#names.get(String(id)) ?? String(id)
  }

  #find(id: BlockId): HeldBlock | undefined {
    return this.#blocks.get(this.#name(id))
  }

  #records(): HeldRecord[] {
    return [...this.#blocks.values()].flatMap(({ records }) => records)
  }
}

const isSame = (a: readonly string[] | undefined, b: readonly string[]): boolean =>
  a === b || (a?.length === b.length && a.every((content, index) => content === b[index]))

/** Whether the service surely has this text. */
const isHeld = ({ texts }: HeldRecord, content: string): boolean =>
  texts.length === 1 && texts[0] === content

/** Whether the user has changed the block since the service confirmed it. */
const isChanged = ({ records, untouched }: HeldBlock, contents: readonly string[]): boolean =>
  !isSame(untouched, contents) &&
  !(
    contents.length === records.length &&
    records.every((record, index) => isHeld(record, contents[index]))
  )

/** Whether the service has of a block what this page has given it or has found there. */
function holds(
  held: HeldBlock,
  theirs: StoredBlock,
  records: Map<number, ParagraphRecord>,
): boolean {
  const ids = new Set(held.records.map(({ id }) => id))
  return (
    theirs.records.every(({ paragraph_id }) => ids.has(paragraph_id)) &&
    held.records.every((record) => ownText(record, records.get(record.id)) !== undefined)
  )
}

/** The text of this page that the service has; null when the record is gone by its doing. */
function ownText(
  { texts, late = [] }: HeldRecord,
  stored?: ParagraphRecord,
): string | null | undefined {
  const own = [...texts, ...late]
  if (!stored) return own.includes(null) ? null : undefined
  if (own.includes(stored.content)) return stored.content
  const { text } = withoutId(stored.content)
  return own.includes(text) ? text : undefined
}

function confirm(held: HeldBlock, records: Map<number, ParagraphRecord>): void {
  held.records = held.records.filter((record) => {
    const stored = records.get(record.id)
    if (!stored) return false
    record.texts = [ownText(record, stored)!]
    record.order = stored.sort_order
    return true
  })
}

/** Whether the blocks stand in the order that the service was known to have. */
function isInOrder(blocks: HeldBlock[]): boolean {
  const orders = blocks.map(({ records }) => records[0].order)
  return orders.every((order, index) => {
    const next = orders[index + 1]
    return order === undefined || next === undefined || order <= next
  })
}

/** The text of a new paragraph names its block, in case the answer that tells its number is lost. */
export function newContent(content: string, blockId: BlockId): string {
  const node = JSON.parse(content) as NodeJson
  return serializeNode({ ...node, attrs: { ...node.attrs, paragraphId: blockId } })
}

function withoutId(content: string): { blockId?: unknown; text: string } {
  try {
    const node = JSON.parse(content) as NodeJson
    const { paragraphId, ...attrs } = node.attrs ?? {}
    return { blockId: paragraphId, text: serializeNode({ ...node, attrs }) }
  } catch {
    return { text: content }
  }
}
