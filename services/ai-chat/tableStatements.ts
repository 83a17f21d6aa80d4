import { plainCaption } from '../extraction/itemNumber'
import type { Inquiry } from './inquiry'
import { itemsOf, type PaperItem } from './paperItems'
import type { Paper } from './papers'
import type { PaperStatement } from './paperStatements'
import type { ReplyText } from './reply'
import { namedColumns, rowsOf, valueIn } from './tableFacts'

const MOST_VALUES = 8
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
  const caption = plainCaption(item)
  const isSought = (text = '') => terms.some(({ pattern }) => pattern.test(text))
  const columns = head.flatMap((name, column) => (column > 0 && name ? [column] : []))
  const sought = columns.filter((column) => isSought(head[column]))
  const table = reply.in([`Table ${number}`, `表 ${number}`])
  const colon = reply.in([': ', '：'])
  const listed = (values: string[]) => values.join(reply.in(['; ', '；']))

  const extremes = namedColumns(head, body)
    .filter((column) => extreme && sought.includes(column))
    .map((column) => {
      const ranked = body
        .filter((row) => row[0] && !Number.isNaN(valueIn(row[column])))
        .toSorted((one, other) => valueIn(other[column]) - valueIn(one[column]))
      const best = extreme === 'largest' ? ranked[0] : ranked.at(-1)!
      const [name, value] = [head[column], best[column]]
      return reply.in([
        `${table}: ${name} is ${extreme} for “${best[0]}”, ${value}`,
        `${table}：${name}${extreme === 'largest' ? '最大' : '最小'}的是“${best[0]}”，为 ${value}`,
      ])
    })
  const rows = body
    .filter(([name]) => isSought(name))
    .map((row) => {
      const shown = (sought.length ? sought : columns).filter((column) => row[column])
      const values = shown.slice(0, MOST_VALUES).map((column) => `${head[column]} ${row[column]}`)
      return `${table}${reply.in([', ', '，'])}${row[0]}${colon}${listed(values)}`
    })
  const wholeColumns = sought
    .filter(() => body.length <= MOST_VALUES)
    .map((column) => {
      const values = body.filter((row) => row[0] && row[column])
      const list = listed(values.map((row) => `${row[0]} ${row[column]}`))
      return `${table}${reply.in([', ', '，'])}${head[column]}${colon}${list}`
    })
  const found = [extremes, rows, wholeColumns].find(({ length }) => length) ?? []
  return found.map((text) => ({
    text,
    passage: [caption, head.join(' '), ...body.map((row) => row.join(' '))].join('\n'),
    heading: `${caption} ${head.join(' ')}`,
    chapter: '',
    role: 'result',
    weight: WEIGHT,
    source: { title: paper.title, hash_id: paper.hash_id },
  }))
}
