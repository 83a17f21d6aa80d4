import { decodeHTML } from 'entities'
import type { Both } from './reply'

const MOST_COLUMNS = 8

/** The cells of an HTML table, row by row. A cell that spans several columns stands in each of them. */
export function rowsOf(html: string): string[][] {
  return html
    .split(/<tr\b/i)
    .slice(1)
    .map((row) =>
      [...row.matchAll(/<t[hd]\b([^>]*)>([^]*?)(?=<\/t[hd]>|<t[hd]\b|$)/gi)].flatMap(
        ([, attributes, content]) => {
          const span = Number(/colspan="?(\d+)/i.exec(attributes)?.[1] ?? 1)
          const text = decodeHTML(content.replace(/<[^>]*>/g, ' ')).replace(/\s+/g, ' ')
          return new Array<string>(Math.min(span, MOST_COLUMNS)).fill(text.trim())
        },
      ),
    )
    .filter(({ length }) => length)
}

/** What can be read off a table: its size and what stands out in its columns of numbers. */
export function factsOfTable(rows: string[][]): Both[] {
  const [head, ...body] = rows
  if (!body.length) return []
  const names = head.filter(Boolean).join('、')
  const size: Both = [
    `It has ${body.length} rows below the head and ${head.length} columns: ${names}.`,
    `表头以下共 ${body.length} 行、${head.length} 列：${names}。`,
  ]
  const extremes = head.slice(0, MOST_COLUMNS).flatMap((name, column): Both[] => {
    const values = body.map((row) => ({ row: row[0], value: valueIn(row[column]) }))
    const numbers = values.filter(({ value }) => !Number.isNaN(value))
    if (!column || !name || numbers.length < 2 || numbers.length < body.length / 2) return []
    const [lowest, ...others] = numbers.toSorted((one, other) => one.value - other.value)
    const highest = others.at(-1)!
    if (lowest.value === highest.value) {
      return [[`${name}: ${lowest.value} throughout`, `${name}：均为 ${lowest.value}`]]
    }
    return [
      [
        `${name}: largest in “${highest.row}” (${highest.value}), smallest in “${lowest.row}” (${lowest.value})`,
        `${name}：“${highest.row}”最大（${highest.value}），“${lowest.row}”最小（${lowest.value}）`,
      ],
    ]
  })
  return [size, ...extremes]
}

/** The number with which a cell begins: "4.1 ± 0.3" counts as 4.1. */
const valueIn = (cell = ''): number =>
  /^[<>≤≥~≈]?\s*[-−–]?\s*\d/.test(cell)
    ? Number.parseFloat(
        cell
          .replace(/^[<>≤≥~≈]\s*/, '')
          .replace(/^[−–]\s*/, '-')
          .replaceAll(',', ''),
      )
    : Number.NaN
