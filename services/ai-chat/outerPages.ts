import { joinLines } from '../pdf/paragraphs'
import { openPdf } from '../pdf/openPdf'
import { readPageText } from '../pdf/pageText'

/** A note goes on in the next line where the first one is full. */
const FULL_LINE = 40

/**
 * What stands on the first pages of a PDF and on its last one, paragraph by paragraph, also the small print
 * that is no part of its text.
 */
export async function readOuterPages(path: string): Promise<string[]> {
  const pdf = await openPdf(path, false)
  const numbers = [1, 2, pdf.numPages].filter((number) => number <= pdf.numPages)
  const printed: string[] = []
  for (const number of new Set(numbers)) {
    const { paragraphs } = await readPageText(await pdf.getPage(number), false)
    for (const [index, { text, size }] of paragraphs.entries()) {
      const before = paragraphs[index - 1]
      const goesOn =
        before?.size === size &&
        before.text.length > FULL_LINE &&
        /[\p{L},，、]$/u.test(before.text)
      if (goesOn) printed.push(joinLines(printed.pop()!, text))
      else printed.push(text)
    }
  }
  return printed
}
