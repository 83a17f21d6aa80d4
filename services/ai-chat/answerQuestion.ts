import { escapeMarkdown } from '../../render/core/text/escapeMarkdown'
import { answerSigns, asksForFigure } from '../question/answerSigns'
import { asksForLongForm, tellAbbreviations } from './abbreviations'
import type { Inquiry } from './inquiry'
import { findStatements, type Findings } from './findStatements'
import type { Role } from './paperRoles'
import type { Paper } from './papers'
import { abstractOf, byWeight, type PaperStatement } from './paperStatements'
import { rankByRole } from './rankStatements'
import type { Both, ReplyText } from './reply'
import { tableStatements } from './tableStatements'
import { isNamed } from '../question/terms'

/** A paper is asked for so many sentences at most, and for fewer where there are many. */
const MOST_OF_ONE = 5

/**
 * Answers a question with the sentences of the papers that bear on it. `inquire` has read what it asks; tables are put into
 * sentences too; `findStatements` has all sentences ranked, and tells how sure the best ones are.
 */
export function answerQuestion(reply: ReplyText, inquiry: Inquiry, papers: Paper[], most: number) {
  const { asked, kind, terms } = inquiry
  const isOpen = !terms.some(isNamed)
  if (isOpen && (kind === 'whole' || !(kind || terms.length || answerSigns(asked[0]).length))) {
    tellWhole(reply, papers, most)
    return
  }
  const statements = papers.flatMap((paper) => paper.statements)
  if (asksForLongForm(asked[0])) tellAbbreviations(reply, asked[0], statements)
  const tables = tableStatements(reply, inquiry, papers)
  const findings = findStatements(inquiry, [...statements, ...tables])
  reply.add(introduction(reply, findings))
  quoteByPaper(reply, papers, withTable(findings, asked, tables), most)
}

/** Figures may stand in a table only, whose few words seldom come near to a question. */
function withTable({ found, ranked }: Findings, asked: string[], tables: PaperStatement[]) {
  const first = found.slice(0, MOST_OF_ONE)
  if (!asksForFigure(asked[0]) || first.some((one) => tables.includes(one))) return found
  const table = ranked.find((one) => tables.includes(one))
  return table ? [...first.slice(0, 2), table, ...first.slice(2)] : found
}

/** Says how far the sentences below it answer the question. */
function introduction(reply: ReplyText, { unknown, isSure }: Findings): Both {
  const missing = unknown.map(({ name }) => `“${name}”`).join(reply.in([', ', '、']))
  if (missing) {
    return [
      `I did not find ${missing} in the text. What comes nearest to the question:`,
      `原文中没有找到${missing}。与这个问题最接近的内容：`,
    ]
  }
  return isSure
    ? ['The text says:', '原文是这样说的：']
    : [
        'I am not sure that the text answers this. What comes nearest to it:',
        '不能确定原文是否回答了这个问题。最接近的内容：',
      ]
}

/** What says best what a paper is about. */
const mainPointsOf = (paper: Paper): PaperStatement[] => [
  ...abstractOf(paper.statements).toSorted(byWeight),
  ...bestOf(paper, 'aim'),
  ...bestOf(paper, 'results'),
  ...paper.statements,
]

/** The first one stands in every abstract. */
const parts: [Role, Both][] = [
  ['aim', ['**The aim**', '**研究目的**']],
  ['results', ['**The findings**', '**主要发现**']],
  ['limits', ['**Limitations**', '**局限与不足**']],
]

function tellWhole(reply: ReplyText, papers: Paper[], most: number) {
  if (papers.length > 1) {
    const found = papers.flatMap((paper) => mainPointsOf(paper).slice(0, 2))
    quoteByPaper(reply, papers, found, most)
    return
  }
  const [paper] = papers
  const abstract = abstractOf(paper.statements)
  if (abstract.length) reply.add(['**Abstract**', '**摘要**']).quote(abstract)
  for (const [role, title] of parts.slice(Number(abstract.length > 0))) {
    const best = bestOf(paper, role)
      .filter((statement) => !abstract.includes(statement))
      .slice(0, 2)
    if (best.length) reply.add(title).quote(best)
  }
}

const bestOf = ({ statements }: Paper, role: Role): PaperStatement[] =>
  rankByRole(role, statements).map(({ statement }) => statement)

/** The papers with the best statements first. */
function quoteByPaper(reply: ReplyText, papers: Paper[], ranked: PaperStatement[], most: number) {
  const keys = [...new Set(ranked.map(({ source }) => source.hash_id + source.title))]
  const shown = keys.slice(0, most)
  const count = Math.min(Math.floor(most / shown.length), MOST_OF_ONE)
  for (const key of shown) {
    const own = ranked.filter(({ source }) => source.hash_id + source.title === key)
    const title = escapeMarkdown(own[0].source.title)
    if (papers.length > 1) reply.add([`**${title}**`, `**《${title}》**`])
    reply.quote(own.slice(0, count))
  }
}
