import { isChinese } from '../../render/core/text/printedText'
import { keyOf, WORDS, wordsIn, type Place, type Word } from './words'

/** Finds names in texts of either language, in all their forms. */
export class Names<Meaning> {
  readonly #meanings = new Map<string, Meaning[]>()
  /** The Chinese in them, by which a text is cut. */
  readonly #chinese = new Set<string>()
  #mostWords = 1

  constructor(
    named: Iterable<[name: string, meaning: Meaning]>,
    private readonly isWord: (word: string) => boolean = () => false,
  ) {
    for (const [name, meaning] of named) {
      const words = name.replace(/^(?:an?|the) |(?<=..)(?<![目标])的$/g, '').match(WORDS) ?? []
      for (const word of words.filter(isChinese)) this.#chinese.add(word)
      const key = words.map(keyOf).join(' ')
      // A letter alone is no name.
      if (/^\w?$/.test(key)) continue
      this.#mostWords = Math.max(this.#mostWords, words.length)
      const meanings = this.#meanings.get(key)
      if (meanings) meanings.push(meaning)
      else this.#meanings.set(key, [meaning])
    }
  }

  /** The names in a text, of those at one place the longest, and the words beside them. */
  find(text: string): { found: (Place & { meanings: Meaning[] })[]; others: Word[] } {
    const words = wordsIn(text, (word) => this.#chinese.has(word) || this.isWord(word))
    const found: (Place & { meanings: Meaning[] })[] = []
    const others: Word[] = []
    for (let first = 0; first < words.length;) {
      const name = this.#nameAt(words, first, text)
      if (name) found.push(name)
      else others.push(words[first])
      first += name?.length ?? 1
    }
    return { found, others }
  }

  #nameAt(words: Word[], first: number, text: string) {
    let longest: (Place & { meanings: Meaning[]; length: number }) | undefined
    let key = ''
    for (let length = 1; length <= this.#mostWords && words[first + length - 1]; length++) {
      const word = words[first + length - 1]
      // Only a blank or a hyphen stands within a name.
      if (length > 1 && !/^[\s\-–/]?$/.test(text.slice(words[first + length - 2].end, word.start)))
        break
      key += (length > 1 ? ' ' : '') + word.key
      const meanings = this.#meanings.get(key)
      if (meanings) longest = { start: words[first].start, end: word.end, meanings, length }
    }
    return longest
  }
}
