import { open } from 'node:fs/promises'
import { mapGivenFirstAuthors } from '../../render/entries/authorNames'
import type { Contributor } from './entryRecord'
import { PdfFile } from './pdf/pdfFile'
import { textOfString } from './pdf/pdfFont'
import { readPageLines } from './pdf/textPainter'
import { namesIn, printedTitle, readableLines } from './titlePage'

/** What a PDF says about itself. */
export interface PdfFacts {
  title: string
  authors: Contributor[]
  doi: string
}

/** Titles that programs write when the author gave none. */
const meaninglessTitle =
  /^(?:untitled|proceedings of |microsoft word|document\d*$|slide \d)|\.\w{2,5}$|^[^\s\p{Script=Han}]*$/iu
/** Old ones may hold a part in angle brackets. One with an "(ISSN)" is that of the journal. */
const doiPattern = /\b10\.\d{4,9}\/(?!\(ISSN\))(?:[-._;()/:a-z\d]|<[-._:a-z\d]+>){1,200}/i
const ENDS_TO_READ = 16 * 1024 * 1024

/**
 * Finds title, authors and DOI of a PDF in its description and on its first page: the pages behind name
 * other works. Nothing when it is no PDF.
 */
export async function readPdfFacts(path: string): Promise<PdfFacts | undefined> {
  const bytes = await readEnds(path)
  if (!bytes.subarray(0, 1024).includes('%PDF-')) return undefined
  try {
    return factsOf(new PdfFile(bytes))
  } catch {
    // Damaged, locked, or made to keep us busy: the file's name has to do.
    return { title: '', authors: [], doi: '' }
  }
}

async function readEnds(path: string): Promise<Buffer> {
  const handle = await open(path)
  try {
    const { size } = await handle.stat()
    const first = Buffer.alloc(Math.min(size, ENDS_TO_READ))
    await handle.read(first, 0, first.length, 0)
    const rest = Buffer.alloc(Math.min(size - first.length, ENDS_TO_READ))
    await handle.read(rest, 0, rest.length, size - rest.length)
    return Buffer.concat([first, rest])
  } finally {
    await handle.close()
  }
}

function factsOf(file: PdfFile): PdfFacts {
  const noted = notedFacts(file)
  const lines = readableLines(readPageLines(file, file.firstPage))
  const printed = printedTitle(lines)
  // Other text may stand between the lines of the title.
  const page = [...lines.map(({ text }) => text), printed.title].join('\n')
  // Programs note the name of a template, or whose computer it was: what is true stands on the page, too.
  const isConfirmed = (text: string) => !page || plain(page).includes(plain(text))
  const title = noted.titles.find((title) => !meaninglessTitle.test(title) && isConfirmed(title))
  const authors = noted.authors.filter((name) =>
    isConfirmed(mapGivenFirstAuthors([name])[0].last_name),
  )
  return {
    title: title ?? oneLine(printed.title),
    // Some note the first author only.
    authors: mapGivenFirstAuthors(
      printed.authors.length > authors.length ? printed.authors : authors,
    ),
    doi: findDoi(noted.text) || findDoi(page),
  }
}

/** What the program that made the file has written down about it. */
function notedFacts(file: PdfFile) {
  const noted = new Map([...file.information].map(([name, value]) => [name, textOfString(value)]))
  const description = Buffer.from(file.metadata, 'latin1').toString('utf8')
  const titles = [...itemsOf(description, 'dc:title'), noted.get('Title') ?? '']
  const authors = itemsOf(description, 'dc:creator')
  return {
    // The archive of one publisher adds the journal: "Scalable Video - Video Technology, IEEE Transactions on".
    titles: titles.map((title) => oneLine(title).replace(/ - .*, IEEE Transactions on$/, '')),
    authors: (authors.length ? authors : [noted.get('Author') ?? '']).flatMap(namesIn),
    text: [...noted.values(), description].join('\n'),
  }
}

function itemsOf(description: string, element: string): string[] {
  const list = description.split(`<${element}>`)[1]?.split(`</${element}>`)[0] ?? ''
  const items = list.split('<rdf:li').slice(1)
  return items.map((item) => unescapeXml(item.slice(item.indexOf('>') + 1).split('<')[0]))
}

function findDoi(text: string): string {
  const doi = doiPattern.exec(plainSigns(text))?.[0].replace(/[.,;:]+$/, '') ?? ''
  // A bracket that opened before the DOI closes behind it.
  return doi.includes('(') ? doi : doi.replace(/\).*$/, '')
}

/** Some presses set minus signs for hyphens; Chinese ones points in a DOI that leave blanks behind them. */
const plainSigns = (text: string): string =>
  text.replace(/[‐−–]/g, '-').replace(/\b10\.\s\d.*/g, (doi) => doi.replace(/\s/g, ''))

/** Letters and digits alone: files differ in blanks, case and hyphens. */
function plain(text: string): string {
  return text
    .normalize('NFKC')
    .toLowerCase()
    .replace(/[^\p{L}\p{N}]/gu, '')
}

function oneLine(text: string): string {
  // The first sign is the apostrophe of older programs.
  return text
    .replaceAll('\u0092', '’')
    .replace(/[\s\p{Cc}]+/gu, ' ')
    .trim()
}

function unescapeXml(text: string): string {
  return text
    .replaceAll('&lt;', '<')
    .replaceAll('&gt;', '>')
    .replaceAll('&quot;', '"')
    .replaceAll('&apos;', "'")
    .replaceAll('&amp;', '&')
}
