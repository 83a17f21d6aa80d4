import { topics } from '../data/samplePapers'
import { meaningfulWords, phraseOf, subjectWords } from './fullText'

/** The terms of all topics with what names them in either language, the longest first. */
const terms = topics
  .flatMap(({ name, keywords, subjects, approaches, settings }) => [
    name,
    ...keywords,
    ...subjects,
    ...approaches,
    ...settings,
  ])
  .flatMap(([en, zh]) => {
    const names = [en.replace(/^(?:an?|the) /, ''), zh]
    return names.map((term) => ({ term, pattern: patternOf(term), names }))
  })
  .sort((one, other) => other.term.length - one.term.length)

/** Finds a term as a whole: "rice" is no part of "price". Plurals count as well. */
function patternOf(term: string): RegExp {
  const spelling = term
    .replace(/[^\p{L}\p{N} ]/gu, '.')
    .replace(/(?<=\w{3})s$/, '')
    .replace(/y$/, '(?:y|ie)')
  return new RegExp(String.raw`(?<![a-z])${spelling}s?(?![a-z])`, 'gi')
}

/** The terms in a text, and what is left of it without them. */
function findTerms(text: string): { found: typeof terms; rest: string } {
  const found = new Set<(typeof terms)[number]>()
  const rest = terms.reduce(
    (left, term) =>
      left.replace(term.pattern, () => {
        found.add(term)
        return ' '
      }),
    text,
  )
  return { found: [...found], rest }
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

/** Finds any of the names in a text. */
export const patternOfNames = (names: string[]): RegExp =>
  new RegExp(names.map((name) => patternOf(name).source).join('|'), 'i')
