import { topics } from '../data/samplePapers'
import { OPPOSITE, readThesaurus } from '../data/thesaurus/thesaurus'
import type { Kind, Pair, Topic } from '../data/topics/topic'
import { apart, Names, type Named } from './names'

/** What a term stands for in the works on its topic; what says more of a work comes first. */
const PARTS = ['approach', 'subject', 'name', 'keyword', 'setting'] as const
export type TermPart = (typeof PARTS)[number]

export interface Term {
  /** As it stands in running text, in English and Chinese. */
  text: Pair
  /** What works call it, in either language. */
  names: string[]
  part: TermPart
  kind: Kind
  /** The topic to which it belongs. */
  topic: Pair
  /** People also ask for it by its opposite: grazing, where works look at its exclusion. */
  isOpposite?: boolean
}

const termsOf = ({ kind, name, approaches, subjects, settings, keywords }: Topic): Term[] =>
  [approaches, subjects, [name], keywords, settings].flatMap((texts, place) =>
    texts.map((text) => ({
      text,
      names: text.map((one) => one.replace(/^(?:an?|the) /, '')),
      part: PARTS[place],
      kind,
      topic: name,
    })),
  )

const texts = new Names(
  topics.flatMap(termsOf).flatMap((term) => term.names.map((name): [string, Term] => [name, term])),
)

/** The terms in a text, as works call them. */
export const findTerms = (text: string) =>
  apart(texts.find(text)).map(({ meanings: [term], ...place }) => ({
    ...term,
    ...place,
  }))

/** What people call the terms of each topic. */
function* askedNames(): Generator<[name: string, term: Term]> {
  const thesaurus = readThesaurus()
  for (const topic of topics) {
    const entries = thesaurus.get(topic.id)!
    for (const term of termsOf(topic)) {
      for (const name of [...term.names, ...entries.get(term.text[1])!]) {
        yield [name, name.startsWith(OPPOSITE) ? { ...term, isOpposite: true } : term]
      }
    }
  }
}

let asked: Names<Term> | undefined

/** Tens of thousands of names take a moment: better before the first question than at it, and never at the start. */
export const loadAskedNames = (): Names<Term> => (asked ??= new Names(askedNames()))

/** The names by which a question may speak of what the topics know. */
export const findAsked = (question: string): Named<Term>[] => loadAskedNames().find(question)
