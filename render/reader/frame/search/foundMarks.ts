import type { FoundPlaces, ShownPage } from '../pages/shownPage'
import { rectOfPart } from '../selection/lineParts'
import { linesOf } from '../selection/pageText'
import type { PrintedSearch } from './printedSearch'

/** Where on a page stands what was searched for. */
export function foundOn(page: ShownPage, search: PrintedSearch): FoundPlaces {
  const found: FoundPlaces = { current: [], others: [] }
  if (!search.highlightMatches) return found
  const starts: number[] = search.pageMatches?.[page.index] ?? []
  const lengths: number[] = search.pageMatchesLength?.[page.index] ?? []
  const { pageIdx, matchIdx } = search.selected!
  for (const [index, from] of starts.entries()) {
    const to = from + lengths[index]
    const isCurrent = pageIdx === page.index && matchIdx === index
    const rects = linesOf(page)
      .filter(({ runs }) =>
        runs.some((run) => run.place < to && run.place + run.text.length > from),
      )
      .map((line) => rectOfPart({ page, line, from, to }))
    found[isCurrent ? 'current' : 'others'].push(...rects)
  }
  return found
}
