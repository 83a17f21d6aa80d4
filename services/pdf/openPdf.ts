import { readFile } from 'node:fs/promises'
import { createRequire } from 'node:module'
import { dirname, join } from 'node:path'
import { getDocument, type PDFDocumentProxy } from 'pdfjs-dist/legacy/build/pdf.mjs'

const rendererFolder = dirname(createRequire(import.meta.url).resolve('pdfjs-dist/package.json'))
/** As an address, which ends with this sign on every system. */
const supplies = (folder: string) => `${join(rendererFolder, folder)}/`

/** Formulas are read by the outlines of their signs, which take longer to get than all the text. */
export async function openPdf(path: string, hasOutlines = true): Promise<PDFDocumentProxy> {
  return getDocument({
    data: new Uint8Array(await readFile(path)),
    cMapUrl: supplies('cmaps'),
    standardFontDataUrl: supplies('standard_fonts'),
    wasmUrl: supplies('wasm'),
    iccUrl: supplies('iccs'),
    isEvalSupported: false,
    fontExtraProperties: hasOutlines,
    verbosity: 0,
  }).promise
}
