import { searchable } from '../../render/core/text/searchable'
import { listOf, textOf } from '../frame/fields'

export interface Contributor {
  first_name: string
  last_name: string
}

const textFields = [
  ...['type', 'title', 'short_title', 'abstract', 'source', 'publisher', 'publisher_place'],
  ...['date_published', 'volume', 'issue', 'page_range', 'issn', 'isbn'],
  ...['patent_application_date', 'application_number', 'priority_number', 'publication_number'],
  ...['doi', 'arxiv', 'pmid', 'url', 'database', 'language', 'edition', 'column', 'series_volume'],
  ...['pages', 'status', 'name_of_event', 'location_of_event', 'date_of_event', 'item_number'],
  ...['annotation', 'type_of_work', 'funder', 'date_registered', 'trial_id', 'phase', 'study_type'],
  ...['gender', 'study_design', 'conditions', 'eligibility_criteria', 'date_accessed'],
]
export const nameFields = [
  ...['author', 'book_author', 'editor', 'translator', 'participant'],
  ...['patent_applicant', 'patent_assignee_owner'],
]
const numberFields = ['number_of_volumes', 'min_age', 'max_age']

/** The stored part of a library entry: what the user can edit. */
export type EntryRecord = Record<string, string | number | Contributor[]>

/**
 * Takes over the known fields of a record that a client sent, each in its own kind. Ids, PDFs and
 * collections are not among them: those change through requests of their own.
 */
export function readEntry(value: unknown): EntryRecord {
  const sent = Object(value) as Record<string, unknown>
  const record: EntryRecord = {}
  for (const field of textFields) {
    if (field in sent) record[field] = textOf(sent[field])
  }
  for (const field of nameFields) {
    if (field in sent) record[field] = readNames(sent[field])
  }
  for (const field of numberFields) {
    if (Number.isFinite(sent[field])) record[field] = sent[field] as number
  }
  return record
}

function readNames(value: unknown): Contributor[] {
  // Patents may name their owner in a plain text.
  const names = typeof value === 'string' ? [{ last_name: value }] : listOf(value)
  return names
    .map((name) => {
      const { first_name, last_name } = (name ?? {}) as Partial<Contributor>
      return { first_name: textOf(first_name), last_name: textOf(last_name) }
    })
    .filter(({ first_name, last_name }) => first_name.trim() || last_name.trim())
}

/** As it is written in either language. */
export function fullNameOf({ first_name, last_name }: Contributor): string {
  const isChinese = /\p{Script=Han}/u.test(first_name + last_name)
  return isChinese ? last_name + first_name : `${first_name} ${last_name}`.trim()
}

export function hasTitle({ title, short_title }: EntryRecord): boolean {
  return Boolean(textOf(title).trim() || textOf(short_title).trim())
}

/**
 * Whether two records of one title are of one work: they have no two DOIs, the same first author, and as far as
 * both name it the same year.
 */
export function isSameWork(one: EntryRecord, other: EntryRecord): boolean {
  const firstAuthor = ({ author }: EntryRecord) =>
    searchable((author as Contributor[] | undefined)?.[0]?.last_name ?? '')
  const year = (record: EntryRecord) => publishedOn(record).slice(0, 4)
  const differ = (read: (record: EntryRecord) => string) =>
    Boolean(read(one) && read(other)) && read(one) !== read(other)
  return (
    firstAuthor(one) !== '' &&
    firstAuthor(one) === firstAuthor(other) &&
    !differ(year) &&
    !differ(({ doi }) => textOf(doi).toLowerCase())
  )
}

/** The day, as YYYY-MM-DD, under which the entry is filtered by year; empty without a year. */
export function publishedOn(record: EntryRecord): string {
  const text = textOf(record.date_published) || textOf(record.date_registered)
  const [, year, month = '1', day = '1'] =
    /(\d{4})(?:\D{1,2}(\d{1,2}))?(?:\D{1,2}(\d{1,2}))?/.exec(text) ?? []
  return year ? `${year}-${month.padStart(2, '0')}-${day.padStart(2, '0')}` : ''
}
