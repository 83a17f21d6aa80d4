/** Columns as wide as what they hold needs them. Word processors and TeX don't find that out by themselves. */

/** Half a Chinese character each, in a line of a manuscript. */
const LINE = 74
/** What a cell's edges take of it. */
const EDGES = 2
/** The width of the text in pixels, of which 96 are an inch. */
const LINE_PIXELS = 600

/** What must not be broken: a word, or so many Chinese characters. */
const WORD = /[\u2e80-\uffef]{1,4}|[^\s\u2e80-\uffef]+/g

const widthOf = (text: string): number =>
  Array.from(text).reduce((width, sign) => width + (sign >= '\u2e80' ? 2 : 1), 0)

const widest = (texts: string[]): number => Math.max(...texts.map(widthOf), 1)

/** The share of each column in the width of a table, whose rows are given as text. */
export function columnShares(rows: string[][]): number[] {
  const columns = rows[0].map((_, column) => rows.map((row) => row[column] ?? ''))
  const texts = columns.map(widest)
  const widths = columns.map((cells) => widest(cells.flatMap((text) => text.match(WORD) ?? [])))
  const sum = () => widths.reduce((sum, width) => sum + width + EDGES, 0)
  // What is left goes to where the most lines are, which makes the rows as low as they can be.
  while (sum() < LINE) {
    const lines = texts.map((text, column) => text / widths[column])
    widths[lines.indexOf(Math.max(...lines))]++
  }
  return widths.map((width) => (width + EDGES) / sum())
}

/** Says in the HTML how wide the columns are. Tables that say so themselves, or join cells, stay as they are. */
export const withColumnWidths = (html: string): string =>
  html.replace(/<table\b[^>]*>(?:(?!<\/table>)[^])*/g, (table) => {
    if (/<(?:table[^]*<table|col)\b|(?:col|row)span/.test(table)) return table
    const rows = table.split(/<tr\b/).slice(1).map(cellsIn)
    if (!rows[0]?.length) return table
    const columns = columnShares(rows).map(
      (share) => `<col width="${Math.round(share * LINE_PIXELS)}">`,
    )
    return table.replace(/^<table\b[^>]*>/, `$&<colgroup>${columns.join('')}</colgroup>`)
  })

const cellsIn = (row: string): string[] =>
  Array.from(row.matchAll(/<t[hd]\b[^>]*>([^]*?)<\/t[hd]>/g), ([, cell]) =>
    cell.replace(/<[^>]+>/g, ''),
  )
