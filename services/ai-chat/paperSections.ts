import { escapeMarkdown } from '../../render/core/text/escapeMarkdown'
import { isAboutPaper, nameOf, withoutNumber } from '../extraction/paperHeadings'
import { kindIn } from '../question/kinds'
import { termsIn } from '../question/terms'
import type { Paper } from './papers'
import type { PaperStatement } from './paperStatements'
import type { ReplyText } from './reply'

const MOST_STATEMENTS = 5

/** What the usual sections are called. */
const usualNames = [
  'abstract|summary|摘要',
  'introduction|引言|前言|绪论',
  'related work|literature review|相关工作|文献综述',
  'background|背景',
  'methods?|methodology|方法',
  'results?|findings|结果',
  'discussion|讨论',
  'conclusions?|结论|结语|结束语|总结|小结',
]
const usual = usualNames.join('|')

const numerals = '一二三四五六七八九十'
const numbers = [
  /第\s*([\d.]+|[一二三四五六七八九十]+)\s*(?:小节|章节|部分|[章节])/,
  /(\d+(?:\.\d+)+)\s*[章节]/,
  /\b(?:section|chapter|part|§)\s*(\d+(?:\.\d+)*)/i,
]
const quoted = /[“"「](.+?)[”"」](?:\s*(?:section|chapter|这?[一个]?[章节部]分?))?/
/** Of what most papers have. A method is more often what was done than where it is told. */
const usualParts = [
  String.raw`(?<=\b(?:in|does|of|summari[sz]e) the )(?!method\b)(${usual})\b`,
  `(${usual})(?: section| chapter|部分|[这那一]?[章节]|[中里])`,
  String.raw`(?<=(?:总结|概[括述]|归纳)(?:一下)?)(${usual})(?=[\s。？?]*$)`,
].map((part) => new RegExp(part, 'i'))
const otherParts = [
  /\bthe ([\w -]{3,60}?) (?:section|chapter)\b/i,
  /(?:(?:总结|概[括述]|归纳|介绍|讲讲|解释)(?:一下)?)?((?:(?![哪几这那])[^，。？?\s]){2,20}?)(?:[这那]?一?小?[章节]|部分)/,
]

/** A section as a question names it, by its number or by words of its heading. */
export interface NamedSection {
  /** The words of the question that name it. */
  text: string
  name: string
  number: string
  /** Nothing else can be meant; findings are also told where no section is called so. */
  isSure: boolean
}

export function sectionNamedIn(question: string): NamedSection | undefined {
  const first = (patterns: RegExp[]) =>
    patterns.map((pattern) => pattern.exec(question)).find((found) => found !== null)
  const numbered = first([quoted]) ? undefined : first(numbers)
  if (numbered) {
    const [text, number] = numbered
    return { text, name: '', number: String(numerals.indexOf(number) + 1 || number), isSure: true }
  }
  const [text, name] = first([quoted, ...usualParts, ...otherParts]) ?? []
  if (!text) return undefined
  const isUsual = first(usualParts)?.[0] === text
  const isSure = !quoted.test(question) && (isUsual ? !kindIn(text) : termsIn(name).length > 0)
  return { text, name, number: '', isSure }
}

/** What stands in a section, and in those below it. */
export function statementsOfSection(
  { name, number }: NamedSection,
  { statements }: Paper,
): PaperStatement[] {
  const alike = usualNames.find((names) => new RegExp(`^(?:${names})$`, 'i').test(name))
  const words = termsIn(name)
  const isNamed = (heading: string) =>
    number
      ? new RegExp(
          `^第?(?:${numerals[Number(number) - 1] ?? number}|${number.replaceAll('.', '[.]')})(?![\\d十])`,
        ).test(heading)
      : withoutNumber(heading) === withoutNumber(name) ||
        (alike !== undefined && new RegExp(alike, 'i').test(nameOf(heading))) ||
        (words.length > 0 && words.every(({ pattern }) => pattern.test(heading)))
  const found = statements.filter(({ heading, chapter }) => isNamed(heading) || isNamed(chapter))
  if (found.length || !/^(?:最后|last|final)$/i.test(name)) return found
  const last = statements.findLast(({ heading }) => !isAboutPaper(heading))
  return statements.filter(({ chapter }) => chapter === last?.chapter)
}

/** Paragraphs begin with what they are about. */
const OPENING = 3
const worthOf = ({ text, opening, weight }: PaperStatement): number =>
  weight + (text === opening ? OPENING : 0)

/** The weightiest statements of a section, in the order of its text. */
export function tellSection(reply: ReplyText, section: PaperStatement[]): void {
  const [{ heading, chapter }] = section
  const isChapter = section.some((statement) => statement.heading !== heading)
  const name = escapeMarkdown(isChapter ? chapter : heading)
  reply.add([`“${name}” says in the main:`, `“${name}”一节主要讲了：`])
  const best = section
    .toSorted((one, other) => worthOf(other) - worthOf(one))
    .slice(0, MOST_STATEMENTS)
  reply.quote(section.filter((one) => best.includes(one)))
}

export function tellMissingSection(
  reply: ReplyText,
  { number, name }: NamedSection,
  papers: Paper[],
): void {
  const chapters = papers.flatMap(({ statements }) => statements.map(({ chapter }) => chapter))
  const list = [...new Set(chapters)].map((chapter) => `- ${escapeMarkdown(chapter)}`).join('\n')
  reply.add([
    `I found no text under a section ${number || `“${name}”`}. The sections are:\n\n${list}`,
    `没有找到${number ? `第 ${number} 节` : `“${name}”一节`}的正文。文中的各节是：\n\n${list}`,
  ])
}
