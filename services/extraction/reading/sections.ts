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

/** The running text of a document under its headings, in the order of reading; without that of drawings. */
export function sectionsOf({ pages }: Layout, floats: Float[][]): Section[] {
  const sections = [{ heading: '', level: 1, paragraphs: [] as Text[] }]
  for (const [index, { headings, prose, order }] of pages.entries()) {
    for (const paragraph of order) {
      if (floats[index].some(({ box }) => contains(grown(box, 2), paragraph.box))) continue
      const heading = headings.find(({ lines }) => lines[0] === paragraph.lines[0])
      if (heading) sections.push({ heading: heading.text, level: heading.level, paragraphs: [] })
      else if (prose.includes(paragraph)) {
        const [runIn, text] = withoutRunIn(paragraph.text)
        if (runIn) sections.push({ heading: runIn, level: 1, paragraphs: [] })
        addParagraph(sections.at(-1)!.paragraphs, { text, size: paragraph.size })
      }
    }
  }
  return sections
    .filter(({ heading, paragraphs }) => heading || paragraphs.length)
    .map((section) => ({ ...section, paragraphs: section.paragraphs.map(({ text }) => text) }))
}

/** A paragraph may go on in the next column or on the next page, behind the notes below the first. */
function addParagraph(paragraphs: Text[], next: Text): void {
  const last = paragraphs.findLast(({ size }) => isNear(size, next.size))
  const between = last ? paragraphs.slice(paragraphs.indexOf(last) + 1) : []
  const goesOn =
    last &&
    !/[.!?:。！？：][)\]”"’]*$/.test(last.text) &&
    between.every(({ size }) => size < next.size)
  if (goesOn) last.text = joinLines(last.text, next.text)
  else paragraphs.push(next)
}
