import { isAboutPaper, isReferences, nameOf } from '../extraction/paperHeadings'
import type { Fact } from './paperFacts'
import type { Paper } from './papers'
import type { Quotable } from './reply'

/** Looks where papers tell such things: in their small print, in sections of their own, and in any sentence. */
export function findFact({ noted, told }: Fact, { reading, statements, title, hash_id }: Paper) {
  const quote = (text: string, passage: string): Quotable => ({
    ...{ text, passage, source: { title, hash_id } },
  })
  const sections = reading.sections.filter(({ heading }) => !isReferences(heading))
  const notedIn = (lines: string[]) =>
    lines.flatMap((line) =>
      notesIn(line).flatMap((note) => {
        const text = noted && note.match(noted)?.join(' ')
        return text ? [quote(text, line)] : []
      }),
    )
  // What stands above the abstract is surely about the paper.
  const end = reading.printed.findIndex((line) => /^\W*(?:abstract|摘\s*要)/i.test(line))
  const notes = [reading.printed.slice(0, Math.max(end, 0)), reading.printed].map(notedIn)
  const found = notes.find(({ length }) => length)
  if (found) return found
  if (!told) return notedIn(sections.flatMap(({ paragraphs }) => paragraphs))
  const own = sections.find(({ heading }) => told.test(nameOf(heading)))
  if (own?.paragraphs.length) return [quote(own.paragraphs[0], own.paragraphs[0])]
  const saying = statements.filter(({ text }) => told.test(text))
  const aside = saying.filter(({ heading }) => isAboutPaper(heading))
  return aside.length ? aside : saying
}

/** Where the next note begins within a line of small print. */
const labels =
  /\s*(?=(?:收稿日期|修回日期|录用日期|基金项目|作者简介|通[讯信]作者|关键词|中图法?分类号|文献标[志识]码|文章编号|引用格式|摘\s*要|abstract|key ?words)\s*[\]】〕]?\s*[:：])/i
/** But not behind the initial of a name. */
const endOfSentence = /(?<=。)|(?<!\b\p{Lu}\.)(?<=\.)\s+(?=\p{Lu})/u
/** Sentences and entries of lists: names and addresses have no verbs. */
const prose =
  /^\s*\[?\d+[\].] |\[[A-Z]\]|\(\d{4}\)|, \d{4}\.$|。.|[，,].*的.*[，,]|\b(?:are|was|were|has|have|been|should|declare)\b/
const LONGEST = 300

/** The notes of a line, without the text that follows them. */
const notesIn = (line: string): string[] =>
  line
    .split(labels)
    .map((note) => note.split(endOfSentence)[0].replace(/^[\s*†]+|[\s;；,，[【〔]+$/g, ''))
    .filter((note) => note.length < LONGEST && !prose.test(note))
