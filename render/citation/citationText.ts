/** Text from the processor's HTML. */

const NAMED_CHARACTERS: [reference: string, character: string][] = [
  ['&nbsp;', ' '],
  ['&amp;', '&'],
  ['&lt;', '<'],
  ['&gt;', '>'],
  ['&quot;', '"'],
]

/** The plain text of what the processor answers. */
export const cleanCitationHTML = (html: string): string => textOfHtml(html).trim()

/** The same for a part of it, whose blanks count. The processor writes most special characters as numbers. */
export function textOfHtml(html: string): string {
  const text = html.replace(/<\/?[a-z][^>]*>/gi, '')
  return NAMED_CHARACTERS.reduce((clean, pair) => clean.replaceAll(...pair), text).replace(
    /&#(\d+);/g,
    (_reference, code) => String.fromCodePoint(Number(code)),
  )
}
