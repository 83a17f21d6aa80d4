import { around, heightOf, sharedHeight, sharedWidth, widthOf, type Box } from './box'
import { isTall, joinParts, joinPoints } from './brackets'
import { UNKNOWN, type Glyph } from './glyphs'
import { symbols } from './latexSymbols'

/** A part of a formula that keeps its place: a sign, a word, or what has been put together. */
export interface Atom {
  latex: string
  box: Box
  /** The line on which it stands. */
  line: number
  size: number
}

/** Lines of fractions stand so high above the text's own line, in sizes of the text. */
const AXIS = 0.25
/** Raised and lowered signs are smaller than this, in sizes of the text. */
const SMALL = 0.87

/**
 * Writes what stands on a page as LaTeX, from the places and sizes of its signs; nothing where it isn't sure.
 */
export function writeLatex(glyphs: Glyph[], rules: Box[]): string {
  const signs = joinPoints(joinParts(glyphs))
  if (signs.some(({ text }) => !isReadable(text))) return ''
  const atoms = withLimits(withAccents(withStrokes(wordsOf(signs))))
  const { whole, unused } = withRules(atoms, joinRules(rules))
  const latex = unused.length ? UNKNOWN : writeBlock(whole)
  return latex.includes(UNKNOWN) ? '' : latex.replace(/[,.;]$/, '')
}

/** Some files don't tell what their signs stand for. */
const isReadable = (text: string) =>
  text in symbols ||
  /^(?!.*[\p{Cc}\p{Co}\p{Cn}\ufffd])[\0-\u2fff\ufb00-\ufb06\u{1d400}-\u{1d7ff}]+$/u.test(text)

// ---- Signs and words

const functions =
  /^(?:sin|cos|tan|cot|sec|sinh|cosh|tanh|arcsin|arccos|arctan|log|ln|lg|exp|max|min|lim|det|arg|sup|inf|gcd|dim|ker|deg|Pr)$/

/** Such as "log". */
export const isFunction = (text: string): boolean => functions.test(text)

/** In these, each letter is a variable. */
const isOfFormulas = (font: string) => /CMMI|CMB?SY|MSBM|Math/i.test(font)
const isItalic = (font: string) => /Ital|Obli|CMTI|Slant|-It$/i.test(font)

/** Letters that stand together in an upright font are a word. */
function wordsOf(glyphs: Glyph[]): Atom[] {
  const words: Glyph[][] = []
  const isLetter = ({ text }: Glyph) => /^\p{Script=Latin}+$/u.test(text)
  for (const glyph of glyphs.toSorted((one, other) => one.box.left - other.box.left)) {
    const word = words.find((word) => {
      const last = word[word.length - 1]
      return (
        isLetter(glyph) &&
        isLetter(last) &&
        last.font === glyph.font &&
        Math.abs(last.line - glyph.line) < 0.5 &&
        Math.abs(last.size - glyph.size) < 0.5 &&
        !isOfFormulas(glyph.font) &&
        glyph.box.left - last.box.right < glyph.size * 0.16
      )
    })
    if (word) word.push(glyph)
    else words.push([glyph])
  }
  // Two variables stand as near to each other as two letters of a word.
  const split = words.flatMap((word) =>
    word.length < 3 && isItalic(word[0].font) ? word.map((glyph) => [glyph]) : [word],
  )
  return split.map((word) => {
    const [{ font, line, size }] = word
    const text = word.map(({ text }) => plain(text)).join('')
    const box = around(word.map(({ box }) => box))
    const atom = { latex: commandOf(text, font), box, line, size }
    return isTall(atom) || isOperator(atom) ? { ...atom, line: centreOf(box) + size * AXIS } : atom
  })
}

/** Letters of formulas have signs of their own in some fonts. */
const plain = (text: string) =>
  text.replace(/[\ufb00-\ufb06\u{1d400}-\u{1d7ff}]/gu, (sign) => sign.normalize('NFKC'))

