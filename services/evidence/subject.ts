import type { Aspect } from '../question/aspects'
import type { Language } from '../writer-ai/sentences'
import { listed, say } from './wording'

/** What a question is about, as running text: as the literature calls it, or as it was written. */
export function subjectOf(aspects: Aspect[], language: Language, isAsWritten = false): string {
  const phrases: string[] = []
  aspects.forEach((aspect, index) => {
    const { text, question, start, written, isExcluded, kind } = aspect
    const name = isAsWritten || !kind ? written : say(text, language)
    const before = aspects[index - 1]
    const without = isExcluded ? { zh: '无', en: 'no ' }[language] : ''
    // Under another name, a thing no longer goes together with the one beside it.
    const isOwn = name.includes(written) && before && phrases.at(-1)!.endsWith(before.written)
    if (isOwn && isOnePhrase(before, aspect)) {
      phrases.push(phrases.pop() + question.slice(before.end, start) + name)
    } else phrases.push(without + name)
  })
  const names = [...new Set(phrases)]
  if (language === 'en') return listed(names, language)
  const list = [names.slice(0, -1).join('、'), names.at(-1)].filter(Boolean).join('与')
  return list.replace(/(?<=\p{Script=Han}) (?=\p{Script=Han})/gu, '')
}

/** Whether two things stand side by side: 新生儿|体重, "birth weight". */
function isOnePhrase(one: Aspect, { question, kind, start, written }: Aspect): boolean {
  const between = question.slice(one.end, start)
  if (one.question !== question || start < one.end || !/^[ 的]?$/.test(between)) return false
  return between !== ' ' || (!one.kind && !(kind && written.includes(' ')))
}
