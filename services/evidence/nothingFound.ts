import type { Aspect, Fates } from '../question/aspects'
import { isUnheard } from '../question/things'
import type { Language } from '../writer-ai/sentences'
import { writtenOf } from './fates'
import { subjectOf } from './subject'

const COURTESY =
  /谢谢|多谢|感谢|辛苦|好的|明白|知道了|收到|你好|您好|再见|你|您|了|啊|thank you|thanks?|very much|okay|ok|hello|hi|great|got it/gi

/** Who is only being polite wants nothing searched. */
export const isCourtesy = (question: string): boolean =>
  !/[\p{L}\p{N}]/u.test(question.replace(COURTESY, ''))

/** Says what was not found, and why. */
export function nothingFound(aspects: Aspect[], language: Language = 'zh'): string {
  if (!aspects.length) return unclear[language]
  const silentOn = aspects.filter((aspect) => isUnheard(writtenOf(aspect), aspect.terms))
  const unknown = [...new Set(silentOn.map(writtenOf))]
  const isTogether = !unknown.length && aspects.length > 1
  return texts[language]
    .replace('{X}', () => subjectOf(aspects, language, true))
    .replace('{WHY}', () =>
      isTogether
        ? apart[language]
        : unknown.length < aspects.length && unknown.length
          ? silent[language].replace('{U}', () => unknown.join({ zh: '”“', en: '”, “' }[language]))
          : '',
    )
}

/**
 * Says of a question that leans on earlier ones what was not found of the new things in it, or that there was nothing
 * before on which it could lean.
 */
export function nothingFurther(
  question: string,
  { aspects, asksOn }: Fates,
  countOf: (aspect: Aspect) => number,
): string {
  if (asksOn && aspects.length) {
    return `前面的问题在所选范围内没有找到文献，所以“${question}”也无从回答。可以换一种说法重问前面的问题，或放宽年份和来源。`
  }
  const isNew = (aspect: Aspect) => aspect.question === aspects.at(-1)!.question
  if (aspects.every(isNew)) return nothingFound(aspects) + countsOf(aspects, countOf)
  const added = subjectOf(aspects.filter(isNew), 'zh', true)
  return `就前面所问的内容，没有找到同时谈到“${added}”的文献。想单独了解${added}，可以另提一个完整的问题。`
}

/** What there is on each of several things alone. */
function countsOf(aspects: Aspect[], countOf: (aspect: Aspect) => number): string {
  const known =
    aspects.length > 1 ? aspects.filter(({ kind, isUnheard }) => kind && !isUnheard) : []
  const counts = known.flatMap((aspect) => {
    const count = countOf(aspect)
    return count ? `关于“${writtenOf(aspect)}”的资料有 ${count} 条` : []
  })
  return counts.length ? `单独来看，${counts.join('，')}。` : ''
}

const texts = {
  zh: '示例文献中没有找到关于{X}的研究。{WHY}示例文献数量很少，只涉及几十个主题；换一种说法，或放宽年份和来源，也许能找到。',
  en: 'No work on {X} was found in the sample literature. {WHY}It is small and covers a few dozen subjects; other words or wider limits may find more.',
}
const silent = { zh: '没有文献谈到“{U}”。', en: 'None speaks of “{U}”. ' }
const apart = {
  zh: '单独谈到其中一项的文献是有的，但所选范围内没有一篇把它们放在一起考察。',
  en: 'There are works on each of these, but none within the limits that looks at them together. ',
}
const unclear = {
  zh: '这句话没有说到可以检索的事物。请写明想了解的对象，例如疾病、方法或人群。',
  en: 'This names nothing to search for. Please name a disease, a method or a group of people.',
}
