import { isChinese } from '../../render/core/text/printedText'
import { families } from './wordPattern'
import { keyOf, WORDS, wordsIn, type Place, type Word } from './words'

/** A name in a text, or a word that is none and has no meanings. */
export interface Named<Meaning> extends Place {
  written: string
  meanings: Meaning[]
}

/** 糖尿病患者 and "people with diabetes" are asked about by the name of what they have. */
const AROUND =
  /^(?:an?|the|(?:people|patients|adults) with) |^有(?=.+的人$)|(?<=..)(?:患者|病人|的人|(?<![目标])的)$/g

/** Stands within names as well as not: 网上做心理咨询. */
const FILLING = /^(?:做|the|an?|some|my|your|his|her|our|their)$/

/** Dads are fathers, and who came back has come back. */
const familyKeys = new Map(
  families.flatMap((words) => words.map((word) => [keyOf(word), keyOf(words[0])])),
)
const familyKeyOf = (key: string): string => familyKeys.get(key) ?? key

/** "Studied in China" is a name where study abroad is meant, and falls apart elsewhere. */
const LOOSE = /^(?:in|at|on|of|for|to|by|from|with)$/i

/** Finds names in texts of either language, in all their forms. */
export class Names<Meaning> {
  readonly #meanings = new Map<string, Meaning[]>()
  #longest = 1

  constructor(named: Iterable<[name: string, meaning: Meaning]>) {
    for (const [name, meaning] of named) {
      const [first = '', ...others] = name.replace(AROUND, '').match(WORDS) ?? []
      const key = [first, ...others.filter((word) => !FILLING.test(word))]
        .map((word) => familyKeyOf(keyOf(word)))
        .join(' ')
      this.#longest = Math.max(this.#longest, key.length)
      const meanings = this.#meanings.get(key)
      if (meanings) meanings.push(meaning)
      else this.#meanings.set(key, [meaning])
    }
  }

  /** All of a text: the names in it, of those at one place the longest that is meant, and the words between them. */
  find(text: string, isMeant: (meaning: Meaning) => boolean = () => true): Named<Meaning>[] {
    const words = wordsIn(text)
    const found: Named<Meaning>[] = []
    for (let first = 0; first < words.length;) {
      let { length, meanings } = this.#longestAt(words, first, isMeant)
      // 刚生完|孩子 is no name where 生完孩子 is meant.
      const isCrossed = (_: Word, inner: number) => {
        const other = this.#longestAt(words, first + inner + 1, isMeant)
        return inner + 1 + other.length > length && other.meanings.some(isMeant)
      }
      if (!meanings.some(isMeant) && words.slice(first + 1, first + length).some(isCrossed))
        [length, meanings] = [1, []]
      const { start } = words[first]
      const { end } = words[first + length - 1]
      found.push({ start, end, written: text.slice(start, end), meanings })
      first += length
    }
    return found
  }

  #longestAt(words: Word[], first: number, isMeant: (meaning: Meaning) => boolean) {
    let longest = { length: 1, meanings: [] as Meaning[] }
    let key = ''
    for (let length = 1; key.length <= this.#longest && words[first + length - 1]; length++) {
      const word = words[first + length - 1]
      if (length > 1 && FILLING.test(word.text)) continue
      // Chinese is cut where its words end, and a name may have several.
      const before = words[first + length - 2]
      const isJoined =
        before?.end === word.start && [before, word].every(({ text }) => isChinese(text))
      key += (length > 1 && !isJoined ? ' ' : '') + familyKeyOf(word.key)
      // "Long COVID" is mostly written in small letters.
      const meanings = this.#meanings.get(key) ?? this.#meanings.get(key.toLowerCase())
      if (!meanings) continue
      const isLoose = words.slice(first, first + length).some(({ text }) => LOOSE.test(text))
      if (meanings.some(isMeant) || !(isLoose || longest.meanings.some(isMeant)))
        longest = { length, meanings }
    }
    return longest
  }
}
