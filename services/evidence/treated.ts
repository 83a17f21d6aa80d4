import { topics } from '../data/samplePapers'
import type { Aspect } from '../question/aspects'
import { demandsOf } from '../question/demands'

/** What everybody says of a field, which a work only repeats. */
const commonplaces = topics.flatMap(({ background }) => background.flat())
/** Who may take part in a trial, and who may not, isn't what it treats. */
const CRITERIA = /^(?:入组|排除)标准：.*$/gm

/** What a work treats, and in the last line what its field is called, which it may leave unsaid. */
export function treatedIn(title: string, abstract: string, field = ''): string {
  const own = commonplaces.reduce((text, sentence) => text.replace(sentence, ''), abstract)
  return [title, own.replace(CRITERIA, ''), field].join('\n')
}

/** Whether a work treats a thing. Its field may also be known for treatments that others have looked at. */
export const treats = (text: string, { pattern, isOfField }: Aspect): boolean =>
  pattern.test(isOfField ? text : text.slice(0, text.lastIndexOf('\n')))

/** How much of what was asked a text treats, from 0 to 1. A word that no topic knows alone stands in it by chance. */
export function coverage(aspects: Aspect[], text: string): number {
  const demands = demandsOf(aspects)
  const isExcluded = aspects.some((aspect) => aspect.isExcluded && treats(text, aspect))
  if (isExcluded || !aspects.some(({ kind }) => kind)) return 0
  const met = demands.filter((demand) => demand.some((aspect) => treats(text, aspect)))
  return met.length / demands.length
}

/** The works that speak of every thing that a question names, or of one of those that it compares. */
export const worksOnAll = <Work>(
  works: Work[],
  aspects: Aspect[],
  textOf: (work: Work) => string,
): Work[] => works.filter((work) => coverage(aspects, textOf(work)) === 1)
