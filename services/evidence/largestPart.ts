import type { Aspect, Fates } from '../question/aspects'
import { demandsOf } from '../question/demands'
import { translationsOf } from '../question/dictionary'
import { isCommon, mainOf } from '../question/roles'
import { isUnheard } from '../question/things'
import { patternOfNames } from '../question/wordPattern'
import { writtenOf } from './fates'
import { subjectOf } from './subject'

/** A question, and what it is about as running text. */
export interface Understood extends Fates {
  subject: string
}

/**
 * What can be answered of a question: where no work treats all of it, the things that some treat together, with what
 * it is about among them. One thing alone answers nothing, nor does it with people or places.
 */
export function largestPart(
  understood: Understood,
  isTreated: (aspects: Aspect[]) => boolean,
): Understood {
  const { aspects, leftOut } = understood
  // Who asks on has heard of the earlier things.
  const main = mainOf(aspects.filter(({ question }) => question === aspects.at(-1)?.question))
  if (!main || !isKnown(main) || isTreated(aspects)) return understood
  const things = aspects.map((aspect) => (isKnown(aspect) ? aspect : asWord(aspect)))
  const kept = things.filter((thing) => thing === main || thing.isExcluded)
  const others = things.filter((thing) => !kept.includes(thing))
  for (const thing of others.sort((one, other) => rankOf(one) - rankOf(other))) {
    if (isTreated([...kept, thing])) kept.push(thing)
  }
  const telling = kept.filter((thing) => rankOf(thing) === 0)
  if (demandsOf(telling).length < 2) return understood
  const lacking = things.filter((thing) => !kept.includes(thing))
  const missing = lacking.filter((thing) => isUnheard(writtenOf(thing), thing.terms))
  const names = missing.map(writtenOf)
  const part = things.filter((thing) => kept.includes(thing))
  return {
    ...understood,
    aspects: part,
    subject: subjectOf(part, 'zh'),
    leftOut: [...leftOut, ...missing.map((thing) => ({ ...thing, isUnheard: true }))],
    apart: lacking.filter((thing) => !names.includes(writtenOf(thing))),
  }
}

const isKnown = ({ kind, isUnheard }: Aspect): boolean => kind !== undefined && !isUnheard

/** People and places, and then what the field has no name for, are the first to be left out. */
function rankOf(aspect: Aspect): number {
  if (!isKnown(aspect)) return 2
  return isCommon(aspect) ? 1 : 0
}

/** What works of any field may call it: fatigue is one thing in metals and another in patients. */
function asWord(aspect: Aspect): Aspect {
  const written = writtenOf(aspect)
  const names = [written, ...translationsOf(written)]
  return { ...aspect, names, pattern: patternOfNames(names), text: [written, written] }
}
