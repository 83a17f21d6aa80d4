import type { Aspect } from './aspects'
import { GROUP } from './things'
import type { TermPart } from './topicTerms'

const DOES = '影响|提高|降低|改善|预防|增加|减少|减轻'
const DOES_IN_ENGLISH = 'affect|cause|help|raise|lower|reduce|improve|prevent'

const acts = new RegExp(String.raw`^[^的，,？?]{0,4}(?:${DOES})|^ (?:${DOES_IN_ENGLISH})s?\b`, 'i')
const isActedOn = new RegExp(
  String.raw`(?:对|${DOES}|\b(?:on|(?:${DOES_IN_ENGLISH})s?))(?:患| the)? ?$`,
  'i',
)

/** What a thing is to the others, as far as the words beside it or its field tell. */
export function roleOf({ part, question, start, end }: Aspect): TermPart | undefined {
  const before = question.slice(0, start)
  if (acts.test(question.slice(end)) && !isActedOn.test(before)) return 'approach'
  const isWhole = !/^的(?!影响|作用|效果|关系|风险)/.test(question.slice(end))
  return isWhole && isActedOn.test(before) ? 'subject' : part
}

const PEOPLE =
  /老年|老人|青少年|青年|中国|健康|\b(?:older|elderly|adolescents?|teenagers?|china|health)\b/i

/** Whom or where any work may look at: beside one other thing, it makes no question yet. */
export const isCommon = ({ part, question, start, end }: Aspect): boolean => {
  const written = question.slice(start, end)
  return part === 'setting' || GROUP.test(written) || PEOPLE.test(written)
}

/** 化疗患者 are people, whatever they are treated with, and 高湿度下 tells only when. */
const isCircumstance = (aspect: Aspect): boolean =>
  isCommon(aspect) || /^的?(?:患者|病人|人群|条件|环境|下)/.test(aspect.question.slice(aspect.end))

/** What a question is about: what acts, or else the first thing that tells more than whom, where or when. */
export function mainOf(aspects: Aspect[]): Aspect | undefined {
  const things = aspects.filter((aspect) => !aspect.isExcluded && !isCircumstance(aspect))
  return things.find((aspect) => roleOf(aspect) === 'approach') ?? things[0]
}
