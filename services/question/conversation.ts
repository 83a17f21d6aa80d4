import { isField } from './meaning'
import { fatesIn, together, type Aspect, type Fates } from './aspects'
import { COMPARING } from './demands'
import { roleOf } from './roles'

interface Conversation extends Fates {
  /** What the newest things took the place of. */
  replaced?: Aspect[]
}

/** What becomes of the things in a question; the newest comes first, and may lean on those before it. */
export function readConversation([question, ...earlier]: string[]): Conversation {
  const alone = fatesIn(question)
  if (!earlier.length) return alone
  const { aspects: before, replaced = [] } = readConversation(earlier)
  if (standsAlone(question, alone.aspects, before)) return alone
  const { aspects, leftOut } = fatesIn(question, before)
  const own = aspects.filter((aspect) => !SOUGHT.test(aspect.question.slice(0, aspect.start)))
  const added = own.filter(({ text }) => before.every((one) => one.text !== text))
  const isComparing = COMPARING.test(question)
  if (!added.length) {
    // What was just asked about is compared with what it took the place of.
    const others = isComparing ? replaced : []
    return { aspects: [...others, ...before], leftOut, asksOn: !others.length }
  }
  if (isComparing) return { aspects: together([...before, ...added]), leftOut }
  const roles = added.map(roleOf)
  // What no topic knows and was only asked about on the way is done with.
  const isOver = ({ kind, question }: Aspect) => !kind && question !== earlier.at(-1)
  // People who sleep badly are still those with the disease that was spoken of.
  const isStillOn = ({ part, topics }: Aspect) =>
    part !== undefined &&
    isField(part) &&
    added.every(
      (one) => one.part !== part && one.meanings.some(({ topic }) => topics.includes(topic)),
    )
  const kept = before.filter(
    (aspect) => !isOver(aspect) && (isStillOn(aspect) || !roles.includes(roleOf(aspect))),
  )
  return {
    aspects: together([...kept, ...own]),
    leftOut,
    replaced: before.filter((aspect) => !kept.includes(aspect)),
  }
}

/** What follows is the answer that is wanted, and no further thing: 在哪些国家做的？ */
const SOUGHT = /(?:什么|哪[些种类个]|\b(?:what|which)) ?$/i

/** By such words a question refers to the one before it, or by having nothing of which it asks: 会复发吗？ */
const LEANING =
  /^(?:那|和|与|跟|同|换(?!个?[问话]题)|还有|而|如果|会|能|可以?|要|需要|应该|是否|有没有|对|在|and\b|what about|how about)|呢[\s？?]*$|相比|更|也|它|他们|\b(?:it|its|they|their|them)\b/i

/** Whether it calls something by its name, or names two things, in a field that was not spoken of before. */
function standsAlone(question: string, own: Aspect[], before: Aspect[]): boolean {
  const known = own.filter(
    ({ kind, topics }) =>
      kind && !before.some((one) => one.topics.some((topic) => topics.includes(topic))),
  )
  const isCalled = ({ part, names, written }: Aspect) =>
    part !== 'setting' && names.includes(written)
  return !LEANING.test(question) && (known.length > 1 || known.some(isCalled))
}
