import type { Aspect, Fates } from '../question/aspects'
import type { Language } from '../writer-ai/sentences'
import { say } from './wording'

/** What a question names and no work speaks of: nothing is certain then. */
export const unheardIn = ({ aspects, leftOut }: Fates): Aspect[] =>
  [...aspects, ...leftOut].filter(({ isUnheard }) => isUnheard)

/** Says what of a question was searched for, what was left out, and what no work speaks of. */
export function tellFates(fates: Fates, language: Language = 'zh'): string {
  const list = (items: string[]) => [...new Set(items)].join({ zh: '、', en: ', ' }[language])
  const sought = list(fates.aspects.map((aspect) => inOtherWords(aspect, language)))
  const heard = fates.leftOut.filter(({ isUnheard }) => !isUnheard)
  const apart = list((fates.apart ?? []).map((aspect) => `“${writtenOf(aspect)}”`))
  const ignored = list(heard.map(writtenOf))
  const missing = list(unheardIn(fates).map((aspect) => `“${writtenOf(aspect)}”`))
  const told = {
    zh: [
      `检索的是：${sought}。`,
      ignored && `没有按这些词筛选：${ignored}。`,
      missing && `没有文献直接谈到${missing}，下面的内容回答不了这一点。`,
      apart && `没有文献同时直接谈到${apart}，下面的内容未必能回答这一点。`,
    ],
    en: [
      `Searched for: ${sought}.`,
      ignored && `Not searched for: ${ignored}.`,
      missing && `No work speaks of ${missing}, so what follows can't answer that.`,
      apart && `No work speaks of ${apart} as well, so what follows may not answer that.`,
    ],
  }[language]
  return told.filter(Boolean).join({ zh: '', en: ' ' }[language])
}

/** A thing as the question has it. */
export const writtenOf = ({ question, start, end }: Aspect): string => question.slice(start, end)

/** As it was written, with what works call it where that is something else. */
function inOtherWords(aspect: Aspect, language: Language): string {
  const written = writtenOf(aspect)
  if (isOwnName(aspect)) return written
  const name = say(aspect.text, language)
  return { zh: `${written}（按“${name}”）`, en: `${written} (as “${name}”)` }[language]
}

const isOwnName = (aspect: Aspect): boolean => {
  const written = writtenOf(aspect).toLowerCase()
  return aspect.text.some((name) => {
    const own = name.toLowerCase()
    return own.includes(written) || written.includes(own)
  })
}
