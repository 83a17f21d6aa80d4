export interface Word {
  word: string
  from: number
  to: number
}

/** What the document shall hold, by the robot's own reckoning. */
export class WrittenText {
  /** A line for each paragraph. A citation reads "[7]" there, a formula "{7}". */
  text = ''
  /** Unknown until a click has put it somewhere. */
  caret: number | undefined
  /** Every text since the page opened, letter by letter: undo leads back to one of them. */
  past: string[] = ['']
  /** Undo leads nowhere that is known once another page has written. */
  canUndo = true

  /** The page was opened anew. */
  reopen(text = this.text): void {
    this.change(text)
    this.caret = undefined
    this.past = [text]
    this.canUndo = true
  }

  /** Puts something in the place of a part, and the caret behind it. */
  replace(from: number, to: number, added = ''): void {
    this.change(this.text.slice(0, from) + added + this.text.slice(to))
    this.caret = from + added.length
  }

  type(letters: string): void {
    for (const letter of letters) this.replace(this.caret!, this.caret!, letter)
  }

  /** Moves a part before another place, as a drag does. */
  move({ from, to }: Pick<Word, 'from' | 'to'>, target: number): void {
    const part = this.text.slice(from, to)
    this.text = this.text.slice(0, from) + this.text.slice(to)
    const place = target > from ? target - part.length : target
    this.replace(place, place, part)
  }

  /** The editor is about to draw them together, and what is typed between them would come behind. */
  get isBetweenCitations(): boolean {
    return /\] *$/.test(this.text.slice(0, this.caret)) && /^ *\[/.test(this.text.slice(this.caret))
  }

  /** Whether the caret stands in another paragraph than the word. */
  isCaretApartFrom(word: string): boolean {
    if (this.caret === undefined) return false
    const place = this.text.indexOf(word)
    const between = [place, this.caret].sort((a, b) => a - b) as [number, number]
    return this.text.slice(...between).includes('\n')
  }

  /** Something that was written in another page. */
  insertBehind(word: string, added: string): void {
    const { to } = this.words.find((one) => one.word === word)!
    const { caret } = this
    this.replace(to, to, added)
    // Where the new word begins, or behind a blank there, nobody can tell on which side the caret is.
    if (caret === to || caret === to + 1) this.caret = undefined
    else this.caret = caret && caret > to ? caret + added.length : caret
  }

  change(text: string): void {
    this.text = text
    this.past.push(text)
  }

  get words(): Word[] {
    return Array.from(this.text.matchAll(/[A-Za-z]+/g), ({ 0: word, index }) => ({
      word,
      from: index,
      to: index + word.length,
    }))
  }

  /** The first words of the paragraphs that begin with one. */
  get firstWords(): Word[] {
    return this.words.filter(({ from }) => from === 0 || this.text[from - 1] === '\n')
  }
}
