import type { PDFPageProxy } from 'pdfjs-dist/legacy/build/pdf.mjs'
import type { TextItem } from 'pdfjs-dist/types/src/display/api'
import { followDrawing } from './drawing'
import { TextDrawing, type DrawnFont, type DrawnSign } from './textDrawing'

/** A text where a page draws it, as far as reading needs it. */
export type PlacedText = Pick<TextItem, 'str' | 'transform' | 'width' | 'fontName'>

/**
 * Scanners may begin a file with a blank that has no size, which makes the renderer tell no text of that page. Its
 * signs are still drawn.
 */
export async function readLostTexts(page: PDFPageProxy): Promise<PlacedText[]> {
  const reader = new SignBySign(page)
  await followDrawing(page, (operation, values) => reader.follow(operation, values))
  return reader.texts
}

/** Reads each sign of a page as a text of its own. */
export class SignBySign<
  Font extends DrawnFont = DrawnFont,
  Sign extends DrawnSign = DrawnSign,
> extends TextDrawing<Font, Sign> {
  readonly texts: PlacedText[] = []

  constructor(page: PDFPageProxy) {
    super(page, [1, 0, 0, 1, 0, 0])
  }

  protected override showSign(_font: Font, { unicode }: Sign, width: number): void {
    this.addText(unicode, width)
  }

  protected addText(str: string, width: number): void {
    const { fontName, size } = this.state
    if (!size || !str.trim()) return
    const transform = this.place
    const scale = Math.hypot(transform[0], transform[1]) / size
    this.texts.push({ str, transform, width: width * scale, fontName })
  }
}
