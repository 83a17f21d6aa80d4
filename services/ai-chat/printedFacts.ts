import { isAboutPaper, isReferences, nameOf } from '../extraction/paperHeadings'
import { sentencesIn } from '../extraction/statements'
import { facts, type Fact } from './paperFacts'
import type { Paper } from './papers'
import type { Quotable } from './reply'

/** What a paper tells of itself, with the line in which it stands. */
type Note = [text: string, line: string]

/** Looks where papers tell such things: in notes with names, in sections of their own, above the text, anywhere. */
export function findFact(fact: Fact, { reading, printed, statements, title, hash_id }: Paper) {
  const { label, front, heading, told } = fact
  const sections = reading.sections.filter(({ heading }) => !isReferences(heading))
  const lines = [...printed, ...sections.flatMap(({ paragraphs }) => paragraphs)]
  const quote = ([text, passage]: Note): Quotable => ({ text, passage, source: { title, hash_id } })

  const notes = label ? notesIn(lines, label) : []
  if (notes.length) return notes.map(quote)
  const own = heading && sections.find((section) => heading.test(nameOf(section.heading)))
  if (own?.paragraphs.length) return [quote([own.paragraphs[0], own.paragraphs[0]])]
  if (front) {
    const end = lines.findIndex((line) => textBegins.test(line))
    const above = frontLines(fact, lines.slice(0, Math.max(end, 0)))
    const found = above.length ? above : frontLines(fact, printed)
    if (found.length) return found.map(quote)
  }
  if (!told) return []
  const saying = statements.filter(({ text }) => told.test(text))
  const aside = saying.filter(({ heading }) => isAboutPaper(heading))
  if (saying.length) return aside.length ? aside : saying
  // Small print is full of addresses of other works.
  return (label ? lines : lines.slice(printed.length)).flatMap((line) =>
    sentencesIn(line).flatMap((text) => (told.test(text) ? quote([text, line]) : [])),
  )
}

/** What stands above it is about the paper. */
const textBegins = /^\W*(?:abstract|summary|introduction|摘\s*要|引\s*言)/i

function frontLines({ front, label }: Fact, lines: string[]): Note[] {
  const others = otherNotes(label)
  return lines.flatMap((line): Note[] => {
    const text = line.match(front!)?.join(' ')
    return text && !isProse(text) && !others.test(text) ? [[text, line]] : []
  })
}

const LONGEST_LINE = 500
/** Sentences and entries of lists; names and addresses have no verbs. */
const isProse = (line: string): boolean =>
  line.length > LONGEST_LINE ||
  /^\s*\[?\d+[\].] |\[[A-Z]\]|[,，] ?\d{4}[,，] ?\d+ ?[(（]|\(\d{4}\)|, \d{4}\.$|。.|[，,].*的.*[，,]|\b(?:are|was|were|has|have|been|should|declare)\b/.test(
    line,
  )

/** What begins alike is the same note, read twice. */
const SAME = 20

/** Notes that begin with a label. Each ends with its sentence, or where the next one begins. */
function notesIn(lines: string[], label: string): Note[] {
  const begin = labelled(label)
  const next = otherNotes(label)
  const found = new Map<string, Note>()
  for (const [index, line] of lines.entries()) {
    const [announced = ''] = begin.exec(line) ?? []
    if (!announced) continue
    // Some stand in a line of their own, above what they announce, and some behind a name.
    const isAlone = line.endsWith(announced)
    const whole = isAlone ? `${line} ${lines[index + 1] ?? ''}` : line
    const at = whole.indexOf(announced)
    const behind = whole.slice(at + announced.length)
    const name = /^[)）]/.test(behind) ? /[^。；;.]*$/.exec(whole.slice(0, at))![0] : ''
    const value = behind.slice(0, next.exec(behind)?.index).split(endOfSentence)[0]
    const text = `${name}${announced}${value}`.replace(/[\s;；,，[【〔]+$/, '')
    if (/\p{L}{2}|\d/u.test(value)) found.set(text.replace(/\s/g, '').slice(0, SAME), [text, whole])
  }
  return [...found.values()]
}

/** But not behind the initial of a name. */
const endOfSentence = /(?<=。)|(?<!\b\p{Lu}\.)(?<=\.)\s+(?=\p{Lu})/u

/** Where other notes begin. */
const otherLabels =
  '中图法?分类号|分类号|文献标[志识]码|文章编号|引用格式|作者简介|摘\\s*要|abstract|CLC|本文责任编委|recommended by|citation'

/** Finds the beginning of any note but one. */
const otherNotes = (label = ''): RegExp =>
  labelled(
    [
      ...facts.flatMap((fact) => (fact.label === label ? [] : (fact.label ?? []))),
      otherLabels,
    ].join('|'),
  )

/** In running text, the names of notes are words as any other. */
const labelled = (names: string): RegExp =>
  new RegExp(
    String.raw`(?<=^\P{L}{0,4})(?:${names})(?!\p{Script=Han})|(?<![A-Za-z])(?:${names})(?=\s*[\]】〕:：—]|(?<=\p{Script=Han})[A-Z\d])`,
    'iu',
  )

/** Whether a text has the name of a fact already. */
export const beginsNote = ({ label }: Fact, text: string): boolean =>
  label !== undefined && labelled(label).test(text)
