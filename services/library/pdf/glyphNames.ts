/** The names that fonts give to characters other than plain letters, each before its character. */
const characters = tableOf(`
  hyphen - period . comma , colon : semicolon ; slash / parenleft ( parenright ) bracketleft [
  bracketright ] ampersand & quotesingle ' quotedbl " quoteleft ‘ quoteright ’ quotedblleft “
  quotedblright ” exclam ! question ? endash – emdash — at @ numbersign # percent % plus + equal =
  less < greater > underscore _ asterisk * asteriskmath ∗ bullet • dagger † daggerdbl ‡ section §
  paragraph ¶ copyright © periodcentered · minus − zero 0 one 1 two 2 three 3 four 4 five 5 six 6
  seven 7 eight 8 nine 9 ff ff fi fi fl fl ffi ffi ffl ffl germandbls ß ae æ AE Æ oe œ OE Œ
  oslash ø Oslash Ø lslash ł Lslash Ł dotlessi ı eth ð thorn þ
  acute ´ grave ˋ circumflex ˆ tilde ˜ dieresis ¨ ring ˚ caron ˇ`)

/** What a letter's name may end with, each before a sign that has the same accent. */
const accents = tableOf(`
  acute \u0301 grave \u0300 circumflex \u0302 tilde \u0303 dieresis \u0308 ring \u030a caron \u030c
  cedilla \u0327 ogonek \u0328 breve \u0306 macron \u0304 dotaccent \u0307 hungarumlaut \u030b`)

function tableOf(pairs: string): Map<string, string> {
  const words = pairs.trim().split(/\s+/)
  return new Map(words.flatMap((name, index) => (index % 2 ? [] : [[name, words[index + 1]]])))
}

/** Nothing for a name that says nothing about the character. */
export function characterOf(name: string): string | undefined {
  const [plain] = name.split('.')
  if (plain === 'space') return ' '
  if (/^[A-Za-z]$/.test(plain)) return plain
  const code = /^(?:uni|u)([\dA-F]{4,6})$/.exec(plain)?.[1]
  if (code) return String.fromCodePoint(Math.min(parseInt(code, 16), 0x10ffff))
  const accent = accents.get(plain.slice(1))
  return characters.get(plain) ?? (accent && (plain[0] + accent).normalize('NFC'))
}
