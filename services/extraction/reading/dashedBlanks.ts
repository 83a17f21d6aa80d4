import { paragraphOf, type Line, type Paragraph } from '../../pdf/pageText'

/** Some presses store the wide blank behind a number as a dash: "3 -推荐…", "表1 -不同…". */
const dashForBlank = /^((?:[图表] ?)?\d{1,2}) ?-(?=\p{Script=Han}{2})/u

/** Gives headings and captions their blanks again. A single dash may belong to the name of a chemical. */
export function withBlanks(pages: Paragraph[][]): Paragraph[][] {
  const isDashed = ({ lines }: Paragraph) => lines.some(({ text }) => dashForBlank.test(text))
  if (pages.flat().filter(isDashed).length < 3) return pages
  const withBlank = (line: Line): Line => {
    const text = line.text.replace(dashForBlank, '$1 ')
    // What has changed is one piece, so that it can't be read from the old ones again.
    return text === line.text
      ? line
      : { ...line, text, pieces: [{ ...line.pieces[0], ...spanOf(line), text }] }
  }
  return pages.map((paragraphs) =>
    paragraphs.map((one) => (isDashed(one) ? paragraphOf(one.lines.map(withBlank)) : one)),
  )
}

const spanOf = ({ x, end, font, size }: Line) => ({ x, end, font, size })
