import { topics } from '../data/samplePapers'
import { entryTerms } from '../data/topics/entryTerms'
import type { Kind, Pair } from '../data/topics/topic'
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
      names: [text[0].replace(/^(?:an?|the) /, ''), text[1]],
    })),
  )
})

/** Looks for names, the longest first. */
function finderOf(named: [name: string, term: Term][]) {
  const patterns = named
    .sort(([one], [other]) => other.length - one.length)
    .map(([name, term]) => ({ term, pattern: new RegExp(wordPattern(name), 'gi') }))
  return (text: string) => {
    const found: (Term & { start: number; end: number })[] = []
    let rest = text
    for (const { term, pattern } of patterns) {
      rest = rest.replace(pattern, (name, start: number) => {
        found.push({ ...term, start, end: start + name.length })
        return '，'.repeat(name.length)
      })
    }
    return { found, rest }
  }
}

const ownNames = terms.flatMap((term) => term.names.map((name): [string, Term] => [name, term]))

const entriesOf = ({ text }: Term): string[] => entryTerms.get(text[1]) ?? []
const meantBy = new Map<string, Term[]>()
for (const term of terms) {
  for (const name of entriesOf(term)) meantBy.set(name, [...(meantBy.get(name) ?? []), term])
}
/** An entry term stands for all that have it: "cancer" for cancer of the lung and of the breast. */
const otherNames = [...meantBy].map(([name, meant]): [string, Term] => {
  const names = meant.flatMap((term) => [...term.names, ...entriesOf(term)])
  return [name, { ...meant[0], names: [...new Set(names)] }]
})

/** The terms in a text with their places, and what is left of it, where the others keep theirs. */
export const findTerms = finderOf(ownNames)
/** People also call them by their entry terms. */
export const findAskedTerms = finderOf([...ownNames, ...otherNames])

/** The terms of which one of these names is a part: who speaks of lung cancer speaks of cancer. */
export function termsAround(names: string[]): Term[] {
  const part = patternOfNames(names)
  return terms.filter((term) => term.names.some((name) => part.test(name)))
}
