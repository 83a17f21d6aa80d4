import { isChinese } from '../../render/core/text/printedText'
import { aspectsOf, type Aspect, type Fates } from '../question/aspects'
import { wordPattern } from '../question/wordPattern'
import type { Language } from '../writer-ai/sentences'
import { inOtherWords } from './fates'
import { subjectOf } from './subject'

const COURTESY =
  /谢谢|多谢|感谢|辛苦|好的|明白|知道了|收到|你好|您好|再见|你|您|了|啊|thank you|thanks?|very much|okay|ok|hello|hi|great|got it/gi

/** Who is only being polite wants nothing searched. */
export const isCourtesy = (question: string): boolean =>
  !/[\p{L}\p{N}]/u.test(question.replace(COURTESY, ''))

type CountWorks = (aspects: Aspect[]) => number

/** Says what was not found, and what there is on each thing alone. */
export function nothingFound(
  { aspects, leftOut }: Fates,
  countWorks: CountWorks,
  language: Language = 'zh',
): string {
  const turnOf = ({ question }: Aspect) => aspects.findIndex((one) => one.question === question)
  const things = [...aspects, ...leftOut].sort(
    (one, other) => turnOf(one) - turnOf(other) || one.start - other.start,
  )
  if (!things.length) return unclear[language]
  const counts = things.flatMap(({ written }) => {
    // Beside the others it may have been taken for a thing of their field.
    const [thing, ...others] = aspectsOf(written)
    if (others.length || thing?.written !== written || !isCalledSo(thing)) return []
    const count = countWorks([thing])
    return count ? countTexts[language](inOtherWords(thing, language), count) : []
  })
  const list = counts.join({ zh: '，', en: ', ' }[language])
  return texts[language]
    .replace('{X}', () => subjectOf(things, language, true))
    .replace('{ALONE}', () => list && alone[language].replace('{COUNTS}', () => list))
}

/** Whether works have the same name for a thing, or only a longer one: 大模型. What is merely like it doesn't count. */
const isCalledSo = ({ names, written }: Aspect): boolean => {
  const name = isChinese(written) ? [...written].join('.*') : wordPattern(written)
  return names.some((own) => new RegExp(`^(?:${name})$`, 'i').test(own))
}

/**
 * Says of a question that leans on earlier ones what was not found of the new things in it, or that there was nothing
 * before on which it could lean.
 */
export function nothingFurther(question: string, fates: Fates, countWorks: CountWorks): string {
  const { aspects, asksOn } = fates
  if (asksOn && aspects.length) {
    const sought = subjectOf(aspects, 'zh', true)
    return `在所选范围内没有找到同时谈到${sought}的文献，所以“${question}”也无从回答。可以换一种说法重问前面的问题，或放宽年份和来源。`
  }
  const isNew = (aspect: Aspect) => aspect.question === aspects.at(-1)!.question
  if (aspects.every(isNew)) return nothingFound(fates, countWorks)
  const added = subjectOf(aspects.filter(isNew), 'zh', true)
  return `就前面所问的内容，没有找到同时谈到“${added}”的文献。想单独了解${added}，可以另提一个完整的问题。`
}

const texts = {
  zh: '示例文献中没有找到关于{X}的研究。{ALONE}示例文献数量很少，只涉及几十个主题；换一种说法，或放宽年份和来源，也许能找到。',
  en: 'No work on {X} was found in the sample literature. {ALONE}It is small and covers a few dozen subjects; other words or wider limits may find more.',
}
const alone = { zh: '单独来看，有 {COUNTS}。', en: 'Alone there are {COUNTS}. ' }
const countTexts = {
  zh: (name: string, count: number) => `${count} 条谈到${name}`,
  en: (name: string, count: number) => `${count} on ${name}`,
}
const unclear = {
  zh: '这句话没有说到可以检索的事物。请写明想了解的对象，例如疾病、方法或人群。',
  en: 'This names nothing to search for. Please name a disease, a method or a group of people.',
}
