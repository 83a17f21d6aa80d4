import { escapeMarkdown } from '../../render/core/text/escapeMarkdown'
import { languageOf } from '../writer-ai/sentences'
import type { Inquiry } from './inquiry'
import { findStatements } from './findStatements'
import type { Paper } from './papers'
import {
  abstractOf,
  byWeight,
  isConclusion,
  type PaperStatement,
  type Role,
} from './paperStatements'
import type { Both, ReplyText } from './reply'
import { tableStatements } from './tableStatements'
import { subjectsOf, type Term } from './terms'

/** A paper is asked for so many sentences at most, and for fewer where there are many. */
const MOST_OF_ONE = 4
/** Beside what was not found, the rest says little. */
const MOST_OF_REST = 2
/** What papers treat is told of so many. */
const MOST_TREATED = 3
/** Sentences that weigh less say nothing without those around them. */
const LEAST_WEIGHT = -0.5

const names: Record<Role | 'use', Both> = {
  background: ['Background', '研究背景'],
  content: ['Content', '主要内容'],
  aim: ['Aim', '研究目的'],
  method: ['Methods', '研究方法'],
  result: ['Findings', '主要发现'],
  limit: ['Limitations', '局限与未来工作'],
  use: ['What the findings are good for', '研究结果的意义'],
}

/** Answers a question with the sentences of the papers that bear on it. */
export function answerQuestion(reply: ReplyText, inquiry: Inquiry, papers: Paper[], most: number) {
  const { role, terms, hint } = inquiry
  const isNamed = subjectsOf(terms).length > 0
  // "What was the result for women?" asks for one thing among the results.
  const isOnTerms = !role || (role === 'result' && hint !== undefined)
  if (role && role !== 'whole' && !(isOnTerms && isNamed)) {
    answerOnRole(reply, { ...inquiry, role }, papers, most)
  } else if (isNamed || (terms.length && !role)) answerOnTerms(reply, inquiry, papers, most)
  else tellWhole(reply, papers, most)
}

function answerOnTerms(reply: ReplyText, inquiry: Inquiry, papers: Paper[], most: number) {
  const { found, unknown, isApart } = findStatements(inquiry, [
    ...papers.flatMap(({ statements }) => statements),
    ...tableStatements(reply, inquiry, papers),
  ])
  if (!found.length) {
    tellNothing(reply, unknown, papers)
    return
  }
  if (unknown.length) {
    const list = listed(reply, unknown)
    reply.add([
      `Nothing was found on ${list}. What the text says about the rest of the question:`,
      `没有找到关于${list}的内容。与问题其余部分有关的原文：`,
    ])
  } else if (isApart) {
    reply.add([
      'No passage speaks of all this together. What the text says about the parts of the question:',
      '文中没有一处同时谈到这些。分别与问题各部分有关的原文：',
    ])
  } else if (inquiry.hint && !found.some(({ text }) => inquiry.hint!.isIn(text))) {
    reply.add([
      'The text doesn’t say this expressly. What it says about the matter:',
      '文中没有直接说明这一点。谈到它的原文：',
    ])
  } else {
    reply.add(['This is what the text says about it:', '原文中与此直接相关的内容：'])
  }
  quoteByPaper(reply, papers, unknown.length ? found.slice(0, MOST_OF_REST) : found, most)
}

const listed = (reply: ReplyText, terms: Term[]): string =>
  terms.map(({ name }) => `“${name}”`).join(reply.in([', ', '、']))

