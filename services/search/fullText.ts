import { tellingWordsIn } from '../evidence/askingWords'

/**
 * Full-text search in Chinese and English on SQLite's word index. Chinese has no blanks between
 * words, so each run of ideographs is stored as overlapping pairs: 糖尿病 becomes 糖尿 尿病 病, and any
 * part of two or more characters is found as a phrase. English words are stemmed by the index.
 */

const ideographs = /\p{Script=Han}+/gu

/** Prepares a text for the index, which must be made with `tokenize = 'porter unicode61'`. */
export function indexText(text: string): string {
  return plainSpelling(text.normalize('NFKC')).replace(
    ideographs,
    (run) => ` ${pairs(run)} ${run.at(-1)} `,
  )
}

/** Prepares names, so that each is found by its words in any order and by its initials. */
export function indexNames(names: string[]): string {
  return names
    .map((name) => {
      const initials = name.match(/\b\p{Lu}/gu) ?? []
      return indexText(`${name} ${initials.join(' ')}`)
    })
    .join(' and and and and ')
}

/** The words of `text` that say something about its subject, each as an expression. */
export function meaningfulWords(text: string): string[] {
  return subjectWords(text).map(phraseOf).filter(Boolean)
}

/** The same words as they are written. */
export const subjectWords = (text: string): string[] =>
  tellingWordsIn(text.normalize('NFKC')).map((word) => word.text)

/** Exactly this sequence of words. */
export function phraseOf(text: string): string {
  const plain = plainSpelling(text.normalize('NFKC'))
  // A lone ideograph is the first half of a stored pair, or the last one of its run.
  if (/^\p{Script=Han}$/u.test(plain)) return `"${plain}"*`
  const tokens = plain.replace(ideographs, (run, place: number) => {
    const isLast = place + run.length === plain.length
    return ` ${run.length > 1 ? pairs(run) : ''} ${isLast && run.length > 1 ? '' : run.at(-1)} `
  })
  const words = tokens.match(/[\p{L}\p{N}]+/gu)
  return words ? `"${words.join(' ')}"` : ''
}

/** The given names, each with its words close together; names are separated as in citations. */
export function allNames(text: string): string {
  return text
    .split(/[;；、，|]/)
    .map((name) => {
      const words = name.match(/\p{Script=Han}+|[\p{L}\p{N}]+/gu) ?? []
      return words.length ? `NEAR(${words.map(phraseOf).join(' ')}, 3)` : ''
    })
    .filter(Boolean)
    .join(' AND ')
}

/** Restricts an expression to one column of the index. */
export function inColumn(column: string, expression: string): string {
  return `{${column}} : (${expression})`
}

function pairs(run: string): string {
  const characters = Array.from(run)
  return characters
    .slice(1)
    .map((character, index) => characters[index] + character)
    .join(' ')
}

/** One spelling for British and American words: "randomised tumour" and "randomized tumor". */
function plainSpelling(text: string): string {
  return text
    .replace(/(?<=\w{3})is(e[drs]?|ing|ations?)\b/gi, 'iz$1')
    .replace(/(?<=\w{2})our\b/gi, 'or')
    .replace(/\bcentre/gi, 'center')
}
