import { readFile } from 'node:fs/promises'
import { createRequire } from 'node:module'
import { dirname, join } from 'node:path'
import { getDocument, type PDFDocumentProxy } from 'pdfjs-dist/legacy/build/pdf.mjs'

const rendererFolder = dirname(createRequire(import.meta.url).resolve('pdfjs-dist/package.json'))
/** As an address, which ends with this sign on every system. */
const supplies = (folder: string) => `${join(rendererFolder, folder)}/`

/** Formulas are read by the outlines of their signs, which take longer to get than all the text. */
export async function openPdf(path: string, hasOutlines = true): Promise<PDFDocumentProxy> {
  const bytes = await readFile(path)
  const open = (data: Buffer) =>
    getDocument({
      data: new Uint8Array(data),
      cMapUrl: supplies('cmaps'),
      standardFontDataUrl: supplies('standard_fonts'),
      wasmUrl: supplies('wasm'),
      iccUrl: supplies('iccs'),
      isEvalSupported: false,
      fontExtraProperties: hasOutlines,
      verbosity: 0,
    }).promise
  return open(bytes).catch(async (error: Error) => {
    if (error.name !== 'InvalidPDFException') throw error
    const whole = await mended(bytes).catch(() => undefined)
    if (!whole) throw error
    return open(whole)
  })
}

/** Finds the pages of a file that was cut off before the list of its parts. */
async function mended(bytes: Buffer): Promise<Buffer> {
  const { PDFDocument } = await import('@cantoo/pdf-lib')
  // It throws an error at each sign that begins no part, and noting where takes most of the time.
  const { stackTraceLimit } = Error
  Error.stackTraceLimit = 0
  try {
    const pdf = await PDFDocument.load(bytes, { password: '', updateMetadata: false })
    return Buffer.from(await pdf.save({ useObjectStreams: false }))
  } finally {
    Error.stackTraceLimit = stackTraceLimit
  }
}
