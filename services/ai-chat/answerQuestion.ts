import { escapeMarkdown } from '../../render/core/text/escapeMarkdown'
import { isAbstract } from '../extraction/paperHeadings'
import { findPassages } from './findPassages'
import type { Inquiry } from './inquiry'
import type { Paper } from './papers'
import { abstractOf, byWeight, type PaperStatement } from './paperStatements'
import type { Both, ReplyText } from './reply'
import { tableStatements } from './tableStatements'
import { wishes, type Wish } from './wishes'

/** Quotes the passages of the papers that come nearest to a question, each with its section. */
export function answerQuestion(reply: ReplyText, inquiry: Inquiry, papers: Paper[]): void {
  const { words, wish } = inquiry
  if (!words.size && !wish) {
    if (papers.length > 1) papers.forEach((paper) => tellInShort(reply, paper))
    else tellWhole(reply, papers[0])
    return
  }
  const statements = papers.flatMap((paper) => [
    ...paper.statements,
    ...(words.size ? tableStatements(reply, paper) : []),
  ])
  reply.add(['The passages that are nearest to this:', '原文中与此最相关的段落：'])
  const passages = findPassages(inquiry, statements)
  // Those of one section stand together, where the best of them stands.
  const headings = passages.map(([{ heading }]) => heading)
  const placeOf = ([{ heading }]: PaperStatement[]) => headings.indexOf(heading)
  const sorted = passages.toSorted((one, other) => placeOf(one) - placeOf(other))
  reply.quote(sorted.flat(), ({ heading, source }) =>
    [
      ...(papers.length > 1 ? [source.title] : []),
      isAbstract(heading) ? reply.in(['Abstract', '摘要']) : heading,
    ].join(' · '),
  )
}

function tellInShort(reply: ReplyText, { title, statements }: Paper): void {
  const abstract = abstractOf(statements)
  const best = (abstract.length ? abstract : statements).toSorted(byWeight).slice(0, 2)
  if (!best.length) return
  const written = escapeMarkdown(title)
  reply.add([`**${written}**`, `**《${written}》**`]).quote(best)
}

/** What weighs less leans on its neighbours, or tells of other works. */
const BY_ITSELF = -2

/** What a summary tells beside the abstract. */
const parts: [Wish, Both][] = [
  [wishes.results, ['**The findings**', '**主要发现**']],
  [wishes.limits, ['**Limitations**', '**局限与不足**']],
]

function tellWhole(reply: ReplyText, { statements }: Paper): void {
  const abstract = abstractOf(statements)
  if (abstract.length) reply.add(['**Abstract**', '**摘要**']).quote(abstract)
  for (const [wish, title] of parts) {
    const telling = statements.filter(
      (one) => !abstract.includes(one) && wish.told.test(one.text) && one.weight > BY_ITSELF,
    )
    const best = findPassages({ words: new Map(), wish }, telling, 2).flat()
    if (best.length) reply.add(title).quote(best)
  }
}
