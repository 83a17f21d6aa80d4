import { join } from 'node:path'
import { setImmediate as letOthersWork } from 'node:timers/promises'
import type { ItemKind } from '../extraction/itemNumber'
import { readingOf, readingsFor, type Readings } from '../extraction/readings'
import type { User } from '../frame/auth'
import type { Services } from '../frame/services'
import type { Look } from './likeness'
import { itemsIn, itemsOf, type PaperItem } from './paperItems'
import type { ChosenPaper, Papers } from './papers'

/** Pictures of the same thing are more alike than this, also when a small print was drawn around; others by far less. */
const ALIKE = 0.55
const THE_SAME = 0.98
/** A picture often comes from a paper that has just been added, and that nobody has read yet. */
const READ_AT_ONCE = 3

/** Recognises the figures, tables and formulas of the users' own PDFs in pictures. */
export class KnownPictures {
  readonly #readings: Readings
  /** Equal files have equal pictures, so none is looked at twice. */
  readonly #looks = new Map<string, Look>()

  constructor(
    private readonly services: Services,
    private readonly papers: Papers,
  ) {
    this.#readings = readingsFor(services)
  }

  async find(user: User, picture: string, kinds: ItemKind[]): Promise<PaperItem | undefined> {
    // It brings a drawing library along, for which the services shall not wait when they start.
    const { likeness, lookAt } = await import('./likeness')
    const { looks = [] } = (await this.services.foreignFiles.read('picture', [picture])) ?? {}
    let best: { chosen: ChosenPaper; path: string } | undefined
    let most = ALIKE
    const library = this.papers.chosen(user, [{ type: 'entry', ids: [] }])
    for (const [index, chosen] of library.filter(({ hash_id }) => hash_id).entries()) {
      if (most > THE_SAME) break
      await letOthersWork()
      const document =
        index < READ_AT_ONCE
          ? await this.#readings.read(user, chosen.hash_id)
          : this.#readings.find(user, chosen.hash_id)
      if (document.state !== 'SUCCESS') continue
      for (const { kind, item } of itemsIn(readingOf(document))) {
        if (!kinds.includes(kind)) continue
        const { path } = item.content.image_source
        const file = join(this.#readings.folderOf(document), path)
        const known = this.#looks.get(file) ?? (await lookAt(file))
        if (!known) continue
        this.#looks.set(file, known)
        const share = Math.max(...looks.map((look) => (look ? likeness(look, known) : 0)))
        if (share > most) [best, most] = [{ chosen, path }, share]
      }
    }
    if (!best) return undefined
    const paper = await this.papers.read(user, best.chosen)
    return itemsOf(paper).find(({ item }) => item.content.image_source.path === best.path)
  }
}
