import { answerQuestion } from './answerQuestion'
import type { Question } from './chatSessions'
import { withoutTag } from './formulaParts'
import type { Inquiry } from './inquiry'
import { itemNamedIn, itemsOf, type PaperItem } from './paperItems'
import type { Paper } from './papers'
import type { ReplyText } from './reply'
import { sectionNamedIn, tellSection } from './paperSections'
import { tellFormula, tellItem, tellTable } from './tellItem'
import { explainPassage, markedText, tellMainPoints } from './tellPassage'

/** What is asked for, as clients number it. */
export const ChatType = {
  question: 0,
  overview: 1,
  explanation: 2,
  formula: 3,
  table: 4,
  picture: 5,
}

export interface Asked {
  question: Question
  inquiry: Inquiry
  papers: Paper[]
  /** What the picture shows that came with the question, where that is known. */
  shown?: PaperItem
  /** How many passages may be cited. */
  most: number
}

/** Writes the kind of reply that a question asks for. */
export function composeReply(reply: ReplyText, asked: Asked): void {
  const { question, papers, shown } = asked
  const { content, chat_type } = question
  const isAsked = ({ item: { content: own } }: PaperItem) =>
    chat_type === ChatType.table ? own.html === content : isSameFormula(own.math_content, content)
  const item = shown ?? papers.flatMap(itemsOf).find(isAsked)
  if (chat_type === ChatType.overview) tellMainPoints(reply, markedText(content), papers)
  else if (chat_type === ChatType.explanation) explainPassage(reply, markedText(content), papers)
  else if (item) tellItem(reply, item)
  else if (chat_type === ChatType.formula) tellFormula(reply, content, papers)
  else if (chat_type === ChatType.table) tellTable(reply, content)
  else if (chat_type === ChatType.picture) reply.add([content, content])
  else answerTyped(reply, asked)
}

const isSameFormula = (one: string | undefined, other: string): boolean =>
  one !== undefined && plain(one) === plain(other)
const plain = (latex: string): string => withoutTag(latex).replace(/\s+/g, '')

function answerTyped(reply: ReplyText, { question, inquiry, papers, most }: Asked): void {
  const item = itemNamedIn(question.content, papers)
  const section = sectionNamedIn(question.content, papers)
  if (item) tellItem(reply, item)
  else if (section.length) tellSection(reply, section)
  else answerQuestion(reply, inquiry, papers, most)
}
