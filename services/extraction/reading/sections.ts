import type { Section } from '../extractedItem'
import { isUsualHeading } from '../paperHeadings'
import { contains, grown } from './box'
import type { Float } from './floats'
import type { Layout } from './layout'

/** The running text of a document under its headings, in the order of reading; without that of drawings. */
export function sectionsOf({ pages }: Layout, floats: Float[][]): Section[] {
  const sections: Section[] = [{ heading: '', level: 1, paragraphs: [] }]
  for (const [index, { headings, prose, order }] of pages.entries()) {
    for (const paragraph of order) {
      if (floats[index].some(({ box }) => contains(grown(box, 2), paragraph.box))) continue
      const heading = headings.find(({ lines }) => lines[0] === paragraph.lines[0])
      if (heading) sections.push({ heading: heading.text, level: heading.level, paragraphs: [] })
      else if (prose.includes(paragraph)) {
        const [runIn, text] = withoutRunIn(paragraph.text)
        if (runIn) sections.push({ heading: runIn, level: 1, paragraphs: [] })
        addParagraph(sections.at(-1)!, text)
      }
    }
  }
  return sections.filter(({ heading, paragraphs }) => heading || paragraphs.length)
}

/** Some journals begin the first paragraph of a section with its heading: "Introduction. Lakes are …". */
function withoutRunIn(paragraph: string): [string, string] {
  const [start, heading] = /^(\p{Lu}[\p{L} ]{4,30})\.\s+(?=\p{Lu})/u.exec(paragraph) ?? ['', '']
  return isUsualHeading(heading) ? [heading, paragraph.slice(start.length)] : ['', paragraph]
}

/** A paragraph may go on in the next column or on the next page. */
function addParagraph({ paragraphs }: Section, text: string): void {
  const last = paragraphs.at(-1)
  const goesOn = last && !/[.!?:。！？：][)\]”"’]*$/.test(last)
  if (!goesOn) paragraphs.push(text)
  else if (/\p{L}-$/u.test(last)) paragraphs[paragraphs.length - 1] = last.slice(0, -1) + text
  else {
    const isChinese = /\p{Script=Han}$/u.test(last)
    paragraphs[paragraphs.length - 1] = last + (isChinese ? '' : ' ') + text
  }
}
