import { escapeMarkdown } from '../../render/core/text/escapeMarkdown'
import { languageOf } from '../writer-ai/sentences'
import type { Fact } from './paperFacts'
import type { ChosenPaper, Paper } from './papers'
import { findFact } from './printedFacts'
import type { ReplyText } from './reply'

const MOST_PAPERS = 10
const MOST_QUOTED = 3

/** Tells facts as the library has them, or as they are printed on the paper. */
export function tellFacts(reply: ReplyText, asked: Fact[], papers: (ChosenPaper | Paper)[]): void {
  for (const paper of papers.slice(0, MOST_PAPERS)) {
    const lines = asked.map((fact) => `- ${tellFact(reply, fact, paper)}`)
    const written = escapeMarkdown(paper.title)
    reply.add([`**${written}**`, `**《${written}》**`])
    reply.add([lines.join('\n'), lines.join('\n')])
  }
  if (papers.length > MOST_PAPERS) {
    reply.add([
      `These are ${MOST_PAPERS} of the ${papers.length} papers chosen.`,
      `所选范围共有 ${papers.length} 篇文献，这里列出前 ${MOST_PAPERS} 篇。`,
    ])
  }
}

function tellFact(reply: ReplyText, fact: Fact, paper: ChosenPaper | Paper): string {
  const name = reply.in(fact.name) + reply.in([': ', '：'])
  const known = fact.read?.(paper.record, reply)
  if (known) return name + escapeMarkdown(known)
  const found = 'reading' in paper ? findFact(fact, paper) : []
  if (!found.length) {
    const isRead = 'reading' in paper && paper.statements.length > 0
    return name + reply.in(isRead ? NOT_IN_PAPER : NOT_IN_RECORD)
  }
  // Chinese papers print most of it in both languages.
  const own = found.filter(({ text }) => languageOf(text) === reply.language)
  const told = new Map((own.length ? own : found).map((one) => [one.text, one]))
  const quotes = [...told.values()]
    .slice(0, MOST_QUOTED)
    .map((one) => `${escapeMarkdown(one.text)} ${reply.cite(one)}`)
    .join(reply.in(['; ', '；']))
  // A note has its name already.
  return /^\W*[\w\p{Script=Han} ]{2,20}[:：]/u.test(quotes) ? quotes : name + quotes
}

const NOT_IN_PAPER = ['The paper doesn’t tell.', '论文里没有写明。'] as const
const NOT_IN_RECORD = [
  'not given in the record that the library keeps',
  '我的文献中的记录没有写明',
] as const
