import type { ReadSource } from './readSources'
import type { Answerable } from './answerable'
import { subjectOf } from './subject'
import { treatingMost, type Group } from './treated'

/** What an answer is composed from. */
export interface Asked extends Answerable {
  query: string
  /** What the question is about, as running text. */
  subject: string
  sources: ReadSource[]
  /** The sources by the things that they treat together. */
  groups: Group<ReadSource>[]
}

export interface Composed {
  title: string
  content: string
  /** What to go on with, where it belongs to the answer itself. */
  suggestions?: string[]
}

export const askedOf = (query: string, answered: Answerable, sources: ReadSource[]): Asked => ({
  ...answered,
  query,
  subject: subjectOf(answered.things, 'zh'),
  sources,
  groups: treatingMost(answered.things, sources),
})

/** Whether some works treat each thing that was asked about. */
export const isTreated = ({
  missing,
  elsewhere,
  inPassing,
}: Pick<Answerable, 'missing' | 'elsewhere' | 'inPassing'>): boolean =>
  ![...missing, ...elsewhere, ...inPassing].length
