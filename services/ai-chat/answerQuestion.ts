import { escapeMarkdown } from '../../render/core/text/escapeMarkdown'
import { languageOf } from '../writer-ai/sentences'
import type { Inquiry } from './inquiry'
import { findStatements, type Findings } from './findStatements'
import { fitOf, type Role } from './paperRoles'
import type { Paper } from './papers'
import { abstractOf, byWeight, type PaperStatement } from './paperStatements'
import type { Both, ReplyText } from './reply'
import { tableStatements } from './tableStatements'
import { isNamed, type Term } from '../question/terms'

/** A paper is asked for so many sentences at most, and for fewer where there are many. */
const MOST_OF_ONE = 3
/** Findings, limits and aims are more than one. */
const MOST_OF_ROLE = 5
/** What only comes near an answer says little. */
const MOST_OF_REST = 2
/** Sentences that weigh less say nothing without those around them. */
const LEAST_WEIGHT = -0.5

/** Answers a question with the sentences of the papers that bear on it. */
export function answerQuestion(reply: ReplyText, inquiry: Inquiry, papers: Paper[], most: number) {
  const { role, terms, sign } = inquiry
  const isOpen = !terms.some(isNamed)
  if (isOpen && (role === 'whole' || !(role || sign || terms.length))) {
    tellWhole(reply, papers, most)
    return
  }
  const findings = findStatements(inquiry, [
    ...papers.flatMap(({ statements }) => statements),
    ...tableStatements(reply, inquiry, papers),
  ])
  const { found, unknown, isAnswer } = findings
  if (!found.length) {
    tellNothing(reply, inquiry, unknown, papers)
    return
  }
  reply.add(introduction(reply, findings))
  const isWhole = isAnswer && !unknown.length
  quoteByPaper(
    reply,
    papers,
    isWhole ? found : found.slice(0, MOST_OF_REST),
    most,
    role ? MOST_OF_ROLE : MOST_OF_ONE,
  )
  if (unknown.length) tellForeign(reply, papers)
}

/** Says how far the sentences below it answer the question. */
function introduction(reply: ReplyText, { unknown, isAnswer }: Findings): Both {
  const missing = listed(reply, unknown)
  if (missing) {
    return [
      `I did not find ${missing} in the text. On the rest of the question it says:`,
      `原文中没有找到${missing}。关于问题的其余部分，原文说：`,
    ]
  }
  return isAnswer
    ? ['The text says:', '原文是这样说的：']
    : [
        'The text doesn’t answer this directly. What comes nearest to it:',
        '原文没有直接回答这个问题。最接近的内容：',
      ]
}

const listed = (reply: ReplyText, terms: Term[]): string =>
  terms.map(({ name }) => `“${name}”`).join(reply.in([', ', '、']))

/** Says that the papers have no answer. Where they know nothing that is asked for, also what they are about. */
function tellNothing(reply: ReplyText, { terms }: Inquiry, unknown: Term[], papers: Paper[]) {
  const list = listed(reply, unknown)
  if (!list) {
    reply.add([
      'I found no passage on this in the text. It may stand there in other words.',
      '原文中没有找到谈到这一点的段落；也许原文用了别的说法。',
    ])
    return
  }
  reply.add([`I did not find ${list} in the text.`, `原文中没有找到${list}。`])
  tellForeign(reply, papers)
  if (papers.length > 1 || unknown.length < terms.filter(isNamed).length) return
  reply.add(['It is about this:', '它讲的是：']).quote(mainPointsOf(papers[0]).slice(0, 1))
}

/** What was not found may have a name there that no dictionary has. */
function tellForeign(reply: ReplyText, papers: Paper[]) {
  const isForeign = ({ text }: PaperStatement) => languageOf(text) !== reply.language
  if (!papers.some(({ statements }) => statements.some(isForeign))) return
  reply.add([
    'Some of the papers are in another language. Ask with a word as it stands in them.',
    '文献中有用另一种语言写成的；用原文里的词再问一次，会更准确。',
  ])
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
  statements
    .filter((statement) => fitOf(role, statement) >= 0.7 && statement.weight > LEAST_WEIGHT)
    .sort(byWeight)

/** The papers with the best statements first. */
function quoteByPaper(
  reply: ReplyText,
  papers: Paper[],
  ranked: PaperStatement[],
  most: number,
  mostOfOne = MOST_OF_ONE,
) {
  const keys = [...new Set(ranked.map(({ source }) => source.hash_id + source.title))]
  const shown = keys.slice(0, most)
  const count = Math.min(Math.floor(most / shown.length), mostOfOne)
  for (const key of shown) {
    const own = ranked.filter(({ source }) => source.hash_id + source.title === key)
    const title = escapeMarkdown(own[0].source.title)
    if (papers.length > 1) reply.add([`**${title}**`, `**《${title}》**`])
    reply.quote(own.slice(0, count))
  }
}
