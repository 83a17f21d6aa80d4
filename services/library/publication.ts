import type { PDFDocumentProxy } from 'pdfjs-dist/legacy/build/pdf.mjs'
import { isChinese } from '../../render/core/text/printedText'
import { linesOf, type PageText } from '../pdf/pageText'
import { medicalJournals } from './medicalJournals'
import {
  firstPageNumber,
  PAGES_AT_EACH_END,
  plainSigns,
  readHeads,
  type PageHead,
} from './pageHeads'
import { plain } from './titlePage'

/** Where a paper was published, in the fields of a library entry. What isn't certain is missing. */
export type Publication = Partial<
  Record<'source' | 'date_published' | 'volume' | 'issue' | 'page_range' | 'issn', string>
>

const year = String.raw`(?<date_published>(?:19|20)\d\d)`
const volume = String.raw`(?<!\bno\.? |\d-)\b(?<volume>\d{1,4})`
const issue = String.raw`\( (?<issue>[\w-]{1,9}) \)`
const pages = String.raw`(?<page_range>[a-z]{0,2}\d+(?: - [a-z]{0,2}\d+)?)\b`
/** Blanks may stand anywhere between the numbers. */
const numbers = (form: string) => new RegExp(form.replaceAll(' ', String.raw`\s*`), 'i')

/** What stands behind the name of a journal. */
const shortForms = [
  String.raw`${volume} (?:${issue})? \( ${year} \) ,? ${pages}`, // 12(3) (2021) 33-41
  String.raw`\( ${year} \) ${volume} (?:${issue})? [:,] ${pages}`, // (2021) 12(3): 33-41
  String.raw`\b${year} [,;:.] ${volume} (?:${issue})? [:,] ${pages}`, // 2021, 12(3): 33-41
  String.raw`\b${year} [,;] ${volume} ${issue}`, // 2021, 12(3)
  String.raw`\b${year} ; ${volume} ; (?<issue>\d+) ;`, // 2021;12;3;
  String.raw`${volume} , ${pages} \( ${year} \)`, // 12, 33 (2021)
].map(numbers)
/** The same behind a year and a title. */
const formBehindYear = numbers(String.raw`${volume} (?:${issue})? [:,] ${pages}`)

const month = String.raw`\b(?:jan|feb|mar|apr|may|jun|jul|aug|sep|oct|nov|dec)[a-z]*`
const volumeInWords = /\bv ?ol(?:ume)?[ .,]*(\d+)\b/i
const issueInWords = /\bn ?o ?[.,] ?(\d+(?:-\d+)?)\b/i
/** In any order: "2021年3月 第12卷第3期", "Vol. 12, No. 3, March 2021, pp. 33-41". */
const wordForms: [field: keyof Publication, forms: RegExp[]][] = [
  ['volume', [/第 ?(\d+) ?卷/, volumeInWords]],
  ['issue', [/(?<!总)第 ?(\d+(?:-\d+)?) ?期/, issueInWords]],
  [
    'date_published',
    [
      /((?:19|20)\d\d) ?年/,
      new RegExp(String.raw`(?:${month}[ .,]*(?:\d\d?, ?)?|\()((?:19|20)\d\d)\b`, 'i'),
    ],
  ],
  ['page_range', [/(?:\bpp?[. ]*|期 ?|\d\),?[ |]*)(\d+(?: ?- ?\d+)?)\b(?! ?年)/i]],
]

/** Finds where a paper was published: in its description, in how it is to be cited, and in its running heads. */
export async function readPublication(
  pdf: PDFDocumentProxy,
  first: PageText,
  title: string,
): Promise<Publication> {
  const { info, metadata } = await pdf.getMetadata()
  const { Subject = '' } = info as { Subject?: string }
  const lines = linesOf(first).map(({ text }) => plainSigns(text))
  const heads = await readHeads(pdf, first)
  // On the last pages, there may be references in their place.
  const rows = heads.flatMap((head) => (head.page <= PAGES_AT_EACH_END ? head.rows : []))
  // The surest last.
  const told: Publication[] = [
    { source: journalAbove(rows), ...readWords(rows) },
    ...heads[0].rows.map(readNumbers),
    { source: isChinese(title) ? chineseJournal(heads, title) : '' },
    readDoi(lines.join('\n')),
    readArticleNumber(lines.join('\n')),
    readCitation(lines, title),
    readNumbers(plainSigns(Subject)),
    readDescription((name) => String(metadata?.get(`prism:${name}`) ?? '')),
  ]
  const found = Object.assign({}, ...told.map(withoutEmpty)) as Publication
  const isPublished = (found.volume || found.issue || found.issn) && found.date_published
  return isPublished ? withAllPages(found, firstPageNumber(heads), pdf.numPages) : {}
}

const withoutEmpty = (publication: Publication): Publication =>
  Object.fromEntries(Object.entries(publication).filter(([, value]) => value))

/** By the names that publishers have agreed on for the description of a file. */
function readDescription(valueOf: (name: string) => string): Publication {
  const [from, to] = [valueOf('startingpage'), valueOf('endingpage')]
  return {
    source: valueOf('publicationname'),
    date_published: /\d{4}/.exec(valueOf('coverdate') || valueOf('coverdisplaydate'))?.[0],
    volume: valueOf('volume'),
    issue: valueOf('number'),
    issn: valueOf('issn'),
    page_range: from && to && from !== to ? `${from}-${to}` : from,
  }
}

/** The name of a journal with numbers behind it; nothing unless they are all there. */
function readNumbers(text: string): Publication {
  const found = shortForms.map((form) => form.exec(text)).find(Boolean)
  return found ? placeOf(found, text) : {}
}

