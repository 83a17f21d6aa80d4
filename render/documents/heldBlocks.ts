/** Which texts the service has for which block of a document, as far as this program knows. */
import type { StoredBlock } from './paragraphModel'

/** A block's `paragraphId`: a number once it is stored, before that a text that the page made up. */
export type BlockId = number | string

export interface HeldRecord {
  id: number
  /**
   * The texts of this program that may stand there, the likeliest last; null is a deletion. One that was
   * sent without an answer stays, since it may arrive at any later time.
   */
  texts: (string | null)[]
  /** A request about it is under way, or has failed. */
  isOpen?: boolean
  /** Unknown while a new order is under way. */
  order?: number
}

export interface HeldBlock {
  records: HeldRecord[]
  /**
   * How the editor writes the block as it was loaded. Its text may differ from the stored one, by
   * attributes that are new or nodes that nobody knows; only the user's own changes are saved.
   */
  untouched?: readonly string[]
}

export class HeldBlocks extends Map<string, HeldBlock> {
  /** Blocks keep the name under which they were first held, whatever ids they get later. */
  readonly #names = new Map<string, string>()

  nameOf(id: BlockId): string {
    return this.#names.get(String(id)) ?? String(id)
  }

  of(id: BlockId): HeldBlock | undefined {
    return this.get(this.nameOf(id))
  }

  records(): HeldRecord[] {
    return [...this.values()].flatMap(({ records }) => records)
  }

  hold(id: BlockId, block: HeldBlock): void {
    const name = this.nameOf(id)
    for (const record of block.records) this.#names.set(String(record.id), name)
    this.set(name, block)
  }

  /** The block as the service has it. */
  holdStored({ records }: StoredBlock): void {
    this.hold(records[0].paragraph_id, {
      records: records.map(({ paragraph_id, content, sort_order }) => ({
        id: paragraph_id,
        texts: [content],
        order: sort_order,
      })),
    })
  }

  /** A new record, of a new block or at the end of a longer one. */
  addRecord(id: BlockId, record: HeldRecord): void {
    this.hold(id, { records: [...(this.of(id)?.records ?? []), record] })
  }

  removeRecords(ids: Set<number>): void {
    for (const [name, held] of this) {
      const left = held.records.filter((record) => !ids.has(record.id))
      if (!left.length) this.delete(name)
      else if (left.length < held.records.length) this.set(name, { records: left })
    }
  }
}

export const isSame = (a: readonly string[] | undefined, b: readonly string[]): boolean =>
  a === b || (a?.length === b.length && a.every((content, index) => content === b[index]))

/** Whether the service surely has this text. */
export const isHeld = ({ texts, isOpen }: HeldRecord, content: string): boolean =>
  !isOpen && texts.at(-1) === content

/** Whether the user has changed the block since the service confirmed it. */
export const isChanged = (
  { records, untouched }: HeldBlock,
  contents: readonly string[],
): boolean =>
  !isSame(untouched, contents) &&
  !(
    contents.length === records.length &&
    records.every((record, index) => isHeld(record, contents[index]))
  )
