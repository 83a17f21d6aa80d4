import { PDFDocument, type LoadOptions } from '@cantoo/pdf-lib'

/** Opens a PDF also when it is encrypted, as long as nobody has to know a password. */
export function openUnlocked(bytes: Uint8Array, options: LoadOptions): Promise<PDFDocument> {
  const open = (file: Uint8Array) => PDFDocument.load(file, { ...options, password: '' })
  return open(bytes).catch(() => open(withId(bytes)))
}

/** Such a file may lack the id that belongs to its key, and the library wants one, if only an empty one. */
function withId(bytes: Uint8Array): Uint8Array {
  const trailer = new TextEncoder().encode('\ntrailer\n<</ID[<><>]>>\n%%EOF\n')
  const file = new Uint8Array(bytes.length + trailer.length)
  file.set(bytes)
  file.set(trailer, bytes.length)
  return file
}
