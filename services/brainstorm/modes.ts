import type { Asked, Composed } from '../evidence/asked'
import { writeReview } from '../evidence/writeReview'
import { answerQuestion } from './answerQuestion'
import { evaluateTopic } from './evaluateTopic'
import { proposeInFull, proposeQuickly } from './proposeTopics'
import { answerOnManuscript, reviewManuscript } from './reviewManuscript'
import type { Manuscript } from './manuscript'

interface AskedHere extends Asked {
  /** The paper under review, in the mode that has one. */
  manuscript?: Manuscript
  isFollowUp: boolean
}

/** How a mode answers, by the number that the program knows it by. */
export interface Mode {
  type: number
  path: string
  /** Its sessions begin with a paper. */
  needsPaper?: boolean
  compose(asked: AskedHere): Composed
}

const answerOnPaper = (asked: AskedHere): Composed =>
  asked.isFollowUp
    ? answerOnManuscript(asked, asked.manuscript!)
    : reviewManuscript(asked, asked.manuscript!)

/** Who asks on about what was just written wants an answer, not all of it again. */
const thenAnswer =
  (compose: Mode['compose']): Mode['compose'] =>
  (asked) =>
    asked.isFollowUp && asked.asksOn ? answerQuestion(asked) : compose(asked)

export const modes: Mode[] = [
  { type: 1, path: 'review', compose: thenAnswer(writeReview) },
  { type: 2, path: 'quick_topic', compose: proposeQuickly },
  { type: 3, path: 'full_topic', compose: proposeInFull },
  { type: 4, path: 'evaluate', compose: thenAnswer(evaluateTopic) },
  { type: 5, path: 'qa', compose: answerQuestion },
  { type: 6, path: 'academic_review', compose: answerOnPaper, needsPaper: true },
]
