/** Finds the character encoding of a citation file; many are older than UTF-8's spread. */

/** Such as "% Encoding: ISO8859_1" or "-*- coding: latin-1 -*-" near the beginning. */
const STATEMENT = /\b(?:en)?coding\s*[:=]\s*([\w-]+)/i
const HEAD_LENGTH = 2000

export function decodeCitationFile(bytes: ArrayBuffer): string {
  const [first, second] = new Uint8Array(bytes)
  if (first === 0xff && second === 0xfe) return new TextDecoder('utf-16le').decode(bytes)
  if (first === 0xfe && second === 0xff) return new TextDecoder('utf-16be').decode(bytes)

  // Other encodings never pass for UTF-8, whatever a file says that was converted later.
  const unicode = new TextDecoder().decode(bytes)
  if (isMostlyReadable(unicode)) return unicode
  const western = new TextDecoder('windows-1252').decode(bytes)
  const stated = statedDecoder(western.slice(0, HEAD_LENGTH))
  if (stated) return stated.decode(bytes)
  return isWestern(western) ? western : new TextDecoder('gb18030').decode(bytes)
}

/** A record pasted in another encoding must not cost the rest of the file its characters. */
function isMostlyReadable(unicode: string): boolean {
  const unreadable = unicode.match(/\ufffd/g)?.length ?? 0
  return unreadable === 0 || unreadable < (unicode.match(/[^\0-\x7f\ufffd]/g)?.length ?? 0)
}

function statedDecoder(head: string): TextDecoder | null {
  const name = STATEMENT.exec(head)?.[1].toLowerCase().replaceAll('_', '-') ?? ''
  const label = name.replace(/^iso-?8859/, 'iso-8859').replace(/^latin-/, 'latin')
  try {
    return /^utf-?8$/.test(label) ? null : new TextDecoder(label)
  } catch {
    return null
  }
}

/**
 * Western letters beyond ASCII stand alone among plain ones, or are small ones as in "ação". Chinese
 * characters take two bytes, of which those in common use begin lower.
 */
function isWestern(text: string): boolean {
  const groups = text.match(/[^\0-\x7f]+/g) ?? []
  const western = groups.filter((group) => group.length === 1 || /^[ß-ÿ]+$/.test(group))
  return western.length > groups.length / 2
}
