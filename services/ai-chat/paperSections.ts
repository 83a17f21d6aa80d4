import { escapeMarkdown } from '../../render/core/text/escapeMarkdown'
import { withoutNumber } from '../extraction/paperHeadings'
import type { Paper } from './papers'
import type { PaperStatement } from './paperStatements'
import type { ReplyText } from './reply'

const MOST_STATEMENTS = 5

/** The section that a question names in quotes, as in “2.1 Sites and samples”. */
export function sectionNamedIn(question: string, papers: Paper[]): PaperStatement[] {
  const named = /[“"「](.+?)[”"」]/.exec(question)?.[1]
  const isNamed = (heading: string) =>
    named !== undefined && [heading, withoutNumber(heading)].includes(named)
  return papers.flatMap(({ statements }) => statements.filter(({ heading }) => isNamed(heading)))
}

/** The weightiest statements of a section, in the order of its text. */
export function tellSection(reply: ReplyText, section: PaperStatement[]): void {
  const heading = escapeMarkdown(section[0].heading)
  reply.add([`“${heading}” says in the main:`, `“${heading}”一节主要讲了：`])
  const best = section.toSorted((one, other) => other.weight - one.weight).slice(0, MOST_STATEMENTS)
  reply.quote(section.filter((one) => best.includes(one)))
}
