import type { PaperStatement } from './paperStatements'
import type { ReplyText } from './reply'

/** Says what the abbreviations in a text stand for, and tells whether the papers know any. */
export function tellAbbreviations(
  reply: ReplyText,
  text: string,
  statements: PaperStatement[],
): boolean {
  const list = [...new Set(text.match(/(?<![A-Za-z])[A-Z][A-Z\d]{1,6}(?=s?(?![A-Za-z]))/g))]
    .flatMap((short) => {
      const found = longFormOf(short, statements)
      return found ? [`- ${short}: ${found.long} ${reply.cite(found.statement)}`] : []
    })
    .join('\n')
  if (list) reply.add(['Abbreviations in it:', '其中的缩写：'], [list, list])
  return list !== ''
}

/** "Recurrent neural network (RNN)" or "RNN (recurrent neural network)" somewhere says what RNN means. */
function longFormOf(short: string, statements: PaperStatement[]) {
  const long = String.raw`${short[0]}[\w-]*(?:[ -]\w+){0,${short.length - 1}}`
  const told = [
    String.raw`\b(${long})\s?[(（,，]\s?${short}s?\b`,
    String.raw`\b${short}s?\s?[(（,，:：]\s?(${long})`,
  ].map((pattern) => new RegExp(pattern, 'i'))
  for (const pattern of told) {
    const statement = statements.find(({ passage }) => pattern.test(passage))
    if (statement) return { long: pattern.exec(statement.passage)![1], statement }
  }
  return undefined
}
