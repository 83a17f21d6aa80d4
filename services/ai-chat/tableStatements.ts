import { plainCaption } from '../extraction/itemNumber'
import type { Extreme } from './hints'
import type { Inquiry } from './inquiry'
import { itemsOf, type PaperItem } from './paperItems'
import type { Paper } from './papers'
import type { PaperStatement } from './paperStatements'
import type { ReplyText } from './reply'
import { namedColumns, rowsOf, valueIn } from './tableFacts'
import { isNamed, speaksOf } from './terms'

const MOST_VALUES = 8
/** A cell that holds more was read from the text around the table. */
const LONGEST_CELL = 40
/** What the text says in words comes first, where it says as much. */
const WEIGHT = -1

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

function statementsOfTable(
  reply: ReplyText,
  { terms, extreme }: Inquiry,
  { number, item, paper }: PaperItem,
): PaperStatement[] {
  const [head = [], ...body] = rowsOf(item.content.html ?? '')
  const named = terms.filter(isNamed)
  const isSought = (text: string) =>
    (named.length ? named : terms).some((term) => speaksOf(term, text))
  const columns = [...head.keys()].filter((column) => column > 0 && isCell(head[column]))
  const soughtColumns = columns.filter((column) => isSought(head[column]))
  const soughtRows = body.filter(([name]) => isCell(name) && isSought(name))

  const texts = extreme
    ? namedColumns(head, body)
        .filter((column) => soughtColumns.includes(column))
        .map((column) => tellExtreme(reply, extreme, head[column], body, column))
    : []
  if (!texts.length && soughtRows.length) {
    const shown = soughtColumns.length ? soughtColumns : columns
    const valuesOf = (row: string[]) =>
      shown.flatMap((column) => (isCell(row[column]) ? `${head[column]} ${row[column]}` : []))
    texts.push(...soughtRows.map((row) => tellValues(reply, row[0], valuesOf(row))))
  } else if (!texts.length && body.length <= MOST_VALUES) {
    const valuesOf = (column: number) =>
      body.flatMap((row) => (row[0] && isCell(row[column]) ? `${row[0]} ${row[column]}` : []))
    texts.push(...soughtColumns.map((column) => tellValues(reply, head[column], valuesOf(column))))
  }

  const caption = plainCaption(item)
  const title = reply.in([`Table ${number}`, `表 ${number}`])
  return texts.filter(Boolean).map((text) => ({
    text: `${title}${reply.in([', ', '，'])}${text}`,
    passage: [caption, ...[head, ...body].map((row) => row.join(' '))].join('\n'),
    heading: `${caption} ${head.join(' ')}`,
    chapter: '',
    role: 'result',
    weight: WEIGHT,
    source: { title: paper.title, hash_id: paper.hash_id },
  }))
}

const isCell = (text = ''): boolean => text !== '' && text.length <= LONGEST_CELL

/** Nothing for a name without values. */
function tellValues(reply: ReplyText, name: string, values: string[]): string {
  const list = values.slice(0, MOST_VALUES).join(reply.in(['; ', '；']))
  return list && `${name}${reply.in([': ', '：'])}${list}`
}

function tellExtreme(
  reply: ReplyText,
  extreme: Extreme,
  name: string,
  body: string[][],
  column: number,
): string {
  const ranked = body
    .filter((row) => row[0] && !Number.isNaN(valueIn(row[column])))
    .toSorted((one, other) => valueIn(other[column]) - valueIn(one[column]))
  const best = extreme === 'largest' ? ranked[0] : ranked.at(-1)!
  return reply.in([
    `${name}: ${extreme} in “${best[0]}”, ${best[column]}`,
    `${name}${extreme === 'largest' ? '最大' : '最小'}的是“${best[0]}”，为 ${best[column]}`,
  ])
}
