import { afterEach, expect, it, vi } from 'vitest'
import type { EntryFilters } from '../entryFilters'
import { quickYearsOf, withYears } from './yearFilter'

afterEach(() => vi.useRealTimers())

it.each<[from: string, to: string, expected: EntryFilters, span?: number]>([
  ['2024', '2026', { date_published_from: '2024-01-01', date_published_to: '2026-12-31' }, 3],
  ['2024', '2020', { date_published_from: '2020-01-01', date_published_to: '2024-12-31' }],
  ['2017', '', { date_published_from: '2017-01-01' }],
  ['', '2026', { date_published_to: '2026-12-31' }],
  ['', '', {}],
])('filters by the years "%s" to "%s"', (from, to, expected, span) => {
  vi.useFakeTimers({ now: new Date('2026-05-01') })
  const filters = withYears({ type: 'Book', date_published_from: '1999-01-01' }, from, to)
  expect(filters).toEqual({ type: 'Book', ...expected })
  expect(quickYearsOf(filters, [3, 5, 10])).toBe(span)
})
