import { topics } from '../data/samplePapers'
import type { Kind, Pair } from '../data/topics/topic'
import type { Language } from '../writer-ai/sentences'
import { subjectOf, type Aspect } from './aspects'
import type { Asked } from './asked'
import { citedLimits, studiesAmong } from './citedText'
import { say } from './wording'

/** {M} is what acts, {P} what it acts on. */
const frames: Record<Kind, Pair> = {
  method: ['How well does {M} work for {P}?', '{M}用于{P}的效果如何？'],
  effect: ['How does {M} affect {P}?', '{M}对{P}有什么影响？'],
  society: ['How does {M} affect {P}?', '{M}对{P}有什么影响？'],
  history: ['What do {M} tell of {P}?', '{M}反映了怎样的{P}？'],
  clinical: ['How does {M} affect {P}?', '{M}对{P}有什么影响？'],
}

interface Known {
  approach: Pair
  subject: Pair
  topic: Pair
  question: Pair
}

/** All questions that put together two things of one topic. */
const known: Known[] = topics.flatMap(({ approaches, subjects, kind, name }) =>
  approaches.flatMap((approach) =>
    subjects.map((subject) => {
      const fill = (side: 0 | 1) =>
        frames[kind][side].replace('{M}', approach[side]).replace('{P}', subject[side])
      return { approach, subject, topic: name, question: [fill(0), fill(1)] as const }
    }),
  ),
)

/** Questions to go on with after an answer. */
export function nextQuestions(
  { subject, aspects, sources }: Asked,
  hasAnswer: (question: string) => boolean,
): string[] {
  const hasLimits = citedLimits(studiesAmong(sources)).length > 0
  const isAnswered = sources.length > 0
  const near = questionsNear(aspects, { hasAnswer, isAnswered, count: hasLimits ? 2 : 3 })
  return hasLimits ? [`关于${subject}，已有研究有哪些局限？`, ...near] : near
}

interface Wishes {
  /** Whether a question has a good answer. */
  hasAnswer: (question: string) => boolean
  /** Then none is wanted that asks for a part of the same. */
  isAnswered?: boolean
  count: number
  language?: Language
}

/** Questions with good answers. Those nearest to what was asked come first. */
export function questionsNear(
  aspects: Aspect[],
  { hasAnswer, isAnswered = false, count, language = 'zh' }: Wishes,
): string[] {
  const isWithin = ({ approach, subject }: Known) =>
    [approach, subject].every((thing) => aspects.some(({ text }) => text === thing))
  const letters = new Set(subjectOf(aspects, 'zh').match(/\p{Script=Han}/gu))
  const nearness = ({ approach, subject, topic }: Known) => {
    const text = [...approach, ...subject].join('\n')
    const named = aspects.filter(({ pattern }) => pattern.test(text)).length
    const around = aspects.filter(({ pattern }) => pattern.test(topic.join('\n'))).length
    // 胃癌 is unknown, but 肺癌 is something like it.
    const alike = [...letters].filter((letter) => (text + topic[1]).includes(letter)).length
    return named * 3 + around * 2 + alike / (letters.size || 1)
  }
  let left = known
    .filter((one) => !isAnswered || !isWithin(one))
    .map((one) => ({ ...one, fit: nearness(one) }))
  const chosen: string[] = []
  while (chosen.length < count && left.length) {
    const next = left.reduce((best, one) => (one.fit > best.fit ? one : best))
    left = left.filter((one) => one !== next)
    const question = say(next.question, language)
    if (!hasAnswer(question)) continue
    chosen.push(question)
    // The next one is about something else, if there is anything as near.
    for (const one of left) {
      const shared = (['approach', 'subject', 'topic'] as const).filter(
        (part) => one[part] === next[part],
      )
      one.fit -= shared.length / 2
    }
  }
  return chosen
}
