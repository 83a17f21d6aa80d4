import type { PDFDocumentProxy } from 'pdfjs-dist'
import { PDFFindController } from 'pdfjs-dist/web/pdf_viewer.mjs'
import type { ReadText } from '../selection/lineText'
import { readSearchText, searchForm } from './searchText'

type Found = { index: number; length: number }[] | undefined

/**
 * The viewer's own search, in the text as one reads it: over the ends of lines, in usual signs. The viewer itself
 * would search what the file has, and is given nothing of it.
 */
export class PrintedSearch extends PDFFindController {
  private texts: ReadText[] = []

  override setDocument(document: PDFDocumentProxy): void {
    this.texts = []
    super.setDocument(document && this.withoutText(document))
  }

  private withoutText(document: PDFDocumentProxy): PDFDocumentProxy {
    const { texts } = this
    const getPage = async (number: number) => {
      const page = await document.getPage(number)
      return {
        async getTextContent() {
          texts[number - 1] = readSearchText(
            await page.getTextContent({ disableNormalization: true }),
          )
          return { items: [] }
        },
      }
    }
    return { getPage } as unknown as PDFDocumentProxy
  }

  /** What is found, by its place in the text of the file. */
  override match(_query: string, _content: string, pageIndex: number): Found {
    const { text, places } = this.texts[pageIndex] ?? { text: '', places: [] }
    // The places are right as they are.
    this._pageDiffs[pageIndex] = null
    const query = searchForm((this.state as unknown as { query: string }).query)
    const found = super.match(query, text, pageIndex) as Found
    return found?.map(({ index, length }) => {
      const start = places[index]
      return { index: start, length: places[index + length - 1] + 1 - start }
    })
  }
}
