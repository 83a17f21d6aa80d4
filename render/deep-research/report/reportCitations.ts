import { readCitations, type CitedText } from '../../answers/citations/citations'
import { plainText } from '../../core/text/plainText'
import type { EvidenceGroup, ResearchDocument } from '../job'

/** Excerpts of one document that are cited together. */
export interface CitedExcerpts {
  /** The document's; missing when the text does not cite the first of them. */
  number?: number
  evidenceIds: number[]
}

export interface ReportReference {
  number: number
  /** Missing when nobody knows where the evidence comes from. */
  document?: ResearchDocument
  /** What the report cites of the document, in the document's order. */
  evidenceIds: number[]
}

/** An excerpt and its paragraph; those from abstracts are in none. */
export interface PlacedExcerpt {
  evidenceId: number
  chunkSeq?: number
}

/**
 * A report cites passages, and its readers see numbers of documents, in the order of their first citation.
 * Whatever shows numbers of a report has them from here.
 */
export interface ReportCitations {
  text: CitedText<number>
  references: ReportReference[]
  /** Nothing for evidence that the text does not cite. */
  numberOf(evidenceId: number): number | undefined
  /** By document, in the order of the numbers. */
  byDocument(evidenceIds: number[]): CitedExcerpts[]
  /** In the document's order. */
  inOrder(evidenceIds: number[]): PlacedExcerpt[]
}

export function readReportCitations(
  markdown: string,
  groups: EvidenceGroup[],
  documents: Record<string, ResearchDocument>,
): ReportCitations {
  const places = placesOf(groups)
  // Evidence that no group knows counts as a document of its own.
  const documentOf = (id: number) => places.get(id)?.documentId || -id
  const read = readCitations(markdown, 'report', (id) => id, documentOf)

  const numbers = new Map<number, number>()
  for (const piece of read.pieces) {
    if (typeof piece === 'string') continue
    for (const { source, number } of piece) numbers.set(source, number)
    piece.sort((one, other) => one.number - other.number)
  }

  const byDocument = (ids: Iterable<number>): CitedExcerpts[] => {
    const found = new Map<number, number[]>()
    for (const id of new Set(ids)) {
      const document = documentOf(id)
      found.set(document, [...(found.get(document) ?? []), id])
    }
    return [...found.values()]
      .map((evidenceIds) => ({ number: numbers.get(evidenceIds[0]), evidenceIds }))
      .sort((one, other) => (one.number ?? Infinity) - (other.number ?? Infinity) || 0)
  }

  const orderOf = (id: number) => places.get(id)?.chunkSeq || id
  const sorted = (ids: number[]) => ids.toSorted((one, other) => orderOf(one) - orderOf(other))

  return {
    text: read,
    references: byDocument(numbers.keys()).map(({ number, evidenceIds }) => ({
      number: number!,
      document: documents[documentOf(evidenceIds[0])],
      evidenceIds: sorted(evidenceIds),
    })),
    numberOf: (id) => numbers.get(id),
    byDocument,
    inOrder: (ids) =>
      sorted([...new Set(ids)]).map((evidenceId) => ({
        evidenceId,
        chunkSeq: places.get(evidenceId)?.chunkSeq || undefined,
      })),
  }
}

interface Place {
  documentId: number
  chunkSeq?: number
}

const placesOf = (groups: EvidenceGroup[]): Map<number, Place> =>
  new Map(
    groups.flatMap(({ cells }) =>
      cells.flatMap(({ documentId, excerpts }) =>
        excerpts.map(({ evidenceId, location }) => [
          evidenceId,
          { documentId, chunkSeq: location?.chunk_seq },
        ]),
      ),
    ),
  )

/** A line of the reference list of a Chinese or an English report. */
export function referenceText(
  { document, evidenceIds }: ReportReference,
  isEnglish = false,
): string {
  if (!document) return `证据 #${evidenceIds.join(', ')}`
  const { authors, title, journal, year } = document
  const published = [journal, year].filter(Boolean).join(', ')
  return [shortAuthors(authors ?? '', isEnglish), plainText(title ?? '').trim(), published]
    .filter(Boolean)
    .join('. ')
}

/** The first three of a list that is separated by semicolons. */
function shortAuthors(authors: string, isEnglish: boolean): string {
  const names = authors
    .split(/[;；]/)
    .map((name) => name.trim())
    .filter(Boolean)
  const others = isEnglish && !/\p{Script=Han}/u.test(authors) ? ' et al.' : ' 等'
  return names.slice(0, 3).join(', ') + (names.length > 3 ? others : '')
}
