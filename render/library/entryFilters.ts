import type { EntryListQuery } from '../entries/entryRequests'

/** Narrows the entry lists; a key is there only while its filter is set. */
export type EntryFilters = Pick<
  EntryListQuery,
  'has_pdf' | 'type' | 'date_published_from' | 'date_published_to'
>

export type FilterKind = 'has_pdf' | 'type' | 'date'

/** The years of the date filters, each empty when that end is open. */
export const yearsOf = (filters: EntryFilters): [from: string, to: string] => [
  filters.date_published_from?.split('-')[0] ?? '',
  filters.date_published_to?.split('-')[0] ?? '',
]
