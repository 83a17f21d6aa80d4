import { joinLines } from '../../pdf/paragraphs'
import type { Section } from '../extractedItem'
import { contains, grown } from '../../pdf/box'
import type { Float } from './floats'
import type { Layout } from './layout'
import type { Paragraph } from '../../pdf/pageText'
import { withoutRunIn } from './runInHeadings'
import { isNear } from './textStyle'

/** Its size tells which paragraph another one goes on. */
type Text = Pick<Paragraph, 'text' | 'size'>

interface TextSection extends Omit<Section, 'paragraphs'> {
  paragraphs: Text[]
}

/** The running text of a document under its headings, in the order of reading; without that of drawings. */
export function sectionsOf({ pages }: Layout, floats: Float[][]): Section[] {
  const sections: TextSection[] = [{ heading: '', level: 1, paragraphs: [] }]
  for (const [index, { headings, prose, order, height }] of pages.entries()) {
    const startSection = (heading: string, level: number, { box }: Paragraph) => {
      const place = { page_idx: index, top: Math.round((1000 * box.top) / height) }
      sections.push({ heading, level, place, paragraphs: [] })
    }
    for (const paragraph of order) {
      if (floats[index].some(({ box }) => contains(grown(box, 2), paragraph.box))) continue
      const heading = headings.find(({ lines }) => lines[0] === paragraph.lines[0])
      if (heading) startSection(heading.text, heading.level, paragraph)
      else if (prose.some((text) => isPartOf(paragraph, text))) {
        const [runIn, text] = withoutRunIn(paragraph.text)
        if (runIn) startSection(runIn, 1, paragraph)
        addParagraph(sections.at(-1)!.paragraphs, { text, size: paragraph.size })
      }
    }
  }
  return sections
    .filter(({ heading, paragraphs }) => heading || paragraphs.length)
    .map((section) => ({ ...section, paragraphs: section.paragraphs.map(({ text }) => text) }))
}

/** What leads into a text or goes on from it belongs there, though it stands beside a heading or is full of figures. */
const isPartOf = (paragraph: Paragraph, text: Paragraph): boolean =>
  paragraph === text ||
  (/\p{L}{2}/u.test(paragraph.text) && (leadsInto(paragraph, text) || leadsInto(text, paragraph)))

/** Whether a line that has no end fills its column right above another. */
const leadsInto = ({ box, text, size }: Paragraph, next: Paragraph): boolean =>
  isNear(size, next.size) &&
  !ended.test(text) &&
  Math.abs(next.box.top - box.bottom) < size * 0.7 &&
  Math.abs(next.box.right - box.right) < size * 2

const ended = /[.!?:。！？：][)\]”"’]*$/

/** A paragraph may go on in the next column or on the next page, behind the notes below the first. */
function addParagraph(paragraphs: Text[], next: Text): void {
  const last = paragraphs.findLast(({ size }) => isNear(size, next.size))
  const between = last ? paragraphs.slice(paragraphs.indexOf(last) + 1) : []
  const goesOn = last && !ended.test(last.text) && between.every(({ size }) => size < next.size)
  if (goesOn) last.text = joinLines(last.text, next.text)
  else paragraphs.push(next)
}
