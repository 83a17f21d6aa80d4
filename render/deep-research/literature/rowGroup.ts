import type { SubQuestionStatus } from '../job'
import { statusText } from './literatureTexts'

/** A sub-question with its rows in one of the lists. */
export interface RowGroup<Row> {
  id: number
  code: string
  title: string
  count: string
  status: string
  isWarning: boolean
  rows: Row[]
  /** Stands for rows that are missing. */
  note?: string
  /** Whether there is something to show above and below the rows. */
  hasAbove?: boolean
  hasBelow?: boolean
}

interface SubQuestion {
  subQuestionId: number
  code: string
  title: string
  status: SubQuestionStatus
}

/** What the heads of all lists say alike. */
export const headOf = ({ subQuestionId, code, title, status }: SubQuestion) => ({
  id: subQuestionId,
  code,
  title,
  status: statusText(status),
  isWarning: status === 'GAP',
})

/** Where a list says how far a sub-question is, "done" goes without saying. */
export const quietHeadOf = (subQuestion: SubQuestion) => ({
  ...headOf(subQuestion),
  ...(subQuestion.status === 'DONE' && { status: '' }),
})

/** The service leaves the sub-questions of a job that was cancelled or failed as they were. */
export const withoutWork = <Group extends Pick<SubQuestion, 'status'>>(groups: Group[]): Group[] =>
  groups.map((group) =>
    group.status === 'DONE' || group.status === 'GAP' ? group : { ...group, status: 'STOPPED' },
  )

export const isAwaited = ({ status }: SubQuestion): boolean =>
  status === 'PENDING' || status === 'SEARCHING'

/** A document's row below a sub-question, to which other lists lead. */
export interface RowPlace {
  subQuestionId: number
  documentId: number
}

export const rowId = ({ subQuestionId, documentId }: RowPlace): string =>
  `${subQuestionId}-${documentId}`
