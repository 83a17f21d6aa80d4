import type { Aspect } from './aspects'
import { isField } from './meaning'

/** Asks for the difference between things. */
export const COMPARING =
  /相比|比较|比呢|比起|比[^例率重如][^，,]{0,7}[好坏强弱快慢高低多少]|区别|差[别异距]|不同|哪[个种]|还是|更[好强快安有]|compar|differ|versus|\bvs\b|\bthan\b|\bas \w+ as\b|\bwhich\b|\bbetter\b/i

/** What stands between things that are listed. */
const LISTING =
  /^\s*(?:(?:[、，,]|和|与|或者?|以?及|跟|同|还是|and|or)\s*)+(?:(?:the|an?|more|less) )*$/i

export const areListed = ({ question, start, end }: Aspect, other: Aspect): boolean =>
  LISTING.test(question.slice(Math.min(end, other.end), Math.max(start, other.start)))

/**
 * What a work has to speak of. Several approaches, outcomes or settings may be compared: one of them is enough for
 * a single work.
 */
export function demandsOf(aspects: Aspect[]): Aspect[][] {
  const demands: Aspect[][] = []
  for (const aspect of aspects.filter(({ isExcluded }) => !isExcluded)) {
    // Two names may mean the same term.
    if (demands.flat().some(({ text }) => text === aspect.text)) continue
    const others = demands.find((demand) => areCompared(demand.at(-1)!, aspect, aspects))
    if (others) others.push(aspect)
    else demands.push([aspect])
  }
  return demands
}

/** Whether a question wants to know of either, and not what one has to do with the other. */
function areCompared(one: Aspect, other: Aspect, all: Aspect[]): boolean {
  const { part, question } = other
  if (one.part !== part || !part || isField(part)) return false
  // What acts on two outcomes is asked about either.
  const isOutcome = part === 'subject' && one.topics.some((topic) => other.topics.includes(topic))
  if (isOutcome && all.some((third) => third.part === 'approach')) return true
  const between = question.slice(one.end, other.start)
  const compared = part === 'approach' ? question : between
  if (one.question !== question || COMPARING.test(compared)) return true
  // "A and B in C" are listed, but "A and B" alone are a relation.
  return (
    areListed(one, other) && (COMPARING.test(question) || all.some((third) => third.part !== part))
  )
}
