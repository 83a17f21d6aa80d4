import { heightOf, sharedHeight, sharedWidth } from '../../pdf/box'
import type { Paragraph } from '../../pdf/pageText'
import { isAboutFile } from './runInHeadings'
import { isSetAsBody, type TextStyle } from './textStyle'

const chineseSentence = /\p{Script=Han}{2}.*[，。；：]|\p{Script=Han}{12}/u
const westernSentence = /(?:\p{L}{2,},?\s+){5}\p{L}{2}|(?:\p{L}{2,},?\s+){2}\p{L}{2,}[.:]$/u
/** Between a title and the number of its page. */
const dots = /(?:[.·…⋯]\s?){4}/
/** So much of its signs are letters. */
const LETTERS = 0.4

/** Whether it reads as a sentence though it stands between formulas or beside a table, as short as a cell of one. */
export function isStrayText(paragraph: Paragraph, others: Paragraph[], style: TextStyle): boolean {
  const { text, lines } = paragraph
  const signs = [...text.replace(/\s/g, '')].length
  const letters = text.match(/\p{L}/gu)?.length ?? 0
  if (!isSetAsBody(paragraph, style) || letters < signs * LETTERS) return false
  if (dots.test(text) || isAboutFile(text) || /^.{0,4}作者简介/.test(text)) return false
  const isSentence = chineseSentence.test(text) || westernSentence.test(text)
  const isCell = others.some(
    ({ box, size }) =>
      sharedHeight(box, paragraph.box) > heightOf(paragraph.box) / 2 &&
      sharedWidth(box, paragraph.box) < -size,
  )
  return isSentence && (!isCell || lines.length > 1 || /[，。；]|[a-z][.,;] /.test(text))
}
