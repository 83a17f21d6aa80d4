import { escapeMarkdown } from '../../render/core/text/escapeMarkdown'
import { languageOf } from '../writer-ai/sentences'
import type { Inquiry } from './inquiry'
import type { Paper } from './papers'
import { isAbstract, type PaperStatement, type Role } from './paperStatements'
import type { ReplyText } from './reply'
import { findStatements } from './findStatements'

/** A paper is asked for so many sentences at most, and for fewer where there are many. */
const MOST_OF_ONE = 6
/** Sentences that weigh less say nothing without those around them. */
const LEAST_WEIGHT = -0.5

const names: Record<Role, readonly [string, string]> = {
  background: ['Background', '研究背景'],
  content: ['Content', '主要内容'],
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
  const list = unknown.map(({ name }) => `“${name}”`).join(reply.in([', ', '、']))
  if (!found.length) {
    reply.add([
      `The papers have no passage that bears on this question${list && `; ${list} was not found`}.`,
      `所选文献中没有找到与这个问题有关的段落${list && `：找不到${list}`}。`,
    ])
  } else if (unknown.length) {
    reply.add([
      `Nothing was found on ${list}. What the text says about the rest of the question:`,
      `没有找到关于${list}的内容。与问题其余部分有关的原文：`,
    ])
  } else {
    reply.add(['This is what the text says about it:', '原文中与此直接相关的内容：'])
  }
  quoteByPaper(reply, papers, found, most)
  if (unknown.some(({ isKnownInBoth }) => !isKnownInBoth) && isForeign(papers, reply)) {
    reply.add([
      'Some of the papers are in another language. Ask with a word as it stands in them.',
      '文献中有另一种语言写成的，而本地示例服务只认识部分词语的译法；用文献原文里的词再问一次，会更准确。',
    ])
  }
}

const isForeign = (papers: Paper[], { language }: ReplyText): boolean =>
  papers.some(({ statements }) => statements.some(({ text }) => languageOf(text) !== language))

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
    const found = papers.flatMap((paper) => {
      const abstract = paper.statements.filter(({ heading }) => isAbstract(heading))
      const telling = [abstract.toSorted(byWeight), bestOf(paper, 'aim'), bestOf(paper, 'result')]
      return telling.flat().slice(0, 2)
    })
    quoteByPaper(reply, papers, found, most)
    return
  }
  const [paper] = papers
  const abstract = paper.statements.filter(({ heading }) => isAbstract(heading))
  if (abstract.length) reply.add(['**Abstract**', '**摘要**']).quote(abstract)
  for (const role of ['aim', 'method', 'content', 'result', 'limit'] as const) {
    const others = bestOf(paper, role).filter((statement) => !abstract.includes(statement))
    const isTold = abstract.length > 0 && role !== 'result' && role !== 'limit'
    if (isTold || !others.length) continue
    const [english, chinese] = names[role]
    const best = others.slice(0, role === 'result' ? 3 : 2)
    reply.add([`**${english}**`, `**${chinese}**`]).quote(inOrder(papers, best))
  }
}

const byWeight = (one: PaperStatement, other: PaperStatement) => other.weight - one.weight

const bestOf = ({ statements }: Paper, role: Role): PaperStatement[] =>
  statements
    .filter((statement) => statement.role === role && statement.weight > LEAST_WEIGHT)
    .sort(byWeight)

/** The papers with the best statements first; each in the order of its text. */
function quoteByPaper(reply: ReplyText, papers: Paper[], ranked: PaperStatement[], most: number) {
  const sources = [...new Set(ranked.map(({ source }) => source))].slice(0, most)
  const count = Math.min(Math.floor(most / sources.length), MOST_OF_ONE)
  for (const source of sources) {
    const own = ranked.filter((one) => one.source === source).slice(0, count)
    const title = escapeMarkdown(source.title)
    if (papers.length > 1) reply.add([`**${title}**`, `**《${title}》**`])
    reply.quote(inOrder(papers, own))
  }
}

/** In the order of the text. */
const inOrder = (papers: Paper[], some: PaperStatement[]): PaperStatement[] =>
  papers.flatMap(({ statements }) => statements.filter((one) => some.includes(one)))
