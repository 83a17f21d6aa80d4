/** A string: its bytes, one to a character. */
export class PdfString {
  constructor(readonly bytes: string) {}
}

/** Stands for the object with this number. */
export class Reference {
  constructor(readonly number: number) {}
}

/** A word of its own: an operator in a page's content, or what ends a list. */
export class Word {
  constructor(readonly text: string) {}
}

export type Dictionary = Map<string, PdfValue>

/** Names, such as `/Page`, come as texts without their stroke. */
export type PdfValue = number | string | PdfString | Reference | Word | PdfValue[] | Dictionary

const MAX_DEPTH = 50
const blank = /[\s\0]*(?:%[^\r\n]*[\s\0]*)*/y
const number = /[+-]?(?:\d+\.?\d*|\.\d+)/y
const referenceRest = /\s+\d+\s+R(?![^\s\0()<>[\]{}/%])/y
const word = /[^\s\0()<>[\]{}/%]*/y
const hexadecimal = /<([\da-f\s]*)>?/iy

/** Reads the values that stand one after the other in a PDF's text. */
export class SyntaxReader {
  #depth = 0

  constructor(
    readonly text: string,
    public position: number,
    /** Throws when the reading has taken too long. */
    private readonly checkTime: () => void,
  ) {}

  /** The next value; nothing at the end. */
  next(): PdfValue | undefined {
    this.checkTime()
    this.take(blank)
    const { text, position } = this
    if (position >= text.length) return undefined
    switch (text[position]) {
      case '/':
        this.position++
        return this.take(word).replace(/#([\da-f]{2})/gi, (_, code: string) => character(code))
      case '(':
        return this.#string()
      case '[':
        this.position++
        return this.#until(']')
      case '<':
        if (text[position + 1] !== '<') return this.#hexadecimal()
        this.position += 2
        return this.#dictionary()
      case '>':
        this.position += text[position + 1] === '>' ? 2 : 1
        return new Word('>>')
    }
    const digits = this.take(number)
    if (digits) {
      const isReference = /^\d+$/.test(digits) && this.take(referenceRest)
      return isReference ? new Reference(Number(digits)) : Number(digits)
    }
    return new Word(this.take(word) || text[this.position++])
  }

  /** What stands here and fits the pattern, which must be a sticky one. */
  take(pattern: RegExp): string {
    pattern.lastIndex = this.position
    const found = pattern.exec(this.text)?.[0] ?? ''
    this.position += found.length
    return found
  }

  #until(end: string): PdfValue[] {
    // A file made for it could go deeper than there is room.
    if (++this.#depth > MAX_DEPTH) throw new Error('The PDF is nested too deeply')
    const values: PdfValue[] = []
    for (let value = this.next(); value !== undefined; value = this.next()) {
      if (value instanceof Word && value.text === end) break
      values.push(value)
    }
    this.#depth--
    return values
  }

  #dictionary(): Dictionary {
    const dictionary: Dictionary = new Map()
    const values = this.#until('>>')
    for (let index = 0; index + 1 < values.length; index += 2) {
      dictionary.set(String(values[index]), values[index + 1])
    }
    return dictionary
  }

  #hexadecimal(): PdfString {
    const digits = this.take(hexadecimal).replace(/[^\da-f]/gi, '')
    return new PdfString(digits.replace(/..?/g, (code) => character(code.padEnd(2, '0'))))
  }

  /** Parentheses may stand in a string in pairs. */
  #string(): PdfString {
    const { text } = this
    const start = ++this.position
    for (let open = 1; this.position < text.length; this.position++) {
      const sign = text[this.position]
      if (sign === '\\') this.position++
      else if (sign === '(') open++
      else if (sign === ')' && --open === 0) break
    }
    return new PdfString(unescapeString(text.slice(start, this.position++)))
  }
}

const escapes: Record<string, string> = { n: '\n', r: '\r', t: '\t', b: '\b', f: '\f' }

function unescapeString(text: string): string {
  return text.replace(/\\([0-7]{1,3}|\r?\n|[^])/g, (_, code: string) => {
    if (/^[0-7]/.test(code)) return String.fromCharCode(parseInt(code, 8) & 0xff)
    return code.endsWith('\n') ? '' : (escapes[code] ?? code)
  })
}

const character = (code: string) => String.fromCharCode(parseInt(code, 16))
