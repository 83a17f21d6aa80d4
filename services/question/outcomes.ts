import { topics as sampleTopics } from '../data/samplePapers'
import type { Pair } from '../data/topics/topic'
import { termsMeant } from './meaning'
import type { Named } from './names'
import { isAsking, isPeople } from './phrases'
import { keysIn } from './plainWords'
import { relatedTo } from './relatedness'
import { subjectsOf, type Meaning, type Term } from './topicTerms'

/** Less than the same meaning leads elsewhere: from weight to resistance. */
const SAME_MEANING = 0.95

/**
 * Where something acts, and no outcome has a name of its own, a word of an outcome's name tells it: after peer feedback,
 * "courses" are about their completion, and 老师 are about 教师工作负担.
 */
export function withOutcome(
  names: Named<Meaning>[],
  topics: Pair[],
  before: { part?: Term['part'] }[],
): Named<Meaning>[] {
  const known = names.flatMap((name) => termsMeant(name, topics))
  const acts = [...before, ...known].some(({ part }) => part === 'approach')
  if (!acts || known.some(({ part }) => part === 'subject')) return names
  const outcomes = sampleTopics.filter(({ name }) => topics.includes(name)).flatMap(subjectsOf)
  return names.map((name) => {
    if (isAsking(name) || isPeople(name) || termsMeant(name, topics).length) return name
    const likenesses = keysIn(name.written).map(relatedTo)
    const term = outcomes.find(({ names }) =>
      names
        .flatMap(keysIn)
        .some((key) => likenesses.some((likeness) => likeness(key) > SAME_MEANING)),
    )
    return term ? { ...name, meanings: [{ topic: term.topic, term, weight: 0 }] } : name
  })
}
