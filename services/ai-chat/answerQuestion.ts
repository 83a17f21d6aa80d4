import type { Inquiry, Term } from './inquiry'
import type { Paper } from './papers'
import type { PaperStatement, Role } from './paperStatements'
import type { ReplyText } from './reply'
import { findStatements } from './findStatements'

/** A paper is asked for so many sentences at most, and fewer where there are many papers. */
const MOST_OF_ONE = 6
const LEAST_OF_ONE = 2

const names: Record<Role, readonly [string, string]> = {
  background: ['Background', '研究背景'],
  aim: ['Aim', '研究目的'],
  method: ['Methods', '研究方法'],
  result: ['Findings', '主要发现'],
  limit: ['Limitations', '局限与未来工作'],
}

/** Answers a question with the sentences of the papers that bear on it. */
export function answerQuestion(reply: ReplyText, inquiry: Inquiry, papers: Paper[], most: number) {
  const { role, terms } = inquiry
  if (terms.length) answerOnTerms(reply, inquiry, papers, most)
  else if (role && role !== 'whole') answerOnRole(reply, role, papers, most)
  else tellWhole(reply, papers, most)
}

function answerOnTerms(reply: ReplyText, inquiry: Inquiry, papers: Paper[], most: number) {
  const { found, unknown } = findStatements(
    inquiry,
    papers.flatMap(({ statements }) => statements),
  )
  if (found.length) {
    reply.add(['This is what the text says about it:', '原文中与此直接相关的内容：'])
    quoteByPaper(reply, papers, found, most)
  }
  tellUnknown(reply, unknown, papers, found.length > 0)
}

function tellUnknown(reply: ReplyText, unknown: Term[], papers: Paper[], hasFound: boolean) {
  if (!unknown.length && hasFound) return
  const list = unknown.map(({ name }) => `“${name}”`).join('、')
  const isForeign = papers.some(({ statements }) =>
    statements.some(({ text }) => /\p{Script=Han}/u.test(text) !== (reply.language === 'zh')),
  )
  const mayBeForeign = isForeign && unknown.some(({ isKnownInBoth }) => !isKnownInBoth)
  if (!hasFound) {
    reply.add([
      `The chosen papers have no passage that bears on this question${list && `: ${list} was not found`}.`,
      `所选文献中没有找到与这个问题有关的段落${list && `：找不到${list}`}。`,
    ])
  } else {
    reply.add([`Nothing was found on ${list}.`, `没有找到关于${list}的内容。`])
  }
  if (mayBeForeign) {
    reply.add([
      'Some of the papers are in another language. Ask with a word as it stands in them.',
      '文献中有另一种语言写成的，而本地示例服务只认识部分词语的译法；用文献原文里的词再问一次，会更准确。',
    ])
  }
}

function answerOnRole(reply: ReplyText, role: Role, papers: Paper[], most: number) {
  const found = papers.flatMap((paper) => bestOf(paper, role))
  if (!found.length) {
    const [english, chinese] = names[role]
    reply.add([
      `The text has no passage that speaks of this expressly (${english.toLowerCase()}).`,
      `原文没有明确谈到${chinese}的段落。`,
    ])
    return
  }
  reply.add([`${names[role][0]}, in the words of the text:`, `${names[role][1]}，原文是这样说的：`])
  quoteByPaper(reply, papers, found, most)
}

function tellWhole(reply: ReplyText, papers: Paper[], most: number) {
  if (papers.length > 1) {
    const found = papers.flatMap((paper) => [
      ...bestOf(paper, 'aim').slice(0, 1),
      ...bestOf(paper, 'result').slice(0, 2),
    ])
    quoteByPaper(reply, papers, found, most)
    return
  }
  for (const role of ['aim', 'method', 'result', 'limit'] as const) {
    const found = bestOf(papers[0], role).slice(0, role === 'result' ? 3 : 2)
    if (!found.length) continue
    const [english, chinese] = names[role]
    reply.add([`**${english}**`, `**${chinese}**`]).quote(inOrder(papers[0], found))
  }
}

const bestOf = ({ statements }: Paper, role: Role): PaperStatement[] =>
  statements
    .filter((statement) => statement.role === role)
    .sort((one, other) => other.weight - one.weight)

/** The best statements of each paper, in the order of its text. */
function quoteByPaper(reply: ReplyText, papers: Paper[], ranked: PaperStatement[], most: number) {
  const speaking = papers.filter(({ statements }) => ranked.some((one) => statements.includes(one)))
  const share = Math.floor(most / speaking.length)
  const count = Math.min(Math.max(share, LEAST_OF_ONE), MOST_OF_ONE)
  for (const paper of speaking.slice(0, Math.ceil(most / LEAST_OF_ONE))) {
    const own = ranked.filter((one) => paper.statements.includes(one)).slice(0, count)
    if (papers.length > 1) reply.add([`**${paper.title}**`, `**《${paper.title}》**`])
    reply.quote(inOrder(paper, own))
  }
}

const inOrder = ({ statements }: Paper, some: PaperStatement[]): PaperStatement[] =>
  some.toSorted((one, other) => statements.indexOf(one) - statements.indexOf(other))
