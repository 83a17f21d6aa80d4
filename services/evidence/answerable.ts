import { isChinese } from '../../render/core/text/printedText'
import type { Aspect, Fates } from '../question/aspects'
import { namesOf } from '../question/dictionary'
import { demandsOf } from '../question/demands'
import { isPeople } from '../question/phrases'
import { isPlainWord } from '../question/plainWords'
import { roleOf } from '../question/roles'
import { patternOfNames } from '../question/wordPattern'
import { retell } from '../translation/sampleTranslation'
import { sentencesOf } from '../writer-ai/sentences'
import { treats, worksOnAll } from './treated'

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
  const part = isTreated(aspects) ? aspects : largestPart(aspects, isTreated)
  const own = treating(part)
  const topics = part.flatMap((aspect) => aspect.topics)
  // 女生 are girls in works that are written in English, and so in what an answer tells of them.
  let retold: string[] | undefined
  const isTold = (pattern: RegExp) => {
    retold ??= own.flatMap(sentencesOf).map((sentence) => retell(sentence, 'zh'))
    return retold.some((sentence) => pattern.test(sentence))
  }
  // 免疫药 may be the drug or the whole kind of therapy.
  const isHeard = (aspect: Aspect) => {
    const terms = aspect.meanings.flatMap(({ term, topic }) =>
      topics.includes(topic) ? (term?.names ?? []) : [],
    )
    const written = aspect.written.replace(INSIDE, '')
    // What a topic knows has its own names there: "promoted" is no 促进.
    const translations = aspect.kind && aspect.part !== 'setting' ? [] : namesOf(aspect.written)
    const pattern = patternOfNames([...aspect.names, written, ...translations, ...terms])
    return (
      own.some((text) => treats(text, { ...aspect, pattern })) ||
      (isChinese(aspect.written) && isTold(pattern))
    )
  }
  const others = [...aspects.filter((one) => !part.includes(one)), ...leftOut]
  const heard = others.filter(isHeard)
  const missing = others.filter((one) => !heard.includes(one))
  // One thing alone is no answer to what it has to do with others.
  const further = heard.filter(
    (one) => leftOut.includes(one) && !isPeople(one) && !isPlainWord(one.written),
  )
  const isAnswer =
    part.length === aspects.length ||
    demandsOf(part.filter(isAnswering)).length + further.length > 1
  return missing.length && !isAnswer
    ? { ...fates, aspects: [...aspects, ...leftOut], leftOut: [], missing: [] }
    : { ...fates, aspects: part, leftOut: heard, missing }
}

/** 湖里 and 村里人 are what works on lakes and villages treat. */
const INSIDE = /(?<=^\p{Script=Han}+)[里内上中]人?$/u

/** Things that can answer together, where those who live somewhere can't, unless they are what acts. */
const isAnswering = (aspect: Aspect): boolean =>
  aspect.kind !== undefined &&
  !isPeople(aspect) &&
  (aspect.part !== 'setting' || aspect.kind !== 'society' || roleOf(aspect) === 'approach')

/** The most things that some work treats together, unless they lack what the question is about. */
function largestPart(aspects: Aspect[], isTreated: (things: Aspect[]) => boolean): Aspect[] {
  const newest = aspects.filter(({ question }) => question === aspects.at(-1)?.question)
  const main = mainOf(newest)
  const rankOf = (aspect: Aspect) =>
    aspect.isExcluded || aspect === main ? 0 : aspect.kind && aspect.part !== 'setting' ? 1 : 2
  // What is compared is told by the order in the question.
  const inOrder = (things: Aspect[]) => aspects.filter((aspect) => things.includes(aspect))
  const partOf = (things: Aspect[]) =>
    things
      .toSorted((one, other) => rankOf(one) - rankOf(other))
      .reduce<Aspect[]>((kept, aspect) => {
        const more = inOrder([...kept, aspect])
        return aspect.isExcluded || isTreated(more) ? more : kept
      }, [])
  // What is asked for mostly stands behind what it depends on: 开花时高温会减产吗.
  const [kept, other] = [partOf(aspects.toReversed()), partOf(aspects)]
  const part = other.length > kept.length ? other : kept
  const isOnTopic = main ? part.includes(main) : newest.some((aspect) => part.includes(aspect))
  return isOnTopic ? part : []
}

/** What a question is about: what acts, or else the first thing that tells more than whom, where or when. */
function mainOf(aspects: Aspect[]): Aspect | undefined {
  const things = aspects.filter((aspect) => !aspect.isExcluded && roleOf(aspect) !== 'setting')
  return things.find((aspect) => roleOf(aspect) === 'approach') ?? things[0]
}
