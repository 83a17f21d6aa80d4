import { createRequire } from 'node:module'
import type { Jieba } from '@node-rs/jieba'
import { listIn } from '../data/listIn'
import { wordsExplained } from './dictionary'
import askingWords from './lists/asking.txt?raw'

let cutter: Jieba | undefined
let unknownNames: RegExp

/** Reads the words of Chinese and how common they are, which takes a moment: better before the first question than at it. */
export function loadCutter(): Jieba {
  if (cutter) return cutter
  const require = createRequire(import.meta.url)
  const { Jieba } = require('@node-rs/jieba') as typeof import('@node-rs/jieba')
  const { dict } = require('@node-rs/jieba/dict') as typeof import('@node-rs/jieba/dict')
  const lines = Buffer.from(dict).toString()
  unknownNames = namesAmong(lines)
  // Phrases of everyday talk, as 流行起来, are cut into their words.
  const counted = Buffer.from(lines.replace(/.+ l\n/g, ''))
  cutter = Jieba.withDict(counted)
  const further = [
    ...Array.from(wordsExplained(), (word) => `${word} ${RARE} n`),
    ...listIn(askingWords)
      .split(/\s+/)
      .map((word) => `${word} ${OFTEN_ASKED} n`),
  ]
  // 中的 is "hit the target" in the dictionary, and hardly ever in a text.
  const isWord = (line: string) => /^\p{Script=Han}+(?<!的) /u.test(line)
  cutter.loadDict(Buffer.from(further.filter(isWord).join('\n')))
  // What was counted tells more than what was guessed.
  cutter.loadDict(counted)
  return cutter
}

/** How often words stand in the texts that were counted, of which nobody has counted it. */
const RARE = 3
const OFTEN_ASKED = 5000

/** Characters that stand so often by themselves are words, as 的, 会 and 吃. Nouns and measures are also parts of names. */
const COMMON = 20_000
const COMMON_NOUN = 50_000
/** A name has a character that stands less often by itself. 靠|卖|盐 is none. */
const SOMETIMES = 4000

/**
 * Finds names that no dictionary knows in a text that was cut with "|": characters side by side that are hardly ever
 * words. Some drugs begin with others, which never stand before a noun: 他克莫司, 来那度胺, 可替宁.
 */
function namesAmong(lines: string): RegExp {
  const counts = [...lines.matchAll(/^(\p{Script=Han}) (\d+) (\w+)$/gmu)]
  const lessThan = (least: (kind: string) => number) => {
    const others = counts.filter(([, , count, kind]) => Number(count) >= least(kind))
    return `[^${others.map(([, character]) => character).join('')}|]`
  }
  const rare = lessThan((kind) => (/^[nq]/.test(kind) ? COMMON_NOUN : COMMON))
  const rarest = lessThan(() => SOMETIMES)
  return new RegExp(
    String.raw`(?<![^|])(?:[他来可]\|(?:那\|)?)?(?=(?:${rare}\|)*${rarest})${rare}(?:\|${rare})+(?:\|单抗)?(?![^|])`,
    'gu',
  )
}

/** Cuts Chinese into its most likely words. What is none stays whole, as 利妥昔单抗. */
export const cutChinese = (text: string): string[] =>
  loadCutter()
    .cut(text, false)
    .join('|')
    .replace(unknownNames, (name) => name.replaceAll('|', ''))
    .split('|')

/** What kind of word one is: "v" a verb, "t" a time … Names that nobody has counted are of none. */
export function kindOf(word: string): string {
  const [{ tag }, ...others] = loadCutter().tag(word, false)
  return others.length ? '' : tag
}
