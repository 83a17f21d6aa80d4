import type { Language } from '../writer-ai/sentences'
import { subjectOf, type Aspect } from './aspects'

const COURTESY =
  /谢谢|多谢|感谢|辛苦|好的|明白|知道了|收到|你好|您好|再见|你|您|了|啊|thank you|thanks?|very much|okay|ok|hello|hi|great|got it/gi

/** Who is only being polite wants nothing searched. */
export const isCourtesy = (question: string): boolean =>
  !/[\p{L}\p{N}]/u.test(question.replace(COURTESY, ''))

/** Says that there is nothing, and why. `isElsewhere`: only the limits of the search keep it out. */
export function nothingFound(
  aspects: Aspect[],
  language: Language = 'zh',
  isElsewhere = false,
): string {
  const things = subjectOf(aspects, language)
  const text = !things ? unclear : isElsewhere ? outside : missing
  return text[language].replace('{X}', () => things)
}

const missing = {
  zh: '示例文献中没有找到关于{X}的研究。示例文献数量很少，只涉及几十个主题，换一种说法也许能找到。',
  en: 'No work on {X} was found in the sample literature. It is small and covers a few dozen subjects; other words may find more.',
}
const outside = {
  zh: '所选范围内没有关于{X}的研究。换一个知识库，或放宽年份、语言和来源，可以找到相关文献。',
  en: 'There is no work on {X} within the chosen limits. Wider limits would find some.',
}
const unclear = {
  zh: '这句话没有说到可以检索的事物。请写明想了解的对象，例如疾病、方法或人群。',
  en: 'This names nothing to search for. Please say what you want to know about, such as a disease, a method or a group of people.',
}
