import { isChinese, usesAsVerb } from '../search/dictionary'
import type { Aspect } from './aspects'

/** What may stand between a verb and the thing on which it acts. */
const toObject = /^ (?:(?:the|an?|more|less|fewer|up|down|out|off) )*$/i

/** Whether a word is a verb that says only what one thing does to the next: 刷|社交媒体, "catch the flu". */
export function isJoiningVerb(aspect: Aspect, before?: Aspect, after?: Aspect): boolean {
  const { question, start, end } = aspect
  if (!after) return false
  const word = question.slice(start, end)
  const between = question.slice(end, after.start)
  // Of the longer verbs in Chinese, many name a thing: 戒烟.
  if (isChinese(word)) {
    return word.length === 1 && /^[了着过]?$/.test(between) && usesAsVerb(word) > 0
  }
  if (!toObject.test(between)) return false
  // Right behind the subject of "do drones spot cracks", what can be a verb is one.
  const isBehindSubject =
    before?.end === start - 1 && /\b(?:do|does|did|can|will) /i.test(question.slice(0, before.end))
  return usesAsVerb(word) > (isBehindSubject ? 0 : 0.5)
}
