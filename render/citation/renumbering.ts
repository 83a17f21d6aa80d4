/** Decides what each citation of a text reads, from the document's list of works. */
import type { Entry } from '../entries/entry'
import { cleanCitationHTML } from './citationText'
import { mergeIds, parseIds } from './citationIds'
import type { CitationAttributes, CitedNode } from './citedNodes'

export interface CitedWork {
  entry: Entry
  /** Missing while the service has not made the record yet. */
  bibliographyId?: number
}

/** The works that count as cited, by entry id and by record id. */
export interface CitedWorks {
  byEntryId: ReadonlyMap<number, CitedWork>
  byRecordId: ReadonlyMap<number, CitedWork>
}

export interface ShownCitation {
  cited: CitedNode
  works: CitedWork[]
}

/**
 * The works of a citation, each once, when all of them are still cited. The entry counts more than the
 * record, of which a work may have had several.
 */
export function worksOf({ attrs, entryIds }: CitedNode, works: CitedWorks): CitedWork[] {
  const byEntry = [...new Set(entryIds)].map((id) => works.byEntryId.get(id))
  if (byEntry.length && byEntry.every((work) => work !== undefined)) return byEntry
  const byRecord = parseIds(attrs.bibliographyId).map((id) => works.byRecordId.get(id))
  return byRecord.every((work) => work !== undefined) ? byRecord : []
}

/** Every work once, in the order in which the text first cites it. */
export function inOrderOfAppearance(shown: ShownCitation[]): Entry[] {
  const entries = shown.flatMap(({ works }) => works.map(({ entry }) => entry))
  return [...new Map(entries.map((entry) => [entry.id, entry])).values()]
}

/**
 * What the processor is asked for: each work alone, in order of appearance, then the merged citations, so
 * that their numbers agree with those of the single ones.
 */
export function clustersOf(shown: ShownCitation[]): Map<string, Entry[]> {
  const clusters = new Map<string, Entry[]>()
  for (const entry of inOrderOfAppearance(shown)) clusters.set(String(entry.id), [entry])
  for (const { works } of shown) {
    const entries = works.map(({ entry }) => entry)
    if (entries.length > 1) clusters.set(clusterKey(works), entries)
  }
  return clusters
}

export const clusterKey = (works: CitedWork[]): string =>
  mergeIds(works.map(({ entry }) => entry.id))

/** What the citation shall show and which records it shall name. */
export function attributesOf(works: CitedWork[], html: string): Partial<CitationAttributes> {
  const records = works.flatMap(({ bibliographyId }) => bibliographyId ?? [])
  return {
    hidden: false,
    ...(html && {
      citationText: cleanCitationHTML(html),
      citationHtml: html.includes('<') ? html : '',
    }),
    ...(records.length === works.length && { bibliographyId: mergeIds(records) }),
  }
}
