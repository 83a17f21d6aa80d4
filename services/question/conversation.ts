import { fatesIn, type Aspect, type Fates } from './aspects'
import { COMPARING, demandsOf } from './demands'
import { kindIn } from './kinds'
import { LEANING } from './plainWords'
import { roleOf } from './roles'
import { GROUP } from './things'
import type { TermPart } from './topicTerms'
import { patternOfNames } from './wordPattern'

const HOW_MUCH = /多[久少大长]$/

/** What becomes of the things in a question; the newest comes first, and may lean on those before it. */
export function readConversation([question, ...earlier]: string[]): Fates {
  if (!earlier.length) return fatesIn(question)
  // Things unknown to all works that were only asked about on the way are done with.
  const before = readConversation(earlier).aspects.filter(
    (aspect) => aspect.kind || earlier.length === 1 || aspect.question === earlier.at(-1),
  )
  // "What are the side effects?" asks in another way about the same things.
  const { aspects, leftOut } = fatesIn(kindIn(question)?.rest ?? question, before)
  // 持续多久 is a name in another field, but here it asks about what was named before.
  const own = aspects.filter(
    (aspect) => !HOW_MUCH.test(aspect.question.slice(0, aspect.end)) || isNear(aspect, before),
  )
  if (!own.length) {
    const group = GROUP.exec(question)
    if (group && !before.some(({ pattern }) => pattern.test(group[0]))) {
      return { aspects: [...withoutGroups(before), groupIn(question, group)], leftOut }
    }
    const isCompared = demandsOf(before).some((demand) => demand.length > 1)
    const replaced =
      COMPARING.test(question) && !isCompared ? replacedBy(before, earlier.slice(1)) : []
    return { aspects: [...replaced, ...before], leftOut, asksOn: !replaced.length }
  }
  const isGroup = own.length === 1 && own[0].part === 'setting' && !isNear(own[0], before)
  if (isGroup) {
    const { question, start, end } = own[0]
    const group = { 0: question.slice(start, end), index: start }
    return { aspects: [...withoutGroups(before), groupIn(question, group)], leftOut }
  }
  if (!leansOn(before, own, question)) return { aspects: own, leftOut }
  const isNew = (aspect: Aspect) => before.every(({ text }) => text !== aspect.text)
  if (COMPARING.test(question)) {
    const compared = [...before, ...own.filter(isNew)]
    // What was just asked about is compared with what it took the place of.
    const replaced = own.some(isNew) ? [] : replacedBy(own, earlier.slice(1))
    return { aspects: [...replaced, ...compared], leftOut }
  }
  // Where nothing before is applied, a single unknown thing is: "hydrochlorothiazide and blood pressure > and amlodipine?"
  const unknown = before.filter(({ kind, part }) => !kind && !part)
  const isApplied = unknown.length === 1 && !before.some(({ part }) => part === 'approach')
  const roleBefore = (aspect: Aspect) =>
    isApplied && aspect === unknown[0] ? 'approach' : roleOf(aspect)
  const isField = (role?: TermPart) => role === 'name' || role === 'keyword'
  const hasField = before.some((aspect) => isField(roleBefore(aspect)))
  // Another disease takes the place of what was prevented, unless a field was named as well.
  const changed = own.map((aspect): TermPart | undefined => {
    // What it names without a known role is most often another group of people.
    const role = roleOf(aspect) ?? 'setting'
    return isField(role) && !hasField ? 'subject' : role
  })
  const kept = before.filter((aspect) => !changed.includes(roleBefore(aspect)))
  return { aspects: [...kept, ...own], leftOut }
}

/** The last things of the same kind that were asked about before some. */
function replacedBy(aspects: Aspect[], earlier: string[]): Aspect[] {
  if (!earlier.length) return []
  const before = readConversation(earlier).aspects.filter((one) =>
    aspects.some(({ text, part }) => part === one.part && text !== one.text),
  )
  return before.length ? before : replacedBy(aspects, earlier.slice(1))
}

function leansOn(before: Aspect[], own: Aspect[], question: string): boolean {
  const known = own.filter(({ kind }) => kind)
  if (LEANING.test(question)) return true
  // Beside things that no topic knows, a single known one may only sound like something else.
  if (before.some(({ kind }) => !kind)) return known.length < 2
  // What belongs to another field is a subject of its own.
  return known.every((aspect) => isNear(aspect, before))
}

const isNear = ({ topics }: Aspect, before: Aspect[]): boolean =>
  before.some((one) => one.topics.some((topic) => topics.includes(topic)))

const withoutGroups = (aspects: Aspect[]): Aspect[] =>
  aspects.filter(({ part }) => part !== 'setting')

/** Other people than before, by no name of another field: children are bilingual ones only where languages are learnt. */
function groupIn(question: string, { 0: name, index }: { 0: string; index: number }): Aspect {
  return {
    ...{ question, start: index, end: index + name.length, part: 'setting' },
    ...{ text: [name, name], names: [name], terms: [], topics: [] },
    ...{ pattern: patternOfNames([name]), isExcluded: false, isOfField: true, isUnheard: false },
  }
}
