import { escapeMarkdown } from '../../render/core/text/escapeMarkdown'
import { statementsOf, weightOf } from '../extraction/statements'
import { findStatements } from './findStatements'
import { termsIn } from './inquiry'
import type { Paper } from './papers'
import type { PaperStatement } from './paperStatements'
import type { Quotable, ReplyText } from './reply'

const MOST_POINTS = 3
const MOST_EXPLAINING = 4
const MOST_TERMS = 8
/** A marked text names far more things than a question does. */
const RELATED = 0.2

/** The text that a user marked in a paper, without the request before it and the breaks of its lines. */
export const markedText = (content: string): string =>
  content
    .replace(/^.*[:：]\s*\n/, '')
    .replace(/(?<=\p{L})-\n(?=\p{Ll})/gu, '')
    .replace(/(?<=\p{Script=Han})\s*\n\s*(?=\p{Script=Han})/gu, '')
    .replace(/\s+/g, ' ')
    .trim()

/** The main points of a marked text, in its own words. */
export function tellMainPoints(reply: ReplyText, marked: string, [paper]: Paper[]): void {
  const points = statementsOf(marked)
  const best = points
    .toSorted((one, other) => weightOf(other.text) - weightOf(one.text))
    .slice(0, Math.min(MOST_POINTS, Math.ceil(points.length / 2)))
  tellPlace(reply, marked, paper)
  if (!best.length) {
    reply.add([
      'The marked text is too short to be told in fewer words.',
      '选中的文字很短，没有可以进一步概括的内容。',
    ])
    return
  }
  reply.add(['Its main points:', '要点如下：'])
  reply.quote(inText(marked, best, paper))
}

/** What the paper says elsewhere about the things in a marked text. */
export function explainPassage(reply: ReplyText, marked: string, papers: Paper[]): void {
  const [paper] = papers
  tellPlace(reply, marked, paper)
  const others = papers
    .flatMap(({ statements }) => statements)
    .filter(({ text }) => !marked.includes(text))
  const abbreviations = expansionsIn(marked, others)
  if (abbreviations.length) {
    reply.add(['Abbreviations in it:', '其中的缩写：'])
    const list = abbreviations
      .map(({ short, long, statement }) => `- ${short}: ${long} ${reply.cite(statement)}`)
      .join('\n')
    reply.add([list, list])
  }
  const terms = termsIn(marked).slice(0, MOST_TERMS)
  const { found } = findStatements({ terms }, others, RELATED)
  if (found.length) {
    reply.add([
      'Elsewhere the paper says about the same things:',
      '对同样的内容，文中其他地方是这样说的：',
    ])
    reply.quote(found.slice(0, MOST_EXPLAINING))
  } else if (!abbreviations.length) {
    reply.add([
      'The paper says nothing else about what stands in it.',
      '文中其他地方没有对这段内容的进一步说明。',
    ])
  }
}

function tellPlace(reply: ReplyText, marked: string, { statements }: Paper): void {
  const place = statements.find(({ text, heading }) => heading && marked.includes(text))
  if (!place) return
  const heading = escapeMarkdown(place.heading)
  reply.add([`This text stands in “${heading}”.`, `这段文字出自“${heading}”一节。`])
}

const inText = (marked: string, some: Omit<Quotable, 'source'>[], paper: Paper): Quotable[] =>
  some
    .map((statement) => ({
      ...statement,
      source: { title: paper.title, hash_id: paper.hash_id },
    }))
    .sort((one, other) => marked.indexOf(one.text) - marked.indexOf(other.text))

/** "recurrent neural network (RNN)" elsewhere in the paper says what RNN means. */
function expansionsIn(marked: string, statements: PaperStatement[]) {
  const shorts = new Set(marked.match(/\b[A-Z][A-Z\d]{1,6}s?\b/g))
  return [...shorts].flatMap((short) => {
    for (const statement of statements) {
      const before = statement.passage.split(`(${short})`, 2)
      const long = before.length > 1 ? wordsFor(short, before[0]) : ''
      if (long) return { short, long, statement }
    }
    return []
  })
}

/** The last words of a text whose initials are those of an abbreviation. */
function wordsFor(short: string, text: string): string {
  const initials = short.replace(/s$/, '').toLowerCase()
  const words = text.trim().split(/(?<=[\s-])/)
  for (let count = 1; count <= initials.length + 2 && count <= words.length; count++) {
    const last = words.slice(-count)
    const letters = last.map((word) => word[0].toLowerCase())
    const isWhole = letters[0] === initials[0] && count >= Math.min(initials.length, 2)
    const rest = letters.join('')
    if (isWhole && [...initials].every((letter) => rest.includes(letter)))
      return last.join('').trim()
  }
  return ''
}
