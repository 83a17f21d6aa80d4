import { plainCaption } from '../extraction/itemNumber'
import type { Extreme } from '../question/answerSigns'
import type { Inquiry } from './inquiry'
import { itemsOf, type PaperItem } from './paperItems'
import type { Paper } from './papers'
import type { PaperStatement } from './paperStatements'
import type { ReplyText } from './reply'
import { rankedOf, rowsOf, type Value } from './tableFacts'
import { speaksOf } from '../question/terms'

const MOST_VALUES = 8
/** A cell that holds more was read from the text around the table. */
const LONGEST_CELL = 40
/** What the text says in words comes first, where it says as much. */
const WEIGHT = -1
/** A single value, or the largest, seldom stands in the text. */
const PRECISE_WEIGHT = 4

/** What tables say about the terms of a question, put into sentences. */
export const tableStatements = (
  reply: ReplyText,
  inquiry: Inquiry,
  papers: Paper[],
): PaperStatement[] =>
  papers
    .flatMap(itemsOf)
    .filter(({ kind }) => kind === 'table')
    .flatMap((table) => statementsOfTable(reply, inquiry, table))

/** A row or a column. */
type Line = [name: string, values: Value[]]

function statementsOfTable(
  reply: ReplyText,
  { terms, extreme }: Inquiry,
  { number, item, paper }: PaperItem,
): PaperStatement[] {
  const [head = [], ...body] = rowsOf(item.content.html ?? '')
  const names = head.slice(1)
  const isSought = ([name]: Line | Value) =>
    isCell(name) && terms.some((term) => speaksOf(term, name))
  const columns = names
    .map((name, at): Line => [name, body.map((row) => [row[0], row[at + 1]])])
    .filter(isSought)
  const rows = body
    .map((row): Line => [row[0], names.map((name, at) => [name, row[at + 1]])])
    .filter(isSought)
  const crossed = rows.map(([name, values]): Line => [name, values.filter(isSought)])
  const isPrecise = columns.length > 0 && rows.length > 0

  const extremes = (columns.length ? columns : rows).map((line) =>
    tellExtreme(reply, extreme, line),
  )
  const isExtreme = extremes.some(Boolean)
  const lines = isPrecise ? crossed : [...rows, ...columns]
  const texts = isExtreme ? extremes : lines.map((line) => tellValues(reply, line))
  const caption = plainCaption(item)
  const title = reply.in([`Table ${number}, `, `表 ${number}，`])
  return texts.filter(Boolean).map((text) => ({
    text: title + text,
    passage: [caption, ...[head, ...body].map((row) => row.join(' '))].join('\n'),
    heading: `${caption} ${head.join(' ')}`,
    chapter: '',
    opening: '',
    place: 0,
    weight: isExtreme || isPrecise ? PRECISE_WEIGHT : WEIGHT,
    source: { title: paper.title, hash_id: paper.hash_id },
  }))
}

const isCell = (text = ''): boolean =>
  text !== '' && text.length <= LONGEST_CELL && !/[a-z][.。]$/i.test(text)

/** Nothing for a name without values. */
function tellValues(reply: ReplyText, [name, values]: Line): string {
  const list = values
    .filter((value) => value.every(isCell))
    .slice(0, MOST_VALUES)
    .map((value) => value.join(' '))
    .join(reply.in(['; ', '；']))
  return list && `${name}${reply.in([': ', '：'])}${list}`
}

/** Nothing where there are not enough numbers to compare, or nobody asks for the most or the least. */
function tellExtreme(reply: ReplyText, extreme: Extreme | undefined, [name, values]: Line): string {
  const ranked = rankedOf(values.filter((value) => value.every(isCell)))
  if (!extreme || !ranked.length) return ''
  const [best, value] = extreme === 'largest' ? ranked[0] : ranked.at(-1)!
  return reply.in([
    `${name}: ${extreme} in “${best}”, ${value}`,
    `${name}${extreme === 'largest' ? '最大' : '最小'}的是“${best}”，为 ${value}`,
  ])
}
