import { topics } from '../data/samplePapers'
import type { Kind, Pair } from '../data/topics/topic'
import { otherNames } from './otherNames'
import { patternOfNames, wordPattern } from './wordPattern'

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

const terms: Term[] = topics.flatMap(({ kind, ...topic }) => {
  // What a work does with a thing says more than that it is a field or a keyword too.
  const parts: Record<TermPart, Pair[]> = {
    approach: topic.approaches,
    subject: topic.subjects,
    setting: topic.settings,
    name: [topic.name],
    keyword: topic.keywords,
  }
  return Object.entries(parts).flatMap(([part, texts]) =>
    texts.map((text) => ({
      ...{ text, part: part as TermPart, kind, topic: topic.name },
      names: [text[0].replace(/^(?:an?|the) /, ''), text[1], ...(otherNames.get(text[1]) ?? [])],
    })),
  )
})

/** Every name by which a text can call a term, the longest first. */
const named = terms
  .flatMap((term) => term.names.map((name) => ({ term, name })))
  .sort((one, other) => other.name.length - one.name.length)
  .map(({ term, name }) => ({ term, pattern: new RegExp(wordPattern(name), 'gi') }))

/** The terms in a text with their places, and what is left of it, where the others keep theirs. */
export function findTerms(text: string) {
  const found: (Term & { start: number; end: number })[] = []
  let rest = text
  for (const { term, pattern } of named) {
    rest = rest.replace(pattern, (name, start: number) => {
      found.push({ ...term, start, end: start + name.length })
      return '，'.repeat(name.length)
    })
  }
  return { found, rest }
}

/** The terms of which one of these names is a part: who speaks of lung cancer speaks of cancer. */
export function termsAround(names: string[]): Term[] {
  const part = patternOfNames(names)
  return terms.filter((term) => term.names.some((name) => part.test(name)))
}
