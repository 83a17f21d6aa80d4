/**
 * A generated text and the sources that it cites. Each use begins by reading the text, and chips, copies,
 * documents and files then agree on its numbers:
 *
 *   const cited = readCitations(answer.content, 'answer', (place) => answer.rerank[place - 1], ({ id }) => id)
 *   cited.sources                   // in the order of their numbers
 *   withChips(cited, labelOf)       // Markdown to show
 *   withTempCitations(cited)        // Markdown whose HTML becomes a document, with `isMarked`
 *   withDisplayMarks(cited)         // Markdown for the export dialog, with `cited.sources`
 *
 *   const citation = citationOfChip(chip, cited)
 *   citation && sentenceOf(citation, cited)      // to find its passage in the source
 *
 * A chat reads its replies with `readReply`. A research report names passages: its source is the document
 * that the passage is in, and its own `writeCitations` draws a mark's passages together by `number`.
 */
import { sentenceAround } from '../../core/text/splitSentences'
import { splitMarkdownAtMarks, type MarkForm } from './citationMarks'

export interface Citation<Source> {
  source: Source
  /** The number in the text as it came: the source's place in a list, from 1, or an id. */
  written: number
  /** The number that readers see. */
  number: number
  /** How often the text has cited that number before. */
  occurrence: number
}

/** Text, or the citations of one mark. */
type Piece<Source> = string | Citation<Source>[]

export interface CitedText<Source> {
  pieces: Piece<Source>[]
  /** Each once, in the order of its first citation. */
  sources: Source[]
}

/**
 * Numbers the sources in the order in which the text cites them; those with one key are one. A mark without
 * a source leaves nothing behind.
 */
export function readCitations<Source>(
  markdown: string,
  form: MarkForm,
  sourceOf: (written: number) => Source | null | undefined,
  keyOf: (source: Source) => unknown = (source) => source,
): CitedText<Source> {
  const numbers = new Map<unknown, number>()
  return cite(markdown, form, (written) => {
    const source = sourceOf(written) ?? undefined
    if (source === undefined) return undefined
    const key = keyOf(source)
    const number = numbers.get(key) ?? numbers.size + 1
    numbers.set(key, number)
    return { source, number }
  })
}

/**
 * A chat keeps the numbers of its replies, which count into their list of passages. Those beyond the list
 * stay as well. The replies come with their backslashes doubled.
 */
export const readReply = (reply: string): CitedText<number> =>
  cite(reply.replaceAll('\\\\', '\\'), 'reply', keepNumber)

/** The numbers of an outline count into its list of passages as well. */
export const readOutline = (outline: string): CitedText<number> =>
  cite(outline, 'outline', keepNumber)

const keepNumber = (written: number) => ({ source: written, number: written })

function cite<Source>(
  markdown: string,
  form: MarkForm,
  resolve: (written: number) => Pick<Citation<Source>, 'source' | 'number'> | undefined,
): CitedText<Source> {
  const sources: Source[] = []
  const counts = new Map<number, number>()
  const pieces = splitMarkdownAtMarks(markdown, form).flatMap<Piece<Source>>((piece) => {
    if (typeof piece === 'string') return piece
    const citations = piece.flatMap((written) => {
      const found = resolve(written)
      if (!found) return []
      const occurrence = counts.get(found.number) ?? 0
      counts.set(found.number, occurrence + 1)
      if (!occurrence) sources.push(found.source)
      return { ...found, written, occurrence }
    })
    return citations.length ? [citations] : []
  })
  return { pieces, sources }
}

/** The text with each mark as the caller writes it, who may look at what stands behind. */
export const writeCitations = <Source>(
  { pieces }: Pick<CitedText<Source>, 'pieces'>,
  write: (mark: Citation<Source>[], behind: string) => string,
): string =>
  pieces
    .map((piece, index) =>
      typeof piece === 'string' ? piece : write(piece, String(pieces[index + 1] ?? '')),
    )
    .join('')

const numbersOf = (citations: Citation<unknown>[]) => [
  ...new Set(citations.map(({ number }) => number)),
]

/** For a document: rendered as HTML, the marks are what the editor turns into live citations. */
export const withTempCitations = (cited: CitedText<unknown>): string =>
  writeCitations(cited, (citations) => `<span data-temp-citation="${numbersOf(citations)}"></span>`)

/** Plain text with the numbers that readers see. */
export const withNumbers = (cited: Pick<CitedText<unknown>, 'pieces'>): string =>
  writeCitations(cited, (citations) => `[${numbersOf(citations).join(', ')}]`)

/** For the export dialog: "[citation:2]" is the second of the text's sources. */
export const withDisplayMarks = (cited: CitedText<unknown>): string =>
  writeCitations(cited, (citations) =>
    numbersOf(citations)
      .map((number) => `[citation:${number}]`)
      .join(''),
  )

/** The sentence that a citation belongs to, with the numbers that readers see. */
export function sentenceOf<Source>(
  citation: Citation<Source>,
  { pieces }: CitedText<Source>,
): string {
  const place = pieces.findIndex((piece) => typeof piece !== 'string' && piece.includes(citation))
  const textUntil = (end: number) => withNumbers({ pieces: pieces.slice(0, end) })
  return sentenceAround(
    textUntil(pieces.length),
    textUntil(place).length,
    textUntil(place + 1).length,
  )
}
