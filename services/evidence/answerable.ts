import type { Aspect, Fates } from '../question/aspects'
import { demandsOf } from '../question/demands'
import { roleOf } from '../question/roles'
import { worksOnAll } from './treated'

/** What becomes of the things that a question names, once it is known what works treat. */
export interface Answerable extends Fates {
  /** No work treats these with the others. */
  missing: Aspect[]
}

/**
 * What some works, whose texts are given, can answer of a question: all of it, or else the things that some of them treat
 * together. Where that is no answer, everything is still asked for.
 */
export function answerableIn(fates: Fates, texts: string[]): Answerable {
  const { aspects, leftOut } = fates
  const treating = (things: Aspect[]) => worksOnAll(texts, things, (text) => text)
  const isTreated = (things: Aspect[]) => treating(things).length > 0
  const part = isTreated(aspects) || !aspects.length ? aspects : largestPart(aspects, isTreated)
  if (!part.length) return { ...fates, missing: [] }
  const own = treating(part)
  const isHeard = ({ pattern }: Aspect) => own.some((text) => pattern.test(text))
  return {
    ...fates,
    aspects: part,
    leftOut: leftOut.filter(isHeard),
    missing: [
      ...aspects.filter((aspect) => !part.includes(aspect)),
      ...leftOut.filter((aspect) => !isHeard(aspect)),
    ],
  }
}

/** Things that can answer together, where people and places can't, unless they tell what is treated. */
const isAnswering = ({ kind, part }: Aspect): boolean =>
  kind !== undefined && (part !== 'setting' || kind === 'clinical')

/** The things that some work treats together, unless they are too few or lack what the question is about. */
function largestPart(aspects: Aspect[], isTreated: (things: Aspect[]) => boolean): Aspect[] {
  const newest = aspects.filter(({ question }) => question === aspects.at(-1)!.question)
  const rankOf = (aspect: Aspect) =>
    aspect.isExcluded ? 0 : aspect.kind && aspect.part !== 'setting' ? 1 : 2
  const kept: Aspect[] = []
  for (const aspect of aspects.toSorted((one, other) => rankOf(one) - rankOf(other))) {
    if (aspect.isExcluded || isTreated([...kept, aspect])) kept.push(aspect)
  }
  const main = mainOf(newest)
  const isAnswer =
    demandsOf(kept.filter(isAnswering)).length > 1 &&
    (main ? kept.includes(main) : newest.some((aspect) => kept.includes(aspect)))
  return isAnswer ? aspects.filter((aspect) => kept.includes(aspect)) : []
}

/** What a question is about: what acts, or else the first thing that tells more than whom, where or when. */
function mainOf(aspects: Aspect[]): Aspect | undefined {
  const things = aspects.filter((aspect) => !aspect.isExcluded && roleOf(aspect) !== 'setting')
  return things.find((aspect) => roleOf(aspect) === 'approach') ?? things[0]
}
