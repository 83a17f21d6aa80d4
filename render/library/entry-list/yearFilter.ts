import { yearsOf, type EntryFilters } from '../entryFilters'

/** The filters with these years, each empty for an open end. Years in the wrong order change places. */
export function withYears(filters: EntryFilters, from: string, to: string): EntryFilters {
  if (from && to && Number(from) > Number(to)) return withYears(filters, to, from)
  const { date_published_from: _from, date_published_to: _to, ...changed } = filters
  return {
    ...changed,
    ...(from && { date_published_from: `${from}-01-01` }),
    ...(to && { date_published_to: `${to}-12-31` }),
  }
}

/** Which of these spans, counted back from this year, the filters hold. */
export function quickYearsOf(filters: EntryFilters, spans: number[]): number | undefined {
  const [from, to] = yearsOf(filters)
  const thisYear = new Date().getFullYear()
  if (Number(to) !== thisYear) return undefined
  return spans.find((span) => Number(from) === thisYear - span + 1)
}
