import { topics } from '../data/samplePapers'
import { OPPOSITE, readThesaurus } from '../data/thesaurus/thesaurus'
import type { Kind, Pair, Topic } from '../data/topics/topic'
import { Names, type Named } from './names'
import type { Place } from './words'

/** What a term stands for in the works on its topic. */
export type TermPart = 'name' | 'keyword' | 'subject' | 'approach' | 'setting'

export interface Term {
  /** As it stands in running text, in English and Chinese. */
  text: Pair
  /** What works call it, in either language. */
  names: string[]
  part: TermPart
  kind: Kind
  /** The topic to which it belongs. */
  topic: Pair
}

/** 土壤有机碳 is 土壤碳 as well. */
function isKindOf([, wider]: Pair) {
  const pattern = new RegExp(`^${[...wider].join('.{0,2}')}$`)
  return ([, name]: Pair): boolean => name !== wider && pattern.test(name)
}

const termsOf = ({ kind, ...topic }: Topic): Term[] => {
  // What a work does with a thing says more than that it is a field or a keyword too.
  const parts: Record<TermPart, Pair[]> = {
    approach: topic.approaches,
    subject: topic.subjects,
    setting: topic.settings,
    name: [topic.name],
    keyword: topic.keywords,
  }
  return Object.entries(parts).flatMap(([part, texts]) =>
    texts.map((text) => {
      // Not all works on a field treat a keyword that only one of its approaches has: 社交媒体.
      const isShared = part !== 'keyword' || topic.name[1].includes(text[1])
      const isActing = !isShared && parts.approach.some(([, name]) => name.includes(text[1]))
      return {
        ...{ text, part: isActing ? 'approach' : (part as TermPart), kind, topic: topic.name },
        names: [text, ...(part === 'keyword' ? topic.subjects.filter(isKindOf(text)) : [])].flatMap(
          ([english, chinese]) => [english.replace(/^(?:an?|the) /, ''), chinese],
        ),
      }
    }),
  )
}

const texts = new Names(
  topics.flatMap(termsOf).flatMap((term) => term.names.map((name): [string, Term] => [name, term])),
)

/** The terms in a text, as works call them. */
export const findTerms = (text: string): (Term & Place)[] =>
  texts.find(text).flatMap(({ meanings: [term], ...place }) => (term ? { ...term, ...place } : []))

/** What a topic means by a name: one of its terms, or only something that goes with it. */
export interface Meaning {
  topic: Pair
  term?: Term
  /** Whether it names the opposite: grazing, where works look at its exclusion. */
  isOpposite?: boolean
  /** How surely it tells the topic. */
  weight: number
}

/** Any topic may look at some people and places. */
const weights: Record<TermPart, number> = {
  name: 1.1,
  keyword: 1,
  subject: 1,
  approach: 1,
  setting: 0.5,
}

/** What each topic is called by people: entry terms, and words that go with it. */
function readNames(): [string, Meaning][] {
  const thesaurus = readThesaurus()
  return topics.flatMap((topic) => {
    const entries = thesaurus.get(topic.id)!
    const named = (names: string[], weight: number, term?: Term) =>
      names.map((name): [string, Meaning] => [
        name,
        { topic: topic.name, term, weight, isOpposite: name.startsWith(OPPOSITE) },
      ])
    return [
      ...termsOf(topic).flatMap((term) => [
        ...named(term.names, weights[term.part], term),
        ...named(entries.get(term.text[1])!, weights[term.part] * 0.65, term),
      ]),
      ...named(entries.get('~')!, 0.1),
    ]
  })
}

let askedNames: Names<Meaning> | undefined

/** Tens of thousands of names take a moment: better before the first question than at it, and never at the start. */
export const loadAskedNames = (): Names<Meaning> => (askedNames ??= new Names(readNames()))

/** The names by which a question speaks of what the topics know, and its other words. */
export const findAsked = (question: string, topics?: Pair[]): Named<Meaning>[] =>
  loadAskedNames().find(question, ({ topic }) => !topics || topics.includes(topic))
