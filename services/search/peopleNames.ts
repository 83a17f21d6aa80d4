import { indexText, phraseOf } from './fullText'

/** Prepares names, so that each is found by its words in any order and by its initials. */
export function indexNames(names: string[]): string {
  return names
    .map((name) => {
      const initials = name.match(/\b\p{Lu}/gu) ?? []
      return indexText(`${name} ${initials.join(' ')}`)
    })
    .join(' and and and and ')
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
