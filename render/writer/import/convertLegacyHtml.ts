/** Makes writer documents of HTML that was written elsewhere, such as a generated report. */
import { getSchema } from '@tiptap/core'
import { DOMParser as BlockParser, type Schema } from '@tiptap/pm/model'
import { splitAtMarks } from '../../answers/citations/citationMarks'
import type { DocumentJson } from '../../documents/documentJson'
import { blockContents } from '../../documents/heldParagraphs'
import { liftDisplayFormulas } from '../editor/displayFormulas'
import { fitTables } from '../editor/nodes/fitTables'
import { createWriterExtensions } from '../editor/writerExtensions'
import type { CitedReference } from './citedReferences'
import { uploadEmbeddedImages } from './embeddedImages'
import { takeReferenceList } from './referenceList'

export interface ConvertedDocument {
  title: string
  /** The texts of the blocks as the service stores them. */
  paragraphs: { content: string; paragraph_type: 'body'; sort_order: number }[]
  /** What the numbers in the text cite: the first of them is number 1. */
  documentRefs: CitedReference[]
}

/**
 * Numbers in brackets, such as [2] or [1, 3], become citations, which are live once the document has its
 * references. These come from the caller, or from the numbered list under a last heading "参考文献"; the
 * list itself leaves the text, where the bibliography takes its place.
 */
export async function convertLegacyHtmlToParagraphs(
  titleHtml: string,
  contentHtml: string,
  {
    documentRefs = [],
    isMarked = false,
  }: {
    documentRefs?: CitedReference[]
    /** The citations are marked already: other numbers in brackets are none, and without any the list stays. */
    isMarked?: boolean
  } = {},
): Promise<ConvertedDocument> {
  const body = parse(contentHtml)
  readRenderedFormulas(body)
  liftDisplayFormulas(body)
  const keepsList = isMarked && !body.querySelector('[data-temp-citation]')
  const listed = keepsList ? [] : takeReferenceList(body)
  if (!isMarked) markCitations(body)
  const parsed = BlockParser.fromSchema(writerSchema()).parse(body)
  const document = parsed.copy(fitTables(parsed.content)).toJSON() as DocumentJson
  await uploadEmbeddedImages(document.content)
  return {
    title: parse(titleHtml).textContent.trim(),
    paragraphs: document.content
      .flatMap(blockContents)
      .map((content, sort_order) => ({ content, paragraph_type: 'body', sort_order })),
    documentRefs: documentRefs.length ? documentRefs : listed,
  }
}

/** In a document of its own, where nothing is loaded or run. */
const parse = (html: string) => new DOMParser().parseFromString(html, 'text/html').body

let schema: Schema | undefined
const writerSchema = () => (schema ??= getSchema(createWriterExtensions()))

/** A formula that is drawn already still holds its TeX, between parts that only look like it. */
function readRenderedFormulas(body: HTMLElement): void {
  for (const tex of body.querySelectorAll('annotation[encoding="application/x-tex"]')) {
    const drawn = tex.closest('.katex-display') ?? tex.closest('.katex') ?? tex.closest('math')
    const isDisplay = drawn?.matches('.katex-display, [display="block"]')
    const formula = body.ownerDocument.createElement('span')
    formula.dataset.tex = encodeURIComponent(tex.textContent)
    formula.dataset.texMode = isDisplay ? 'display' : 'inline'
    drawn?.replaceWith(formula)
  }
}

/** Brackets in code are part of it. */
const UNCITING = 'code, pre, [data-citation-node-id]'

function markCitations(body: HTMLElement): void {
  const texts: Text[] = []
  const walker = body.ownerDocument.createTreeWalker(body, NodeFilter.SHOW_TEXT)
  while (walker.nextNode()) texts.push(walker.currentNode as Text)
  for (const text of texts) {
    const pieces = splitAtMarks(text.data, 'writing')
    if (pieces.length === 1 || text.parentElement?.closest(UNCITING)) continue
    text.replaceWith(
      ...pieces.map((piece) => {
        if (typeof piece === 'string') return piece
        const citation = body.ownerDocument.createElement('span')
        citation.dataset.tempCitation = piece.join(',')
        return citation
      }),
    )
  }
}
