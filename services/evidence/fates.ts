import type { Aspect } from '../question/aspects'
import type { Language } from '../writer-ai/sentences'
import type { Answerable } from './answerable'
import { say } from './wording'

/** Says what of a question was searched for, what was left out, and what no work treats. */
export function tellFates(fates: Answerable, language: Language = 'zh'): string {
  const list = (items: string[]) => [...new Set(items)].join({ zh: '、', en: ', ' }[language])
  const sought = list(fates.aspects.map((aspect) => inOtherWords(aspect, language)))
  const ignored = list(fates.leftOut.map(({ written }) => written))
  // Who asks to swap salt for the low-sodium kind speaks of what works look at as well.
  const asItIs = fates.aspects.flatMap(({ opposite, text }) => (opposite ? [] : [text]))
  const reversed = fates.aspects
    .filter(({ opposite, text }) => opposite && !asItIs.includes(text))
    .map(({ opposite, text }) => reversedTexts[language](opposite!, say(text, language)))
  const missing = list(fates.missing.map(({ written }) => `“${written}”`))
  const told = {
    zh: [
      `检索的是：${sought}。`,
      ...reversed,
      ignored && `没有按这些词筛选：${ignored}。`,
      missing && `没有文献同时谈到${missing}，下面的内容回答不了这一点。`,
    ],
    en: [
      `Searched for: ${sought}.`,
      ...reversed,
      ignored && `Not searched for: ${ignored}.`,
      missing && `No work speaks of ${missing} as well, so what follows can't answer that.`,
    ],
  }[language]
  return told.filter(Boolean).join({ zh: '', en: ' ' }[language])
}

const reversedTexts = {
  zh: (asked: string, name: string) =>
    `问的是“${asked}”，文献考察的却是相反的“${name}”，下面的结果说的都是后者。`,
  en: (asked: string, name: string) =>
    `The question is about “${asked}”, but the works look at the opposite, “${name}”, and so do the results below.`,
}

/** As it was written, with what works call it where that is something else. */
export function inOtherWords(aspect: Aspect, language: Language): string {
  const { text, written } = aspect
  const name = say(text, language)
  return isOwnName(aspect)
    ? written
    : { zh: `${written}（按“${name}”）`, en: `${written} (as “${name}”)` }[language]
}

/** Whether works call a thing as it was written, or nearly so. */
const isOwnName = ({ text, written }: Aspect): boolean =>
  text.some((name) => {
    const [own, other] = [name.toLowerCase(), written.toLowerCase()]
    return own.includes(other) || other.includes(own)
  })
