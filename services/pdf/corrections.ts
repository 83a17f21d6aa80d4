import { OPS, type PDFPageProxy } from 'pdfjs-dist/legacy/build/pdf.mjs'
import { followDrawing, sharedObject } from './drawing'
import { misnamedSignsOf, signsOf, UNKNOWN, type FontInFile, type SignInFont } from './fontSigns'

/** What signs stand for, by what the file tells instead. */
type Corrections = Map<string, string>

/** Finds the signs of a page's text of which the file tells something wrong, by the keys of their fonts. */
export async function readCorrections(page: PDFPageProxy): Promise<Map<string, Corrections>> {
  const found = new Map<string, Corrections>()
  const signs = new Map<string, ((sign: SignInFont) => string) | undefined>()
  const outer: string[] = []
  let font = ''
  await followDrawing(page, (operation, [first]) => {
    switch (operation) {
      case OPS.save:
      case OPS.paintFormXObjectBegin:
        outer.push(font)
        break
      case OPS.restore:
      case OPS.paintFormXObjectEnd:
        font = outer.pop() ?? font
        break
      case OPS.setFont:
        font = first as string
        if (!signs.has(font)) signs.set(font, trueSignsOf(page, font))
        break
      case OPS.showText: {
        const signOf = signs.get(font)
        if (!signOf) break
        for (const sign of first as (SignInFont | number)[]) {
          if (typeof sign === 'number') continue
          const text = signOf(sign)
          if (!text || text === UNKNOWN || text === sign.unicode) continue
          const corrections = found.get(font) ?? new Map<string, string>()
          found.set(font, corrections.set(sign.unicode, text))
        }
      }
    }
  })
  return found
}

function trueSignsOf(page: PDFPageProxy, key: string) {
  const font = sharedObject<FontInFile & { loadedName: string }>(page, key)
  if (!font) return undefined
  const signOf = signsOf(font)
  const misnamedSignOf = misnamedSignsOf(
    font,
    (character) =>
      sharedObject<{ path: ArrayLike<number> }>(page, `${font.loadedName}_path_${character}`)?.path,
  )
  const known = new Map<number, string>()
  return (sign: SignInFont): string => {
    const code = sign.originalCharCode
    const text = known.get(code) ?? misnamedSignOf(sign) ?? signOf(sign)
    known.set(code, text)
    return text
  }
}
