import { escapeHtml } from '../../../render/core/text/escapeHtml'
import type { CslItem } from '../../../render/citation/cslItem'
import type { Work } from './citedWorks'
import { writeRecord } from './recordFile'
import { numbersText, type CitedPlace } from './exportedReport'

/** What a citation plug-in finds in a Word file, as the file's own XML. */
export interface CitationForm {
  /** Puts around the text of a citation what the plug-in knows it by. */
  cite(place: CitedPlace, text: string, id: string): string
  listBegin?: string
  listEnd?: string
  /** Where a plug-in looks the records up that its fields only name. */
  variables?(works: Work[]): [name: string, value: string][]
}

const CITATION_SCHEMA =
  'https://github.com/citation-style-language/schema/raw/master/csl-citation.json'

/** A citation with its records, as the schema of the citation style language has it. */
function cslCitation(place: CitedPlace, citationID: string) {
  const plainCitation = numbersText(place)
  return {
    citationID,
    properties: { formattedCitation: plainCitation, plainCitation, noteIndex: 0 },
    citationItems: place.works.map(({ key, item, citation }) => ({
      id: key,
      // By its address a plug-in sees that two citations name one work.
      uris: [citation.url || `urn:citation:${key}`],
      itemData: withoutAbstract(item),
    })),
    schema: CITATION_SCHEMA,
  }
}

/** No citation needs it, and it would stand in the file once for each. */
const withoutAbstract = ({ abstract: _abstract, ...item }: CslItem): CslItem => item

const part = (content: string) => `<w:r>${content}</w:r>`
const fieldBegin = (instruction: string): string =>
  part('<w:fldChar w:fldCharType="begin"/>') +
  part(`<w:instrText xml:space="preserve"> ADDIN ${escapeHtml(instruction)} </w:instrText>`) +
  part('<w:fldChar w:fldCharType="separate"/>')
const fieldEnd = part('<w:fldChar w:fldCharType="end"/>')
const field = (instruction: string, text: string) => fieldBegin(instruction) + text + fieldEnd

const zotero: CitationForm = {
  cite: (place, text, id) =>
    field(`ZOTERO_ITEM CSL_CITATION ${JSON.stringify(cslCitation(place, id))}`, text),
  listBegin: fieldBegin('ZOTERO_BIBL {"uncited":[],"omitted":[],"custom":[]} CSL_BIBLIOGRAPHY'),
  listEnd: fieldEnd,
}

/** A content control whose tag holds the citation itself. */
const control: CitationForm = {
  cite(place, text, id) {
    const citation = Buffer.from(JSON.stringify(cslCitation(place, id))).toString('base64')
    return `<w:sdt><w:sdtPr><w:tag w:val="JB_CITATION_${citation}"/></w:sdtPr><w:sdtContent>${text}</w:sdtContent></w:sdt>`
  },
}

/** Fields that name the works by their keys. */
const namedFields = (name: string, record: (work: Work) => string): CitationForm => ({
  cite: ({ works }, text) => field(`${name} ${works.map(({ key }) => key).join(',')}`, text),
  variables: (works) => works.map((work) => [`${name}.${work.key}`, record(work)]),
})

export const citationForms = {
  docx: {
    ...zotero,
    // Word processors that know no fields would else break the line at the edges of the control.
    cite: (place, text, id) => zotero.cite(place, control.cite(place, text, id), id),
  },
  'docx-zotero': zotero,
  'docx-jb': namedFields('JB.Ref', ({ item }) => JSON.stringify(item)),
  'docx-jb-csl': control,
  'docx-vq': namedFields('Vandrel.Ref', ({ citation }) => writeRecord(citation)),
} satisfies Record<string, CitationForm>
