import { join } from 'node:path'
import type { ItemKind } from '../extraction/itemNumber'
import type { User } from '../frame/auth'
import type { Look } from './likeness'
import { itemsOf, type PaperItem } from './paperItems'
import type { Papers } from './papers'

/** Pictures of the same thing are more alike than this, whatever their size; others by far less. */
const ALIKE = 0.65
const THE_SAME = 0.98
/** A picture often comes from a paper that has just been added, and that nobody has read yet. */
const READ_AT_ONCE = 3

/** Recognises the figures, tables and formulas of the users' own PDFs in pictures. */
export class KnownPictures {
  /** Equal files have equal pictures, so none is looked at twice. */
  readonly #looks = new Map<string, Look | undefined>()

  constructor(private readonly papers: Papers) {}

  async find(user: User, picture: string, kinds: ItemKind[]): Promise<PaperItem | undefined> {
    // It brings a drawing library along, for which the services shall not wait when they start.
    const { likeness, lookAt } = await import('./likeness')
    const looks = [await lookAt(picture), await lookAt(picture, { withoutNumber: true })]
    let best: PaperItem | undefined
    let most = ALIKE
    const library = this.papers.chosen(user, [{ type: 'entry', ids: [] }])
    for (const [index, chosen] of library.filter(({ hash_id }) => hash_id).entries()) {
      if (index >= READ_AT_ONCE && !this.papers.isRead(user, chosen)) continue
      const paper = await this.papers.read(user, chosen)
      for (const item of itemsOf(paper).filter(({ kind }) => kinds.includes(kind))) {
        const path = join(this.papers.folderOf(user, chosen), item.item.content.image_source.path)
        const known = await (this.#looks.get(path) ?? lookAt(path))
        this.#looks.set(path, known)
        const shares = looks.map((look) => (look && known ? likeness(look, known) : 0))
        const share = Math.max(...shares)
        if (share > THE_SAME) return item
        if (share > most) [best, most] = [item, share]
      }
    }
    return best
  }
}
