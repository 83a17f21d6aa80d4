import { keysIn } from '../question/plainWords'
import { relatedTo } from '../question/relatedness'

/** What a question wants to know the number of: "how many students", 多少篇文章, 样本有多少. */
const COUNTED =
  /\bhow many (?<things>(?:[\w-]+ ?){1,2})|(?:多少|几)(?<measured>\p{Script=Han}{1,5})|(?<before>\p{Script=Han}{2,4}?)(?:一?共|总共)?(?:是|有)(?:多少|几)/giu
const NUMBER =
  /\d[\d,. ]*(?!\d)|[一二两三四五六七八九十百千万]+(?=\p{Script=Han})|\b(?:two|three|four|five|six|seven|eight|nine|ten|twelve|twenty|fifty|hundred|thousand)\b/giu
/** Between a number and the things stand few other words: "4,354 unique students". */
const NEAR = 3
const LENGTH = 40

/** Tells how surely a text says the number that a question asks for, from 0 to 1. */
export function countsOf(question: string): (text: string) => number {
  const things = [...question.matchAll(COUNTED)]
    .flatMap(({ groups }) => Object.values(groups!))
    .flatMap((thing) => (thing ? keysIn(thing) : []))
  if (!things.length) return () => 0
  const likenesses = [...new Set(things)].map(relatedTo)
  return (text) => {
    const behind = [...text.matchAll(NUMBER)].flatMap(({ 0: number, index }) => {
      const end = index + number.length
      return keysIn(text.slice(end, end + LENGTH)).slice(0, NEAR)
    })
    return Math.max(0, ...behind.flatMap((key) => likenesses.map((likeness) => likeness(key))))
  }
}
