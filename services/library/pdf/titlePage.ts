import type { TextLine } from './pageText'

/** Signs that stand for a letter whose code the file does not explain. */
const unreadable = /[\u2600-\u27bf\ue000-\uf8ff\ufffd]/
const references = /^[\d.\s]*(references|bibliography|literature cited|参\s*考\s*文\s*献)\s*$/i
const bodyStart =
  /^[\d.\s]*(abstract|summary|contents|introduction|key ?words|摘\s*要|关\s*键\s*词|目\s*录|引\s*言)/i
const notTitle =
  /^((original |research |review |short |brief )*(articles?|papers?|reviews?|reports?|communications?|letters?)|open access|abstract|summary|contents|introduction|论\s*著|综\s*述|摘\s*要|目\s*录)$/i
const notName =
  /univ|instit|depart|college|school|laborat|cent(er|re)|hospital|academ|facult|corpor|compan|societ|group|team|\b(inc|ltd|gmbh|ag|vol|issue|version|draft|preprint|copyright|article|paper|review|report|letter|research|original|open|access|journal|press|abstract|received|accepted|published|the|of|for|in|on|with)\b|大学|学院|医院|研究|中心|公司|实验/i
const latinName =
  /^(?=.*\p{L}{2})\p{Lu}[\p{L}\p{M}'’.-]*( (\p{Lu}[\p{L}\p{M}'’.-]*|de|del|della|der|den|di|da|dos|du|la|le|el|al|bin|ibn|ter|van|von|y|zu)){1,5}$/u
const hanName = /^\p{Script=Han}{2,4}$/u

const MAX_LINES = 500
const LINES_TO_AUTHORS = 20

/** The lines of a first page that can be read, without a list of references that may follow there. */
export function readableLines(lines: TextLine[]): TextLine[] {
  const end = lines.slice(0, MAX_LINES).findIndex(({ text }) => references.test(text))
  return lines.slice(0, end < 0 ? MAX_LINES : end).filter(({ text }) => !unreadable.test(text))
}

/** The title and the authors as they are printed on the first page. */
export function printedTitle(lines: TextLine[]): { title: string; authors: string[] } {
  const block = findTitle(lines)
  if (!block) return { title: '', authors: [] }
  const title = block.map(({ text }) => text).reduce(joinLines)
  return {
    title: title.replace(/\s*[∗*†‡§¶]+$/, ''),
    authors: findAuthors(lines.slice(lines.indexOf(block[block.length - 1]) + 1)),
  }
}

/** The names in a list of authors; nothing unless all of it is names. */
export function namesIn(list: string): string[] {
  const names = list
    .replace(/[^\p{L}\p{M}\s.,;，；、&'’·-]/gu, ' ')
    // A short Chinese name is often spread to the width of a long one.
    .replace(/(?<!\p{Script=Han})(\p{Script=Han})\s+(\p{Script=Han})(?!\p{Script=Han})/gu, '$1$2')
    .split(/[,;，；、&]|\band\b|(?<=\p{Script=Han})\s+(?=\p{Script=Han})/u)
    .map((name) => name.replace(/\s+/g, ' ').trim())
    .filter(Boolean)
  const isName = (name: string) => latinName.test(name) || hanName.test(name)
  return !notName.test(list) && names.every(isName) ? names : []
}

/** The largest print in the upper part, unless it is the name of the journal. */
function findTitle(lines: TextLine[]): TextLine[] | undefined {
  const body = usualSize(lines)
  const middle = (Math.max(...lines.map(({ y }) => y)) + Math.min(...lines.map(({ y }) => y))) / 2
  const blocks = largeBlocks(lines.filter(({ size, y }) => size > body * 1.1 && y >= middle))
  const whole = lines.map(({ text }) => text).join('\n')
  const titles = blocks.filter((block) => {
    const text = block.map((line) => line.text).join(' ')
    return !notTitle.test(text) && !isJournal(text, whole)
  })
  const isLong = (block: TextLine[]) =>
    /(\S+\s+){2}\S|\p{Script=Han}{6}/u.test(block.map(({ text }) => text).join(' '))
  return titles.find(isLong) ?? titles[0]
}

/** Lines of one size that follow one another, the largest first. */
function largeBlocks(lines: TextLine[]): TextLine[][] {
  const blocks: TextLine[][] = []
  for (const line of lines) {
    const last = blocks.at(-1)?.at(-1)
    const isNext = last && Math.abs(last.size - line.size) < 0.5 && last.y - line.y < line.size * 2
    if (isNext) blocks.at(-1)?.push(line)
    else blocks.push([line])
  }
  return blocks.sort(([one], [other]) => other.size - one.size)
}

/** Other names than these stand on the page once more, with the volume behind them. */
function isJournal(text: string, page: string): boolean {
  if (/^(the )?journal of /i.test(text)) return true
  const at = page.split(text).slice(1)
  return at.some((rest) => /^[\s,.]*(vol(ume)?[\s.]*)?\d/i.test(rest))
}

function usualSize(lines: TextLine[]): number {
  const lengths = new Map<number, number>()
  for (const { size, text } of lines) {
    const rounded = Math.round(size)
    lengths.set(rounded, (lengths.get(rounded) ?? 0) + text.length)
  }
  return [...lengths].sort(([, one], [, other]) => other - one)[0]?.[0] ?? 0
}

/** Authors share their print; between them may stand where they work. */
function findAuthors(below: TextLine[]): string[] {
  const authors: string[] = []
  let print: TextLine | undefined
  for (const line of below.slice(0, LINES_TO_AUTHORS)) {
    if (bodyStart.test(line.text)) break
    const isSamePrint =
      !print || (print.font === line.font && Math.abs(print.size - line.size) < 0.5)
    if (!isSamePrint) continue
    const names = /\d\d|@/.test(line.plainText) ? [] : namesIn(line.plainText)
    if (names.length) print = line
    else if (print) break
    authors.push(...names)
  }
  return authors
}

/** A word may be parted at the end of a line; a compound keeps its hyphen. */
function joinLines(text: string, next: string): string {
  if (/\p{Ll}-$/u.test(text) && /^\p{Ll}/u.test(next)) return text.slice(0, -1) + next
  const isHan = /[\p{Script=Han}，、：]$/u.test(text) && /^\p{Script=Han}/u.test(next)
  return text + (isHan || /-$/.test(text) ? '' : ' ') + next
}