/** Says that the papers have no answer, and what they speak of instead. */
function tellNothing(reply: ReplyText, unknown: Term[], papers: Paper[]) {
  const list = listed(reply, unknown)
  reply.add([
    `The papers have no passage that bears on this question${list && `; ${list} was not found`}.`,
    `所选文献中没有找到与这个问题有关的段落${list && `：找不到${list}`}。`,
  ])
  if (unknown.some(({ isKnownInBoth }) => !isKnownInBoth) && isForeign(papers, reply)) {
    reply.add([
      'Some of the papers are in another language. Ask with a word as it stands in them.',
      '文献中有另一种语言写成的，而词典里没有其中一些词；用文献原文里的词再问一次，会更准确。',
    ])
  }
  const treated = papers.slice(0, MOST_TREATED).flatMap((paper) => {
    const abstract = abstractOf(paper.statements)
    const aims = bestOf(paper, 'aim')
    const telling = [aims.filter((aim) => abstract.includes(aim)), abstract, aims, paper.statements]
    return telling.flat().slice(0, 1)
  })
  reply.add(['What they do speak of:', '文献谈的是：'])
  quoteByPaper(reply, papers, treated, MOST_TREATED)
}

const isForeign = (papers: Paper[], { language }: ReplyText): boolean =>
  papers.some(({ statements }) => statements.some(({ text }) => languageOf(text) !== language))

function answerOnRole(
  reply: ReplyText,
  inquiry: Inquiry & { role: Role | 'use' },
  papers: Paper[],
  most: number,
) {
  const { role, terms } = inquiry
  const ofRole = papers.flatMap((paper) => bestOf(paper, role))
  const subjects = subjectsOf(terms)
  const { found, unknown, isApart } = findStatements({ terms: subjects }, ofRole)
  const isTold = subjects.length > 0 && found.length > 0 && !unknown.length && !isApart
  // What was asked may be told elsewhere, in other words.
  if (subjects.length && !isTold && role !== 'use') {
    answerOnTerms(reply, inquiry, papers, most)
    return
  }
  const [english, chinese] = names[role]
  if (!ofRole.length) {
    reply.add([
      `The text has no passage that speaks of this expressly (${english.toLowerCase()}).`,
      `原文没有明确谈到${chinese}的段落。`,
    ])
    return
  }
  if (subjects.length && !isTold) {
    const list = listed(reply, subjects)
    reply.add([
      `The discussion doesn't speak of ${list} expressly.`,
      `讨论部分没有专门谈到${list}。`,
    ])
  }
  reply.add([`${english}, in the words of the text:`, `${chinese}，原文是这样说的：`])
  quoteByPaper(reply, papers, isTold ? found : ofRole, most)
}

function tellWhole(reply: ReplyText, papers: Paper[], most: number) {
  if (papers.length > 1) {
    const found = papers.flatMap((paper) => {
      const abstract = abstractOf(paper.statements)
      const telling = [abstract.toSorted(byWeight), bestOf(paper, 'aim'), bestOf(paper, 'result')]
      return telling.flat().slice(0, 2)
    })
    quoteByPaper(reply, papers, found, most)
    return
  }
  const [paper] = papers
  const abstract = abstractOf(paper.statements)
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

function bestOf({ statements }: Paper, role: Role | 'use'): PaperStatement[] {
  if (role !== 'use') {
    return statements
      .filter((statement) => statement.role === role && statement.weight > LEAST_WEIGHT)
      .sort(byWeight)
  }
  const concluding = statements.filter(isConcluding)
  const telling = concluding.length
    ? concluding
    : statements.filter(({ text }) => advising.test(text))
  return telling.toSorted((one, other) => adviceIn(other) - adviceIn(one))
}

/** Papers say at their end what their findings are good for. */
const isConcluding = ({ heading, chapter, role }: PaperStatement): boolean =>
  role !== 'limit' && (isConclusion(heading) || isConclusion(chapter))

const advising =
  /\b(?:should|recommend\w*|implications?|polic(?:y|ies)|practi(?:ce|cal|tioners?)|can help|could help|useful|worth|good reasons?|therefore)\b|建议|应当|应该|启示|意义|有助于|价值|可以为|因此/i
const adviceIn = ({ text, passage, weight }: PaperStatement): number =>
  Number(advising.test(text)) * 2 + Number(advising.test(passage)) + weight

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

/** In the order of the text. */
const inOrder = (papers: Paper[], some: PaperStatement[]): PaperStatement[] =>
  papers.flatMap(({ statements }) => statements.filter((one) => some.includes(one)))
