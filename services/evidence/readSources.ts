import { partsOf } from './parts'
import { abstractPassages } from './reading'
import { isPost, isTrial, subjectOfSource, type Source } from './sourceRecords'
import type { DescribedWork, Excerpt } from './wording'

/** A source as an answer uses it. */
export interface ReadSource extends DescribedWork {
  /** Its place in the list of sources, from 1, by which the answer cites it. */
  number: number
  source: Source
  /** What it treats. */
  text: string
  /** Trials are only planned and posts only retell: neither has results of its own. */
  excerpts: Excerpt[]
}

export function readSources(sources: Source[]): ReadSource[] {
  return sources.map((source, index) => {
    const { title, summary, author, publish_time } = source
    const number = index + 1
    const hasResults = !isTrial(source) && !isPost(source)
    const passages = hasResults ? abstractPassages(summary) : []
    return {
      number,
      source,
      text: subjectOfSource(source),
      title,
      authors: author.replaceAll(';', '; '),
      year: publish_time ? new Date(publish_time * 1000).getFullYear() : '',
      ...partsOf({ title, abstract: summary }),
      excerpts: passages.map(({ task, verbatim }) => ({
        id: number,
        documentId: number,
        task,
        verbatim,
      })),
    }
  })
}

const SOURCES_IN_TURN = 3

/** Each version begins with other sources, and so gives other examples. */
export function inTurn(sources: ReadSource[], version: number): ReadSource[] {
  const first = sources.length ? (version * SOURCES_IN_TURN) % sources.length : 0
  return [...sources.slice(first), ...sources.slice(0, first)]
}
