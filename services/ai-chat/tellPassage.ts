import { escapeMarkdown } from '../../render/core/text/escapeMarkdown'
import { statementsOf, weightOf } from '../extraction/statements'
import { tellAbbreviations } from './abbreviations'
import { rankStatements } from './rankStatements'
import type { Paper } from './papers'
import type { Quotable, ReplyText } from './reply'

const MOST_POINTS = 3
const MOST_EXPLAINING = 4
/** So much of the words of the best one have others that are still about the same. */
const RELATED = 0.5

/** The text that a user marked in a paper, without the request before it and the breaks of its lines. */
export const markedText = (content: string): string =>
  content
    .replace(/^.*[:：]\s*\n/, '')
    .replace(/(?<=\p{L})-\n(?=\p{Ll})/gu, '')
    .replace(/(?<=\p{Script=Han})\s*\n\s*(?=\p{Script=Han})/gu, '')
    .replace(/\s+/g, ' ')
    .trim()

/** The main points of a marked text, in its own words. */
export function tellMainPoints(reply: ReplyText, marked: string, papers: Paper[]): void {
  const points = statementsOf(marked)
  const best = points
    .toSorted((one, other) => weightOf(other.text) - weightOf(one.text))
    .slice(0, Math.min(MOST_POINTS, Math.ceil(points.length / 2)))
  const source = tellPlace(reply, marked, papers)
  if (!best.length) {
    reply.add([
      'The marked text is too short to be told in fewer words.',
      '选中的文字很短，没有可以进一步概括的内容。',
    ])
    return
  }
  reply.add(['Its main points:', '要点如下：'])
  reply.quote(points.filter((one) => best.includes(one)).map((one) => ({ ...one, source })))
}

/** What the paper says elsewhere about the things in a marked text. */
export function explainPassage(reply: ReplyText, marked: string, papers: Paper[]): void {
  tellPlace(reply, marked, papers)
  const others = papers
    .flatMap(({ statements }) => statements)
    .filter(({ text }) => !marked.includes(text))
  const hasAbbreviations = tellAbbreviations(reply, marked, others)
  const found = rankStatements({ asked: [marked] }, others)
    .filter(({ marks }) => marks.words > RELATED)
    .map(({ statement }) => statement)
  if (found.length) {
    reply.add([
      'Elsewhere the paper says about the same things:',
      '对同样的内容，文中其他地方是这样说的：',
    ])
    reply.quote(found.slice(0, MOST_EXPLAINING))
  } else if (!hasAbbreviations) {
    reply.add([
      'The paper says nothing else about what stands in it.',
      '文中其他地方没有对这段内容的进一步说明。',
    ])
  }
}

/** Gives the paper in which a marked text stands; the first one when it is nowhere to be found. */
function tellPlace(reply: ReplyText, marked: string, papers: Paper[]): Quotable['source'] {
  const statements = papers.flatMap(({ statements }) => statements)
  const place = statements.find(({ text, heading }) => heading && marked.includes(text))
  if (!place) return papers[0]
  const heading = escapeMarkdown(place.heading)
  reply.add([`This text stands in “${heading}”.`, `这段文字出自“${heading}”一节。`])
  return place.source
}
