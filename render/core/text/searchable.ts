import { decodeHTML } from 'entities'

const TAG = /<\/?[a-z][^<>]*>/gi
/** And what has no look at all, such as places where a word may break. */
const ACCENTS = /[\p{M}\p{Cf}]/gu
/** Letters that no accent sets apart from the plain ones. */
const PLAIN_LETTERS: Record<string, string> = {
  ß: 'ss',
  æ: 'ae',
  œ: 'oe',
  ø: 'o',
  ł: 'l',
  đ: 'd',
  ð: 'd',
  ı: 'i',
  '‘': "'",
  '’': "'",
  '′': "'",
  '“': '"',
  '”': '"',
}
const SPECIAL_LETTER = new RegExp(`[${Object.keys(PLAIN_LETTERS).join('')}]`, 'g')

/**
 * A text as it is compared in searches: what is read on the screen, whatever markup stands behind it,
 * without case and accents and with one kind of dashes, quotes and digits. Search in such a text for such
 * a text.
 */
export function searchable(text: string): string {
  const read = decodeHTML(text.replace(TAG, ''))
  return withPlainSigns(read.normalize('NFKD').toLowerCase()).replace(/\s+/g, ' ')
}

/** Without accents, and with one kind of dashes, quotes and digits. */
export const withPlainSigns = (text: string): string =>
  text
    .normalize('NFKD')
    .replace(ACCENTS, '')
    .replace(/\p{Pd}|−/gu, '-')
    .replace(SPECIAL_LETTER, (letter) => PLAIN_LETTERS[letter])