const placeOf = ({ index, groups }: RegExpExecArray, text: string): Publication => ({
  ...groups,
  source: nameBefore(index, text),
  page_range: groups?.page_range?.replace(/ /g, ''),
})

/** The authors, the number of the page or something else in the same row may stand before it. */
const nameBefore = (end: number, text: string): string =>
  text
    .slice(0, end)
    .replace(/^.* \/ |^\d+ |[\s|]+$/g, '')
    .replace(/^.*\|/, '')
    .replace(/^(?:\[J\]|[^\p{L}])+|[^\p{L}).]+$/gu, '')
    // Behind a name without abbreviations, a point ends it.
    .replace(/^([^.]*)\.$/, '$1')

function readWords(rows: string[]): Publication {
  const text = rows.join('\n')
  const read = wordForms.map(([field, forms]) => {
    const found = forms.map((form) => form.exec(text)).find(Boolean)
    return [field, found?.[1].replace(/ /g, '')]
  })
  return Object.fromEntries(read) as Publication
}

/** The name of a Western journal stands before its volume and issue, or above them. */
function journalAbove(rows: string[]): string | undefined {
  const names = rows.flatMap((row, place) => {
    if (!volumeInWords.test(row) && !issueInWords.test(row)) return []
    const text = row.replace(/\bISSN\W*[\dX -]+/, '')
    const starts = wordForms.flatMap(([, forms]) => forms.map((form) => text.search(form)))
    const above = place ? rows[place - 1] : ''
    return [
      nameBefore(Math.min(...starts.filter((start) => start >= 0)), text),
      nameBefore(above.length, above),
    ]
  })
  return names.find((name) => /\p{L}{4}/u.test(name))
}

const citationStart =
  /引用(?:格式|本文)|^\W*引用 ?:|引文格式|citation ?:|cite this|to cite|reference format/i
const LINES_OF_CITATION = 7
/** So many signs of its end tell where the title stands. */
const END_OF_TITLE = 12

/** What stands behind the title where a paper tells how to cite it. */
function readCitation(lines: string[], title: string): Publication {
  const start = lines.findIndex((line) => citationStart.test(line))
  if (start < 0 || !title) return {}
  const text = lines.slice(start, start + LINES_OF_CITATION).join(' ')
  const signs = [...plain(title).slice(-END_OF_TITLE)]
  const end = new RegExp(signs.join(String.raw`[^\p{L}\p{N}]*`), 'iu').exec(text)
  if (!end) return {}
  const behind = text.slice(end.index + end[0].length)
  const date_published = /\((\d{4})\)/.exec(text.slice(0, end.index))?.[1]
  const place = date_published && formBehindYear.exec(behind)
  return place ? { ...placeOf(place, behind), date_published } : readNumbers(behind)
}

/** Chinese journals number their articles by ISSN, year, issue, first page and pages: "1003-0077(2007)06-0095-06". */
function readArticleNumber(text: string): Publication {
  const [, issn, date_published, issue, first, count] =
    /(\d{4} ?- ?\d{3}[\dX]) ?\( ?(\d{4}) ?\) ?(\w+) ?- ?(\d+) ?- ?(\d+)/.exec(text) ?? []
  if (!issn) return {}
  return {
    ...{ issn: issn.replace(/ /g, ''), date_published, issue: withoutZeros(issue) },
    page_range: rangeOf(Number(first), Number(count)),
  }
}

/** Their DOIs name the same: "10.13308/j.issn.2095-9354.2021.05.001". Scanners find more signs in them. */
function readDoi(text: string): Publication {
  const [, first, last, date_published, issue = ''] =
    /(\d{4}) ?-+ ?(\d{3}[\dX])[. ]+((?:19|20)\d\d)(?:[. ]+(\d{1,2})[. ])?/i.exec(text) ?? []
  if (!first) return {}
  const issn = `${first}-${last}`.toUpperCase()
  return { issn, source: medicalJournals[issn], date_published, issue: withoutZeros(issue) }
}

const withoutZeros = (number: string): string => number.replace(/^0+(?=\w)/, '')
const rangeOf = (start: number, count: number): string =>
  count > 1 ? `${start}-${start + count - 1}` : String(start)

/** Nothing but its other name, a number or the end of the line stands before and behind it. */
const journalName =
  /(?<=^|[|《]|\p{Script=Latin}\.? ?)\s*(?<name>\p{Script=Han}{4,20}(?:\(\p{Script=Han}+\))?)(?=\s*(?:$|[|》]|\p{Script=Latin}))/gu

/** The name of a Chinese journal stands in the heads of several pages, or beside the year and the issue. */
function chineseJournal(heads: PageHead[], title: string): string | undefined {
  const counts = new Map<string, number>()
  for (const row of heads.flatMap(({ rows }) => rows)) {
    const withoutNumbers = row.replace(/(?:总?第)? ?\d+ ?[年月日卷期]/g, ' | ')
    for (const { groups } of withoutNumbers.matchAll(journalName)) {
      const { name } = groups!
      if (/^等|等$/.test(name) || plain(title).includes(plain(name))) continue
      counts.set(name, (counts.get(name) ?? 0) + (row === withoutNumbers ? 1 : 2))
    }
  }
  const most = Math.max(...counts.values())
  const names = [...counts.keys()].filter((name) => most > 1 && counts.get(name) === most)
  return names.length === 1 ? names[0] : names.find((name) => /杂志|学报/.test(name))
}

/** Where only the first page is known, or none, the numbers that are printed on the pages tell the others. */
function withAllPages(found: Publication, start: number | undefined, count: number): Publication {
  const { page_range } = found
  const isWhole = page_range && page_range !== String(start)
  return isWhole || !start ? found : { ...found, page_range: rangeOf(start, count) }
}