function commandOf(text: string, font: string): string {
  if (functions.test(text)) return `\\${text}`
  if (/^arg(?:max|min)$/.test(text)) return `\\operatorname*{${text}}`
  if (/^\p{L}{2,}$/u.test(text)) return `\\${isItalic(font) ? 'mathit' : 'mathrm'}{${text}}`
  if (/^[A-Z]$/.test(text)) {
    if (/CMB?SY|EUSM|RSFS/.test(font)) return `\\mathcal{${text}}`
    if (/MSBM|BBOLD|DSROM/i.test(font)) return `\\mathbb{${text}}`
  }
  const command = symbols[text] ?? text.replace(/[{}$%#&_\\]/, '\\$&')
  if (/^\p{L}$/u.test(text) && /CMMIB|BoldItal/i.test(font)) return `\\boldsymbol{${command}}`
  if (/^[A-Za-z]$/.test(text) && /CMBX|Bold/i.test(font)) return `\\mathbf{${command}}`
  return command
}

/** A stroke through a sign is drawn by itself. */
function withStrokes(atoms: Atom[]): Atom[] {
  const crossed = atoms.filter(({ latex }) => canBeCrossed.test(latex))
  const strokes = atoms.filter(({ latex }) => latex === '\u0338' || latex === '/')
  const isAcross = (stroke: Atom, { box }: Atom) =>
    sharedWidth(stroke.box, box) > widthOf(stroke.box) / 2
  return atoms.flatMap((atom) => {
    if (strokes.includes(atom) && crossed.some((other) => isAcross(atom, other))) return []
    const isCrossed = crossed.includes(atom) && strokes.some((stroke) => isAcross(stroke, atom))
    return isCrossed ? { ...atom, latex: `\\not${atom.latex}` } : atom
  })
}

const canBeCrossed = /^(?:=|\\(?:in|ni|subset|subseteq|equiv|sim|exists|leq|geq|mid|parallel))$/

const accents: Record<string, string> = {
  ...{ ˆ: 'hat', '^': 'hat', '\u0302': 'hat', '˜': 'tilde', '~': 'tilde', '\u0303': 'tilde' },
  ...{ '¯': 'bar', ˉ: 'bar', '\u0304': 'bar', '˙': 'dot', '\u0307': 'dot', '¨': 'ddot' },
  ...{ '\u20d7': 'vec', '→': 'vec', '\\to': 'vec', '-': 'bar', '\\sim': 'tilde', '\\cdot': 'dot' },
}
const wideAccents: Record<string, string> = { hat: 'widehat', tilde: 'widetilde', bar: 'overline' }

/** Accents are signs of their own, over others. */
function withAccents(atoms: Atom[]): Atom[] {
  for (const accent of atoms.filter(({ latex }) => latex in accents)) {
    const under = atoms.filter(({ box, latex, size }) => {
      const gap = box.top - accent.box.bottom
      const isUnder = sharedWidth(box, accent.box) > Math.min(widthOf(box), widthOf(accent.box)) / 2
      return !(latex in accents) && isUnder && gap > -size * 0.15 && gap < size * 0.2
    })
    if (!under.length || under.some(isOperator)) continue
    const name = accents[accent.latex]
    const command = under.length > 1 ? (wideAccents[name] ?? name) : name
    const whole = {
      ...under[0],
      latex: `\\${command}{${writeBlock(under)}}`,
      box: around([...under, accent].map(({ box }) => box)),
    }
    atoms = [...atoms.filter((atom) => atom !== accent && !under.includes(atom)), whole]
  }
  return atoms
}

const isOperator = ({ latex }: Pick<Atom, 'latex'>) =>
  /^\\(?:sum|(?:co)?prod|big[a-z]+|max|min|sup|inf|lim|operatorname\*.*)$/.test(latex)

/** Puts together large operators with what stands above and below them. */
function withLimits(atoms: Atom[]): Atom[] {
  const operators = atoms.filter(isOperator)
  const distance = ({ box }: Atom, atom: Atom) =>
    Math.abs(box.left + box.right - atom.box.left - atom.box.right)
  for (const operator of operators) {
    const small = atoms.filter(
      (atom) =>
        atom.size < operator.size * SMALL &&
        operators.every((other) => distance(other, atom) >= distance(operator, atom)),
    )
    const above = limitAt(operator, small, ({ top }) => [top, -1])
    const below = limitAt(operator, small, ({ bottom }) => [bottom, 1])
    const inside = [operator, ...above, ...below]
    if (inside.length < 2) continue
    const marks =
      (below.length ? writeMark('_', writeBlock(below)) : '') +
      (above.length ? writeMark('^', writeBlock(above)) : '')
    const whole = {
      ...operator,
      latex: operator.latex + marks,
      box: around(inside.map(({ box }) => box)),
    }
    atoms = [...atoms.filter((atom) => !inside.includes(atom)), whole]
  }
  return atoms
}

/** What stands over or under an operator: it may be wider, but has no gap. */
function limitAt(
  { box, size }: Atom,
  atoms: Atom[],
  edgeOf: (box: Box) => [edge: number, direction: number],
): Atom[] {
  const [edge, direction] = edgeOf(box)
  const possible = atoms.filter((atom) => {
    const distance = (centreOf(atom.box) - edge) * direction
    return distance > 0 && distance < size * 1.1
  })
  const chain: Atom[] = []
  let { left, right } = box
  for (;;) {
    const next = possible.find(
      (atom) =>
        !chain.includes(atom) &&
        atom.box.right > left - size * 0.45 &&
        atom.box.left < right + size * 0.45,
    )
    if (!next) return chain
    chain.push(next)
    left = Math.min(left, next.box.left)
    right = Math.max(right, next.box.right)
  }
}

// ---- Fractions and roots

/** Some programs draw a line twice, or in several pieces. */
function joinRules(rules: Box[]): Box[] {
  const joined: Box[] = []
  for (const rule of rules.toSorted((one, other) => one.left - other.left)) {
    const last = joined.find(
      (other) => Math.abs(other.top - rule.top) < 1 && sharedWidth(other, rule) > -0.5,
    )
    if (last) Object.assign(last, around([last, rule]))
    else joined.push({ ...rule })
  }
  return joined
}

/** Puts together what stands above and below lines, the inner ones first. */
function withRules(atoms: Atom[], rules: Box[]) {
  const unused: Box[] = []
  let whole = atoms
  for (const rule of rules.toSorted((one, other) => widthOf(one) - widthOf(other))) {
    const found = underRoot(whole, rule) ?? aroundRule(whole, rule)
    if (found) whole = [...whole.filter((atom) => !found.inside.includes(atom)), found]
    else unused.push(rule)
  }
  return { whole, unused }
}

interface Whole extends Atom {
  /** What it is made of. */
  inside: Atom[]
}

function underRoot(atoms: Atom[], rule: Box): Whole | undefined {
  const root = atoms.find(
    ({ latex, box, size }) =>
      latex === '\\sqrt' &&
      Math.abs(box.right - rule.left) < size * 0.3 &&
      Math.abs(box.top - rule.top) < size * 0.3,
  )
  if (!root) return undefined
  const { size } = root
  const radicand = atoms.filter(
    (atom) =>
      atom !== root &&
      isWithin(rule, atom) &&
      atom.box.top > rule.top - 1 &&
      centreOf(atom.box) < root.box.bottom + size * 0.2,
  )
  const degree = atoms.filter(
    ({ box, size: own }) =>
      own < size * SMALL &&
      box.right < root.box.right &&
      box.right > root.box.left &&
      box.bottom < centreOf(root.box) + size * 0.2,
  )
  if (!radicand.length) return undefined
  const inside = [root, ...radicand, ...degree]
  const index = degree.length ? `[${writeBlock(degree)}]` : ''
  const largest = radicand.reduce((one, other) => (other.size > one.size ? other : one))
  return {
    inside,
    latex: `\\sqrt${index}{${writeBlock(radicand)}}`,
    box: around([rule, ...inside.map(({ box }) => box)]),
    line: largest.line,
    size: largest.size,
  }
}

function aroundRule(atoms: Atom[], rule: Box): Whole | undefined {
  const above = chainFrom(rule, atoms, 'above')
  const below = chainFrom(rule, atoms, 'below')
  if (!below.length) return undefined
  const inside = [...above, ...below]
  const box = around([rule, ...inside.map(({ box }) => box)])
  const size = Math.max(...inside.map(({ size }) => size))
  const under = writeBlock(below)
  return above.length
    ? {
        inside,
        latex: `\\frac{${writeBlock(above)}}{${under}}`,
        box,
        line: rule.top + size * AXIS,
        size,
      }
    : { inside, latex: `\\overline{${under}}`, box, line: below[0].line, size }
}

const isWithin = ({ left, right }: Box, { box }: Atom) => {
  const middle = (box.left + box.right) / 2
  return middle > left - 1 && middle < right + 1
}

/** What stands at a line of a fraction, and on from there without a gap. */
function chainFrom(rule: Box, atoms: Atom[], side: 'above' | 'below'): Atom[] {
  const possible = atoms.filter(
    (atom) =>
      isWithin(rule, atom) &&
      (side === 'above' ? centreOf(atom.box) < rule.top : centreOf(atom.box) > rule.bottom),
  )
  const gapTo = (edge: Box, { box }: Atom) => -sharedHeight(edge, box)
  const nearest = possible.toSorted((one, other) => gapTo(rule, one) - gapTo(rule, other))[0]
  if (!nearest || gapTo(rule, nearest) > nearest.size * 0.8) return []
  const chain = [nearest]
  for (;;) {
    const reach = around(chain.map(({ box }) => box))
    const next = possible.find(
      (atom) => !chain.includes(atom) && gapTo(reach, atom) < atom.size * 0.22,
    )
    if (!next) return chain
    chain.push(next)
  }
}

const centreOf = ({ top, bottom }: Box) => (top + bottom) / 2

// ---- Lines of a formula, matrices and cases

/** Writes one or several lines. */
function writeBlock(atoms: Atom[]): string {
  const rows = rowsOf(atoms)
  if (rows.length < 2) return writeRow(atoms)
  const array = findArray(atoms)
  if (array) return writeBlock([...atoms.filter((atom) => !array.inside.includes(atom)), array])
  // A matrix without brackets, or anything else that reaches over several lines.
  const lines = rows.map((row) => row[0].line - sizeOf(atoms) * AXIS)
  if (
    atoms.some(({ box }) => lines.filter((line) => line > box.top && line < box.bottom).length > 1)
  ) {
    return UNKNOWN
  }
  return `\\begin{aligned}${rows.map(writeRow).join(' \\\\ ')}\\end{aligned}`
}

const sizeOf = (atoms: Atom[]) => Math.max(...atoms.map(({ size }) => size))

/** The lines on which the letters of full size stand, each with what belongs to it. */
function rowsOf(atoms: Atom[]): Atom[][] {
  const size = sizeOf(atoms)
  const full = atoms.filter(
    (atom) => atom.size > size * SMALL && !isTall(atom) && !isOperator(atom),
  )
  const rows: Atom[][] = []
  for (const atom of full.toSorted((one, other) => one.line - other.line)) {
    const last = rows.at(-1)
    if (last && atom.line - last[0].line < size * 0.75) last.push(atom)
    else rows.push([atom])
  }
  if (rows.length < 2) return [atoms]
  const lines = rows.map((row) => middleOf(row.map(({ line }) => line)))
  const distanceTo = (line: number, atom: Atom) => Math.abs(line - size * AXIS - centreOf(atom.box))
  for (const atom of atoms) {
    if (full.includes(atom)) continue
    const nearest = lines.reduce((one, other) =>
      distanceTo(other, atom) < distanceTo(one, atom) ? other : one,
    )
    rows[lines.indexOf(nearest)].push(atom)
  }
  return rows
}

const middleOf = (values: number[]) =>
  values.toSorted((one, other) => one - other)[Math.floor(values.length / 2)]

const closing: Record<string, string> = {
  ...{ '(': ')', '[': ']', '\\{': '\\}', '|': '|', '\\Vert': '\\Vert' },
  ...{ '\\lfloor': '\\rfloor', '\\lceil': '\\rceil', '\\langle': '\\rangle' },
}
const names: Record<string, string> = {
  ...{ '()': 'pmatrix', '[]': 'bmatrix', '\\{\\}': 'Bmatrix', '||': 'vmatrix' },
}

/** Several lines between tall brackets, or behind a single brace. */
function findArray(atoms: Atom[]): Whole | undefined {
  const tall = atoms
    .filter((atom) => heightOf(atom.box) > atom.size * 1.7)
    .sort((one, other) => one.box.left - other.box.left)
  const arrays = tall.flatMap((open, index) => {
    if (!(open.latex in closing)) return []
    const close = tall.find(
      ({ latex, box }, at) =>
        at > index &&
        latex === closing[open.latex] &&
        sharedHeight(box, open.box) > heightOf(open.box) * 0.8,
    )
    if (!close && open.latex !== '\\{') return []
    const inner = atoms.filter(
      (atom) =>
        atom.box.left >= open.box.right - 1 &&
        (!close || atom.box.right <= close.box.left + 1) &&
        centreOf(atom.box) > open.box.top - 1 &&
        centreOf(atom.box) < open.box.bottom + 1,
    )
    if (!inner.length || rowsOf(inner).length < 2) return []
    return { open, close, inner }
  })
  // The innermost first.
  const [array] = arrays.sort((one, other) => one.inner.length - other.inner.length)
  if (!array) return undefined
  const { open, close, inner } = array
  const inside = [open, ...inner, ...(close ? [close] : [])]
  const name = close ? names[open.latex + close.latex] : 'cases'
  const box = around(inside.map(({ box }) => box))
  const size = sizeOf(inner)
  const cells = cellsOf(rowsOf(inner), size * (close ? 0.5 : 1))
  const body = cells.map((row) =>
    row.map((cell) => (cell.length ? writeRow(cell) : '')).join(' & '),
  )
  return {
    inside,
    latex: `\\begin{${name}}${body.join(' \\\\ ')}\\end{${name}}`,
    box,
    line: centreOf(open.box) + size * AXIS,
    size,
  }
}

/** Columns are parted by gaps that go through all rows. */
function cellsOf(rows: Atom[][], gap: number): Atom[][][] {
  const columns: Box[] = []
  for (const { box } of rows.flat().sort((one, other) => one.box.left - other.box.left)) {
    const last = columns.at(-1)
    if (last && box.left - last.right < gap) last.right = Math.max(last.right, box.right)
    else columns.push({ ...box })
  }
  return rows.map((row) =>
    columns.map(({ left, right }) =>
      row.filter(({ box }) => box.left >= left && box.right <= right),
    ),
  )
}

// ---- One line

/** One line with its raised and lowered signs, and with the limits of its operators. */
function writeRow(atoms: Atom[]): string {
  const size = sizeOf(atoms)
  const letters = atoms.filter((atom) => atom.size > size * SMALL && !isTall(atom))
  const baseline = middleOf((letters.length ? letters : atoms).map(({ line }) => line))
  const isMain = (atom: Atom) =>
    atom.size >= size * SMALL ||
    (/^\\frac/.test(atom.latex) && Math.abs(atom.line - baseline) < size * 0.15)
  const row = atoms.filter(isMain).sort((one, other) => one.box.left - other.box.left)
  const small = atoms.filter((atom) => !row.includes(atom))

  const marks = new Map(row.map((atom) => [atom, { below: [] as Atom[], above: [] as Atom[] }]))
  const before: Atom[] = []
  for (const atom of small) {
    const base = row.findLast(({ box }) => box.left < (atom.box.left + atom.box.right) / 2)
    if (!base) {
      before.push(atom)
      continue
    }
    const axis = isTall(base) ? centreOf(base.box) : baseline - size * AXIS
    marks.get(base)![centreOf(atom.box) < axis ? 'above' : 'below'].push(atom)
  }

  const sides = tallPairs(row)
  const isRaised = ({ box }: Atom) => centreOf(box) < baseline - size * AXIS
  let latex = before.length
    ? `{}${writeMark(isRaised(before[0]) ? '^' : '_', writeBlock(before))}`
    : ''
  let end = Infinity
  let isAfterWord = false
  for (const atom of row) {
    const { below, above } = marks.get(atom)!
    const boxes = [atom, ...below, ...above].map(({ box }) => box)
    const gap = Math.min(...boxes.map(({ left }) => left)) - end
    const isWord = /^\\math(?:rm|it)/.test(atom.latex)
    if (gap > size * 0.25 && (isWord || isAfterWord)) latex += '\\ '
    else if (gap > size * 0.9 && !isRelation.test(atom.latex) && !isRelation.test(latex))
      latex += '\\quad '
    const needsBlank = /\\[a-z]+$/i.test(latex) && /^[a-z]/i.test(atom.latex)
    latex += (needsBlank ? ' ' : '') + (sides.get(atom) ?? '') + atom.latex
    if (below.length) latex += writeMark('_', writeBlock(below))
    if (above.length) latex += writeMark('^', writeBlock(above))
    end = Math.max(...boxes.map(({ right }) => right))
    isAfterWord = isWord
  }
  return latex
}

const isRelation = /^(?:[=<>]|\\(?:leq|geq|approx|equiv|sim|in|to))$|=$/

/** A raised or lowered part. Many files call the sign of a transposed matrix a ">". */
export const writeMark = (sign: '_' | '^', latex: string): string =>
  sign === '^' && /^(?:\\prime)+$/.test(latex)
    ? latex.replaceAll('\\prime', "'")
    : `${sign}{${sign === '^' ? latex.replace(/[>¦]$/, '\\top') : latex}}`

/** Tall brackets grow with what they hold. */
function tallPairs(row: Atom[]): Map<Atom, string> {
  const sides = new Map<Atom, string>()
  const open: Atom[] = []
  for (const atom of row.filter((atom) => isTall(atom))) {
    const last = open.at(-1)
    if (last && atom.latex === closing[last.latex]) {
      open.pop()
      sides.set(last, '\\left').set(atom, '\\right')
    } else if (atom.latex in closing) open.push(atom)
  }
  return sides
}
