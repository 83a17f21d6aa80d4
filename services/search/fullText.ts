/**
 * Full-text search in Chinese and English on SQLite's word index. Chinese has no blanks between
 * words, so each run of ideographs is stored as overlapping pairs: 糖尿病 becomes 糖尿 尿病 病, and any
 * part of two or more characters is found as a phrase. English words are stemmed by the index.
 */

const ideographs = /\p{Script=Han}+/gu
const segmenter = new Intl.Segmenter('zh', { granularity: 'word' })

/** Words that say nothing about the subject of a question. */
const fillers = new Set(
  (
    '的 在 中 对 和 与 及 了 是 有 不 能 为 我 用于 如何 什么 为什么 哪些 关于 基于 研究 应用 影响 分析 方法 问题 作用 进展 关系 之间 发生 提高 提升 ' +
    'a an the of in on for and or to with by from at is are do does can how why what which when that ' +
    'under between study research effect influence impact role development condition application ' +
    'analysis using use'
  ).split(' '),
)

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
export const subjectWords = (text: string): string[] => meaningful(wordsOf(text))

/** Exactly this sequence of words. */
export function phraseOf(text: string): string {
  const plain = plainSpelling(text.normalize('NFKC'))
  // A lone ideograph is the first half of a stored pair, or the last one of its run.
  if (/^\p{Script=Han}$/u.test(plain)) return `"${plain}"*`
  const tokens = plain.replace(ideographs, (run) => ` ${run.length > 1 ? pairs(run) : run} `)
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

function wordsOf(text: string): string[] {
  // Names such as "COVID-19" are one word.
  const runs =
    text.normalize('NFKC').match(/\p{Script=Han}+|(?:[^\P{L}\p{Script=Han}]|\p{N}|\b-\b)+/gu) ?? []
  return runs.flatMap((run) => (/\p{Script=Han}/u.test(run) ? chineseWords(run) : run))
}

/** Leaves fillers and lone digits out, unless there is nothing else. */
function meaningful(words: string[]): string[] {
  const singular = (word: string) => word.toLowerCase().replace(/(?<=\w{2})s$/, '')
  const rest = words.filter((word) => !fillers.has(singular(word)) && !/^\d$/.test(word))
  return rest.length ? rest : words
}

/**
 * The words of a run of ideographs. Technical terms that the dictionary lacks come out as single
 * characters, which together are the term: 钙 钛 矿. A character that stays alone says too little.
 */
function chineseWords(run: string): string[] {
  const words = ['']
  for (const { segment } of segmenter.segment(run)) {
    if (segment.length > 1 || fillers.has(segment)) words.push(segment, '')
    else words.push(words.pop() + segment)
  }
  const long = words.filter((word) => word.length > 1)
  return long.length ? long : [run]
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
