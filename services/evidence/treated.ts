import { topics } from '../data/samplePapers'
import type { Aspect } from '../question/aspects'

/** What everybody says of a field, which a work only repeats. */
const commonplaces = topics.flatMap(({ background }) => background.flat())
/** Who may not take part in a trial is not treated by it. */
const EXCLUDED = /^排除标准：.*$/m

/** What a work treats, and in the last line what its field is called, which it may leave unsaid. */
export function treatedIn(title: string, abstract: string, field = ''): string {
  const own = commonplaces.reduce((text, sentence) => text.replace(sentence, ''), abstract)
  return [title, own.replace(EXCLUDED, ''), field].join('\n')
}

/** Whether a work treats a thing. Its field may also be known for treatments that others have looked at. */
export const treats = (text: string, { pattern, isOfField }: Aspect): boolean =>
  pattern.test(isOfField ? text : text.slice(0, text.lastIndexOf('\n')))
