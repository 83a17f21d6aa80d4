import { plainCaption } from '../extraction/itemNumber'
import type { Extreme } from '../question/answerSigns'
import { speaksOf } from '../question/terms'
import type { Inquiry } from './inquiry'
import { itemsOf, type PaperItem } from './paperItems'
import type { Paper } from './papers'
import type { PaperStatement } from './paperStatements'
import type { ReplyText } from './reply'
import { rankedOf, rowsOf, type Value } from './tableFacts'

const MOST_VALUES = 8
/** A cell that holds more was read from the text around the table. */
const LONGEST_CELL = 40

/** What tables say, row by row and column by column, put into sentences. */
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
  { asked, terms, extreme }: Inquiry,
  { number, item, paper }: PaperItem,
): PaperStatement[] {
  const [head = [], ...body] = rowsOf(item.content.html ?? '')
  const names = head.slice(1)
  const rows = body.map((row): Line => [row[0], names.map((name, at) => [name, row[at + 1]])])
  const columns = names.map((name, at): Line => [name, body.map((row) => [row[0], row[at + 1]])])
  const isSought = ([name]: Line | Value) => terms.some((term) => speaksOf(term, name))
  const compared = columns.some(isSought) ? columns : rows
  const texts = [
    ...[...rows, ...columns].map((line) => tellValues(reply, line, isSought)),
    ...compared.filter(isSought).map((line) => tellExtreme(reply, extreme, line)),
    ...rows
      .filter(([name]) => OWN.test(name) && COMPARES.test(asked[0]))
      .map((row) => tellRanks(reply, row, columns)),
  ]
  const caption = plainCaption(item)
  const title = reply.in([`Table ${number}, `, `表 ${number}，`])
  return texts.filter(Boolean).map((text) => ({
    text: title + text,
    passage: [caption, ...[head, ...body].map((row) => row.join(' '))].join('\n'),
    heading: caption,
    chapter: head.join(' '),
    opening: text,
    weight: 0,
    source: { title: paper.title, hash_id: paper.hash_id },
  }))
}

const isCell = (text = ''): boolean =>
  text !== '' && text.length <= LONGEST_CELL && !/[a-z]\.$|[。，；]/i.test(text)

/** Nothing for a name without values. Of many values, those under a name that is asked for come first. */
function tellValues(
  reply: ReplyText,
  [name, values]: Line,
  isSought: (value: Value) => boolean,
): string {
  const told = values.filter((value) => value.every(isCell))
  if (!isCell(name) || !told.length) return ''
  const first = told.length > MOST_VALUES ? told.filter(isSought) : []
  const list = [...first, ...told.filter((value) => !first.includes(value))]
    .slice(0, MOST_VALUES)
    .map((value) => value.join(' '))
  return `${name}${reply.in([': ', '：'])}${list.join(reply.in(['; ', '；']))}`
}

/** Asks how the authors' own thing does beside others. */
const COMPARES = /\b(?:better|worse|beats?|than)\b|不如|比.{0,12}[好差高低强弱]|优于|输给/i
/** What the authors call their own among what they compare. */
const OWN = /\b(?:ours?|proposed|this (?:work|paper|study))\b|本文|我们/i

/** In which columns a row has the highest or the lowest number of all. */
function tellRanks(reply: ReplyText, [own]: Line, columns: Line[]): string {
  const told = columns.flatMap(([name, values]) => {
    const ranked = rankedOf(values.filter((value) => value.every(isCell)))
    const at = ranked.findIndex(([row]) => row === own)
    const isLast = at > 0 && at === ranked.length - 1
    const rank = at === 0 ? reply.in(['highest', '最高']) : isLast && reply.in(['lowest', '最低'])
    return rank ? [`${name} ${ranked[at][1]} (${rank})`] : []
  })
  return told.length ? `${own}${reply.in([': ', '：'])}${told.join(reply.in(['; ', '；']))}` : ''
}

/** Nothing where there are not enough numbers to compare, or nobody asks for the most or the least. */
function tellExtreme(reply: ReplyText, extreme: Extreme | undefined, [name, values]: Line): string {
  const ranked = rankedOf(values.filter((value) => value.every(isCell)))
  if (!extreme || !ranked.length || !isCell(name)) return ''
  const [best, value] = extreme === 'largest' ? ranked[0] : ranked.at(-1)!
  return reply.in([
    `${name}: ${extreme} in “${best}”, ${value}`,
    `${name}${extreme === 'largest' ? '最大' : '最小'}的是“${best}”，为 ${value}`,
  ])
}
