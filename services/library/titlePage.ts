import type { TextLine } from '../pdf/textLines'

/** Signs that stand for a letter whose code the file does not explain. */
const unreadable = /[\u2600-\u27bf\ue000-\uf8ff\ufffd]/
const references = /^[\d.\s]*(references|bibliography|literature cited|参\s*考\s*文\s*献)\s*$/i
const bodyStart =
  /^[\d.\s]*(abstract|summary|contents|introduction|key ?words|摘\s*要|关\s*键\s*词|目\s*录|引\s*言)/i
const notTitle =
  /^((original |research |review |short |brief )*(articles?|papers?|reviews?|reports?|communications?|letters?)|open access|abstract|summary|contents|introduction|论\s*著|综\s*述|研\s*究\s*报\s*告|摘\s*要|目\s*录)$/i
const numbersOnly = /^[\P{L}年月日]*$/u
const date =
  /^\P{L}*(jan(uary)?|feb(ruary)?|mar(ch)?|apr(il)?|may|june?|july?|aug(ust)?|sept?(ember)?|oct(ober)?|nov(ember)?|dec(ember)?)\P{L}*$/iu
/** Unlike "ff fi", which are what control characters are taken for. */
const words = /(?![fil]+(?![a-z]))[a-z]{3,}|(?!\p{Script=Latin})\p{L}{2,}/gu
const notName =
  /univ|instit|depart|college|school|laborat|cent(er|re)|hospital|academ|facult|corpor|compan|societ|group|team|publish|\b(inc|ltd|gmbh|ag|vol|issue|version|draft|preprint|copyright|article|paper|review|report|letter|research|original|open|access|journal|press|abstract|received|accepted|the|of|for|in|on|with)\b|大学|学院|指导|导师|医院|研究|中心|公司|实验/i
const latinName =
  /^(?=.*\p{L}{2})\p{Lu}[\p{L}\p{M}'’.-]*( (\p{Lu}[\p{L}\p{M}'’.-]*|de|del|della|der|den|di|da|dos|du|la|le|el|al|bin|ibn|ter|van|von|y|zu)){1,5}$/u
const hanName = /^\p{Script=Han}{2,4}$/u
/** PhD, M.D., MSc */
const degree = /^(?:\p{Lu}\p{Ll}{0,3}\.?){2,5}$/u

const MAX_LINES = 500
const LINES_TO_AUTHORS = 20

/**
 * The lines of a first page that can be read, without a list of references that may follow there. None when
 * the file doesn't explain the letters of its fonts, and they come as others.
 */
export function readableLines(lines: TextLine[]): TextLine[] {
  const end = lines.slice(0, MAX_LINES).findIndex(({ text }) => references.test(text))
  const readable = lines
    .slice(0, end < 0 ? MAX_LINES : end)
    .filter(({ text }) => !unreadable.test(text))
  const page = textOf(readable)
  const isCipher = page.length > 300 && (page.match(words) ?? []).join('').length < page.length / 5
  return isCipher ? [] : readable
}

/** The title and the authors as they are printed on the first page. */
export function printedTitle(lines: TextLine[]): { title: string; authors: string[] } {
  const block = findTitle(lines)
  if (!block) return { title: '', authors: [] }
  const below = lines.slice(lines.indexOf(block[block.length - 1]) + 1)
  const [title, subtitle] = [block, findSubtitle(block, below)].map(withoutMarks)
  const isApart = /[\p{P}]$/u.test(title) || /^\p{P}/u.test(subtitle)
  return {
    title: subtitle ? `${title}${isApart ? ' ' : ': '}${subtitle}` : title,
    authors: findAuthors(below),
  }
}

/** As running text; at its end may stand the marks of notes. */
const withoutMarks = (lines: TextLine[]): string =>
  lines
    .reduce((text, line) => (text ? joinLines(text, line.text) : line.text), '')
    .replace(/\s*[∗*†‡§¶]+$/, '')

/** What follows in somewhat smaller print, before the authors. */
function findSubtitle(title: TextLine[], below: TextLine[]): TextLine[] {
  const last = title[title.length - 1]
  const [block = []] = largeBlocks(below.filter(({ size }) => size < last.size))
  const [first] = block
  const follows =
    first && last.y - first.y < last.size * 2 && first.size > last.size * 0.75 && isLong(block)
  // Authors have raised marks.
  const isText = block.every(({ text, plainText }) => text === plainText) && !isNames(block)
  return follows && isText && !notTitle.test(first.text) ? block : []
}

