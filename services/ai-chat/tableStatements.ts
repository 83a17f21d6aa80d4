import { plainCaption } from '../extraction/itemNumber'
import { speaksOf } from '../question/terms'
import type { Inquiry } from './inquiry'
import { itemsOf, type PaperItem } from './paperItems'
import type { Paper } from './papers'
import type { PaperStatement } from './paperStatements'
import type { ReplyText } from './reply'
import { extremesOf, rowsOf, type Line, type Value } from './tableFacts'

const MOST_VALUES = 8
/** A cell that holds more was read from the text around the table. */
const LONGEST_CELL = 40
/** What compares a whole column answers better than one of its values. */
const COMPARED = 25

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

/** Asks what has the most or the least of something, or does better than others. */
const COMPARES =
  /最|\b(?:most|least|best|worst|better|worse|beats?|than|\w{3,}est)\b|不如|比.{0,12}[好差高低强弱]|优于|输给/i

function statementsOfTable(
  reply: ReplyText,
  { asked, terms }: Inquiry,
  { number, item, paper }: PaperItem,
): PaperStatement[] {
  const [head = [], ...body] = rowsOf(item.content.html ?? '')
  const names = head.slice(1)
  const rows = body.map((row): Line => [row[0], names.map((name, at) => [name, row[at + 1]])])
  const columns = names.map((name, at): Line => [name, body.map((row) => [row[0], row[at + 1]])])
  const isSought = ([name]: Line | Value) => terms.some((term) => speaksOf(term, name))
  const texts = [...rows, ...columns].map((line) => tellValues(reply, line, isSought))
  const tellExtremes = (lines: Line[]) =>
    lines
      .filter(([name]) => isCell(name))
      .flatMap(extremesOf)
      .map((one) => reply.in(one))
      .join(reply.in(['; ', '；']))
  const isComparing = COMPARES.test(asked[0])
  const sought = [columns, rows].map((lines) => lines.filter(isSought)).find(({ length }) => length)
  const comparison = isComparing ? tellExtremes(sought ?? columns) : ''
  const caption = plainCaption(item)
  const title = reply.in([`Table ${number}, `, `表 ${number}，`])
  return [...texts, comparison].filter(Boolean).map((text) => ({
    text: title + text,
    passage: [caption, ...[head, ...body].map((row) => row.join(' '))].join('\n'),
    heading: caption,
    chapter: head.join(' '),
    opening: text,
    weight: sought && text === comparison ? COMPARED : 0,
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
