import type { Aspect } from '../question/aspects'
import { demandsOf } from '../question/demands'
import { treats } from './treated'

/** How much of what was asked a text speaks of, from 0 to 1. A word that no topic knows alone stands in it by chance. */
export function coverage(aspects: Aspect[], text: string): number {
  const demands = demandsOf(aspects)
  const isExcluded = aspects.some((aspect) => aspect.isExcluded && treats(text, aspect))
  if (isExcluded || !aspects.some(({ kind }) => kind)) return 0
  const met = demands.filter((demand) => demand.some((aspect) => treats(text, aspect)))
  return met.length / demands.length
}

/**
 * A work counts only if it speaks of every thing that the question names. Where none speaks of one of the
 * things compared, none counts.
 */
export function worksOnAll<Work>(
  works: Work[],
  aspects: Aspect[],
  textOf: (work: Work) => string,
): Work[] {
  const whole = works
    .map((work) => ({ work, text: textOf(work) }))
    .filter(({ text }) => coverage(aspects, text) === 1)
  const isMissing = (aspect: Aspect) =>
    !aspect.isExcluded && !whole.some(({ text }) => treats(text, aspect))
  return aspects.some(isMissing) ? [] : whole.map(({ work }) => work)
}