/** The names in a list of authors; nothing unless all of it is names. */
export function namesIn(list: string): string[] {
  const names = list
    .replace(/^(?:by\s|[^:：,，]{1,12}[:：])/i, '')
    .replace(/[^\p{L}\p{M}\s.,;，；、&'’·-]/gu, ' ')
    // A short Chinese name is often spread to the width of a long one.
    .replace(/(?<!\p{Script=Han})(\p{Script=Han})\s+(\p{Script=Han})(?!\p{Script=Han})/gu, '$1$2')
    .split(/[,;，；、&]|\b(?:and|AND)\b|(?<=\p{Script=Han})\s+(?=\p{Script=Han})/u)
    // Scanners read a dagger behind the name as a "t".
    .map((name) => name.replace(/\s+/g, ' ').replace(/ t ?$/, '').trim())
    .filter((name) => name && !degree.test(name))
    // Narrow blanks get lost.
    .map((name) => (name.includes(' ') ? name : name.replace(/(?<=\p{Ll})(?=\p{Lu})/gu, ' ')))
  const isName = (name: string) => latinName.test(name) || hanName.test(name)
  return !notName.test(list) && names.every(isName) ? names : []
}

/** The largest print in the upper part, unless it is the name of the journal. */
function findTitle(lines: TextLine[]): TextLine[] | undefined {
  const body = mostUsed(lines, ({ size }) => Math.round(size)) ?? 0
  const bodyFont = mostUsed(lines, ({ font }) => font)
  const middle = (Math.max(...lines.map(({ y }) => y)) + Math.min(...lines.map(({ y }) => y))) / 2
  const upper = lines.filter(({ y }) => y >= middle)
  const whole = textOf(lines, '\n')
  const titles = largeBlocks(upper.filter(({ size }) => size > body * 1.09))
    .map((block) => block.slice(block.findIndex(({ text }) => !notTitle.test(text))))
    .filter((block) => !notTitle.test(block[0].text))
    .filter((block) => ![numbersOnly, date].some((pattern) => pattern.test(textOf(block))))
    .filter((block) => !isJournal(textOf(block), whole))
  const long = titles.find(isLong)
  // Below a short title the authors are the next long print.
  return (long && !isNames(long) ? long : titles[0]) ?? titleAboveAuthors(upper, bodyFont)
}

/** Manuscripts are of one size throughout. There the title, in a print of its own, stands above the authors. */
function titleAboveAuthors(upper: TextLine[], bodyFont?: string): TextLine[] | undefined {
  const lines = upper.filter(({ text }) => !numbersOnly.test(text))
  const authors = lines.findIndex(
    (_, place) => place > 0 && isNames(joinPartedNames(lines.slice(place, place + 3)).slice(0, 1)),
  )
  const above = lines.slice(0, Math.max(authors, 0))
  const last = above.at(-1)
  if (!last || last.font === bodyFont) return undefined
  const start = above.findLastIndex(
    ({ font, y }, place) => font !== last.font || y - (above[place + 1]?.y ?? y) > last.size * 2.5,
  )
  const title = above.slice(start + 1)
  return isLong(title) ? title : undefined
}

const textOf = (lines: TextLine[], between = ' '): string =>
  lines.map(({ text }) => text).join(between)

const isLong = (block: TextLine[]): boolean =>
  /(\S+\s+){2}\S|\p{Script=Han}{6}/u.test(textOf(block))

const isNames = (block: TextLine[]): boolean =>
  joinPartedNames(block).every(({ plainText }) => namesIn(plainText).length > 0)

/** Lines of one size that follow one another, the largest first. */
function largeBlocks(lines: TextLine[]): TextLine[][] {
  const blocks: TextLine[][] = []
  for (const line of lines) {
    const last = blocks.at(-1)?.at(-1)
    const isNext =
      last && Math.abs(last.size - line.size) < line.size / 20 && last.y - line.y < line.size * 2
    if (isNext) blocks.at(-1)?.push(line)
    else blocks.push([line])
  }
  return blocks.sort(([one], [other]) => other.size - one.size)
}

/** Other names than these stand on the page once more, with the volume behind them. */
function isJournal(text: string, page: string): boolean {
  if (/^(the )?journal of |\bvol(ume)?[. ]+\d|\d, \w+ \(\d{4}\)$/i.test(text)) return true
  const at = page.split(text).slice(1)
  // Numbers below a title belong to the authors.
  return at.some((rest) => /^([\s,.]*vol(ume)?[\s.]*|[ ,.]*)\d/i.test(rest))
}

/** What most letters of the lines have in common. */
function mostUsed<Look>(lines: TextLine[], lookOf: (line: TextLine) => Look): Look | undefined {
  const lengths = new Map<Look, number>()
  for (const line of lines) {
    const look = lookOf(line)
    lengths.set(look, (lengths.get(look) ?? 0) + line.text.length)
  }
  return [...lengths].sort(([, one], [, other]) => other - one)[0]?.[0]
}

/** Authors share their print; between them may stand where they work, and beside them in smaller print the editors. */
function findAuthors(below: TextLine[]): string[] {
  const lines = joinPartedNames(below.slice(0, LINES_TO_AUTHORS))
  const end = lines.findIndex(({ text }) => bodyStart.test(text))
  const read = lines.slice(0, end < 0 ? undefined : end).map((line) => ({
    line,
    names: /\d\d|@/.test(line.plainText) ? [] : namesIn(line.plainText),
  }))
  const [first] = read
    .filter(({ names }) => names.length)
    .sort((one, other) => other.line.size - one.line.size)
  const alike = read.filter(({ line }) => first && isSamePrint(first.line, line))
  const from = alike.indexOf(first)
  const until = alike.findIndex(({ names }, place) => place > from && !names.length)
  return alike.slice(from, until < 0 ? undefined : until).flatMap(({ names }) => names)
}

const isSamePrint = (one: TextLine, other: TextLine): boolean =>
  one.font === other.font && Math.abs(one.size - other.size) < 0.5

/** Behind the last comma of a line may stand the first part of a name, which the next line ends. */
function joinPartedNames(lines: TextLine[]): TextLine[] {
  const joined: TextLine[] = []
  for (const line of lines) {
    const last = joined.at(-1)
    const part = /(?<=, ?(?:and )?)\p{Lu}[^\s,]*$/u.exec(last?.plainText ?? '')?.[0]
    if (last && part && isSamePrint(last, line) && !degree.test(part)) {
      joined[joined.length - 1] = { ...last, plainText: joinLines(last.plainText, line.plainText) }
    } else joined.push(line)
  }
  return joined
}

/** A word may be parted at the end of a line; a compound keeps its hyphen. */
function joinLines(text: string, next: string): string {
  if (/\p{Ll}-$/u.test(text) && /^\p{Ll}/u.test(next)) return text.slice(0, -1) + next
  const isHan = /[\p{Script=Han}，、：]$/u.test(text) && /^\p{Script=Han}/u.test(next)
  return text + (isHan || /-$/.test(text) ? '' : ' ') + next
}
