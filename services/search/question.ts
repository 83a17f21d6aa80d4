import { topics } from '../data/samplePapers'
import type { Kind, Pair } from '../data/topics/topic'
import { otherNames } from './otherNames'
import { meaningfulWords, phraseOf, subjectWords } from './fullText'
import { patternOfNames, wordPattern } from './wordPattern'

/** What a term stands for in the works on its topic. */
export type TermPart = 'name' | 'keyword' | 'subject' | 'approach' | 'setting'

export interface Term {
  /** As it stands in running text, in English and Chinese. */
  text: Pair
  names: string[]
  part: TermPart
  kind: Kind
  /** The topic to which it belongs. */
  topic: Pair
}

interface SoughtTerm extends Term {
  term: string
  pattern: RegExp
}

interface FoundTerm extends SoughtTerm {
  start: number
  end: number
}

/** The terms of all topics with what names them in either language, the longest first. */
const terms: SoughtTerm[] = topics
  .flatMap(({ name, keywords, subjects, approaches, settings, kind }) => {
    // What a work does with a thing says more than that it is a field or a keyword too.
    const parts: [TermPart, Pair[]][] = [
      ['approach', approaches],
      ['subject', subjects],
      ['setting', settings],
      ['name', [name]],
      ['keyword', keywords],
    ]
    return parts.flatMap(([part, texts]) =>
      texts.map((text) => ({ part, text, kind, topic: name })),
    )
  })
  .flatMap((known) => {
    const [english, chinese] = known.text
    const names = [
      english.replace(/^(?:an?|the) /, ''),
      chinese,
      ...(otherNames.get(chinese) ?? []),
    ]
    // Works on type 2 diabetes are about people with it.
    const cores = names.map((name) =>
      name.replace(/(?:患者|人群)$|^(?:people|patients|adults) (?:with|after) /, ''),
    )
    return names.map((term) => ({
      ...{ ...known, term, names: [...new Set([...names, ...cores])] },
      pattern: new RegExp(wordPattern(term), 'gi'),
    }))
  })
  .sort((one, other) => other.term.length - one.term.length)

/** The terms in a text with their places, and what is left of it, where the others keep theirs. */
export function findTerms(text: string): { found: FoundTerm[]; rest: string } {
  const found = new Map<SoughtTerm, FoundTerm>()
  const rest = terms.reduce(
    (left, term) =>
      left.replace(term.pattern, (name, start: number) => {
        if (!found.has(term)) found.set(term, { ...term, start, end: start + name.length })
        return '，'.repeat(name.length)
      }),
    text,
  )
  return { found: [...found.values()], rest }
}

/** The terms of which one of these names is a part: who speaks of lung cancer speaks of cancer. */
export function termsAround(names: string[]): Term[] {
  const part = patternOfNames(names)
  return terms.filter(({ term }) => part.test(term))
}

const inEitherLanguage = (names: string[]) => `(${names.map(phraseOf).join(' OR ')})`

/**
 * What a question in everyday language asks for, as full-text expressions. Terms that the topics know
 * count as a whole and are sought in both languages; what is left counts word by word.
 */
export function questionAspects(question: string): string[] {
  const { found, rest } = findTerms(question)
  // Works in the language of the question come first.
  const known = found.flatMap(({ term, names }) => [phraseOf(term), inEitherLanguage(names)])
  return [...new Set([...known, ...meaningfulWords(rest)])]
}

/** The terms that a sentence speaks of, as full-text expressions. Many a sentence has none. */
export const subjectAspects = (sentence: string): string[] => [
  ...new Set(findTerms(sentence).found.map(({ names }) => inEitherLanguage(names))),
]

/** What a sentence speaks of: its terms, each by its names in both languages, else its words. */
export function subjectNames(sentence: string): string[][] {
  const names = findTerms(sentence).found.map((term) => term.names)
  return names.length ? [...new Set(names)] : subjectWords(sentence).map((word) => [word])
}
