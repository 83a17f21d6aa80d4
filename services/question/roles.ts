import type { Aspect } from './aspects'
import type { TermPart } from './topicTerms'

const DOES = '影响|提高|降低|改善|预防|增加|减少|减轻|加重|导致|引起|促进|(?<!不)让|使(?!用)'
const DOES_IN_ENGLISH =
  'affect|cause|help|hurt|harm|raise|lower|increase|decrease|reduce|improve|worsen|slow|prevent|lead to|make'

/** What falls or rises by itself acts on nothing: 血压会降低吗？ */
const acts = new RegExp(
  String.raw`^(?:对|[^的，,？?]{0,4}(?:${DOES})(?![了多]?[吗么呢少？?，,。]|$))|^ (?:${DOES_IN_ENGLISH})s?\b(?! ?[?.,]| ?$)`,
  'i',
)
const isActedOn = new RegExp(
  String.raw`(?:对|${DOES}|\b(?:on|(?:${DOES_IN_ENGLISH})s?))(?:患| the)? ?$`,
  'i',
)

/** 化疗患者 are people, whatever they are treated with, and 高湿度下 tells only when. */
const CIRCUMSTANCE = /^的?(?:患者|病?人(?!口)|条件|环境|下)|^的(?!影响|作用|效果|关系|风险)/

/** What a thing is to the others: as the words beside it tell, or else its own or any other field. */
export function roleOf({
  part,
  meanings,
  question,
  start,
  end,
}: Pick<Aspect, 'part' | 'meanings' | 'question' | 'start' | 'end'>): TermPart | undefined {
  const before = question.slice(0, start)
  const after = question.slice(end)
  if (CIRCUMSTANCE.test(after)) return 'setting'
  if (acts.test(after) && !/对[^，,]*$/.test(before)) return 'approach'
  if (isActedOn.test(before)) return part === 'setting' ? part : 'subject'
  return part ?? meanings.find(({ term }) => term)?.term?.part
}
