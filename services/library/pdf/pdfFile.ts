import { constants, inflateSync } from 'node:zlib'
import { Reference, SyntaxReader, type Dictionary, type PdfValue } from './pdfSyntax'

interface Place {
  text: string
  position: number
}

export interface Page {
  content: string
  resources: Dictionary
}

const MAX_MS = 2000
const MAX_INFLATED = 64 * 1024 * 1024
const MAX_STEPS = 50

/**
 * The objects of a PDF. They are looked for in the whole text, not in its table of contents, so that a
 * file whose table is damaged, or which is cut out of a longer one, can be read as well.
 */
export class PdfFile {
  readonly #places = new Map<number, Place>()
  readonly #text: string
  readonly #deadline = performance.now() + MAX_MS
  #room = MAX_INFLATED

  constructor(bytes: Buffer) {
    const text = (this.#text = bytes.toString('latin1'))
    for (let at = text.indexOf('obj'); at >= 0; at = text.indexOf('obj', at + 3)) {
      const number = /(\d+)\s+\d+\s+$/.exec(text.slice(Math.max(0, at - 24), at))?.[1]
      if (!number) continue
      const place = { text, position: at + 3 }
      this.#places.set(Number(number), place)
      if (text.slice(at, at + 300).includes('/ObjStm')) this.#unpack(place)
    }
  }

  /** Encrypted texts cannot be told from others, and only the metadata may be left open. */
  get isEncrypted(): boolean {
    return this.#named('Encrypt') !== undefined
  }

  /** What the program that made the file has noted about it. */
  get information(): Dictionary {
    return this.dictionary(this.#named('Info'))
  }

  /** The XML description of the whole document; pictures may have others. */
  get metadata(): string {
    return this.stream(this.#catalogue.get('Metadata'))
  }

  get firstPage(): Page {
    let node = this.dictionary(this.#catalogue.get('Pages'))
    let resources = this.dictionary(node.get('Resources'))
    for (let step = 0; node.has('Kids') && step < MAX_STEPS; step++) {
      node = this.dictionary(this.list(node.get('Kids'))[0])
      if (node.has('Resources')) resources = this.dictionary(node.get('Resources'))
    }
    const contents = this.resolve(node.get('Contents'))
    const streams = Array.isArray(contents) ? contents : [node.get('Contents')]
    return { content: streams.map((part) => this.stream(part)).join('\n'), resources }
  }

  read(text: string, position = 0): SyntaxReader {
    return new SyntaxReader(text, position, this.checkTime)
  }

  /** A file can be made to keep its reader busy for hours. */
  readonly checkTime = (): void => {
    if (performance.now() > this.#deadline) throw new Error('The PDF takes too long to read')
  }

  resolve(value: PdfValue | undefined): PdfValue | undefined {
    let found = value
    for (let step = 0; found instanceof Reference && step < MAX_STEPS; step++) {
      const place = this.#places.get(found.number)
      found = place && this.read(place.text, place.position).next()
    }
    return found
  }

  dictionary(value: PdfValue | undefined): Dictionary {
    const found = this.resolve(value)
    return found instanceof Map ? found : new Map()
  }

  list(value: PdfValue | undefined): PdfValue[] {
    const found = this.resolve(value)
    return Array.isArray(found) ? found : []
  }

  /** The content of a stream; nothing when it is none or packed in a way that texts are not. */
  stream(value: PdfValue | undefined): string {
    const place = value instanceof Reference && this.#places.get(value.number)
    return place ? this.#streamAt(place) : ''
  }

  get #catalogue(): Dictionary {
    return this.dictionary(this.#named('Root'))
  }

  /** What the last trailer says; a changed file has several. */
  #named(name: string): Reference | undefined {
    const entry = new RegExp(`/${name}\\s+(\\d+)\\s+\\d+\\s+R`, 'y')
    for (let at = this.#text.lastIndexOf(`/${name}`); at >= 0;) {
      entry.lastIndex = at
      const number = entry.exec(this.#text)?.[1]
      if (number) return new Reference(Number(number))
      at = at > 0 ? this.#text.lastIndexOf(`/${name}`, at - 1) : -1
    }
  }

  #streamAt({ text, position }: Place): string {
    const reader = this.read(text, position)
    const dictionary = reader.next()
    if (!(dictionary instanceof Map) || !reader.take(/\s*stream\r?\n?/y)) return ''
    const start = reader.position
    const length = this.resolve(dictionary.get('Length'))
    const isRight =
      typeof length === 'number' &&
      /^\s*endstream/.test(text.slice(start + length, start + length + 20))
    const end = isRight ? start + length : text.indexOf('endstream', start)
    const data = text.slice(start, end < 0 ? undefined : end)
    const filter = this.resolve(dictionary.get('Filter'))
    const filters = Array.isArray(filter) ? filter : filter === undefined ? [] : [filter]
    return filters.reduce<string>((packed, name) => this.#decode(packed, name), data)
  }

  #decode(data: string, filter: PdfValue): string {
    if (filter !== 'FlateDecode' || this.#room <= 0) return ''
    try {
      const text = inflateSync(Buffer.from(data, 'latin1'), {
        // What is there of a damaged stream is worth reading.
        finishFlush: constants.Z_SYNC_FLUSH,
        maxOutputLength: this.#room,
      }).toString('latin1')
      this.#room -= text.length
      return text
    } catch {
      return ''
    }
  }

  /** Newer files pack their smaller objects together. */
  #unpack(place: Place): void {
    const dictionary = this.read(place.text, place.position).next()
    if (!(dictionary instanceof Map) || dictionary.get('Type') !== 'ObjStm') return
    const text = this.#streamAt(place)
    const first = Number(dictionary.get('First'))
    const numbers = text.slice(0, first).trim().split(/\s+/).map(Number)
    for (let index = 0; index + 1 < numbers.length; index += 2) {
      this.#places.set(numbers[index], { text, position: first + numbers[index + 1] })
    }
  }
}
