import type { Piece } from '../../library/pdf/textPainter'
import { symbols } from './latexSymbols'

/** A line of a fraction or a root; as texts are, it is placed from the bottom of the page. */
export interface Rule {
  x: number
  end: number
  y: number
}

/** A part of a formula that keeps its place: a sign, a word, or what has been put together. */
interface Atom {
  latex: string
  x: number
  end: number
  /** The line on which it stands. */
  y: number
  size: number
}

/** Lines of fractions stand so high above the text's own line, in sizes of the text. */
const AXIS = 0.25

/** Writes what stands on a page as LaTeX: fractions, roots, limits, cases, raised and lowered signs. */
export function writeLatex(pieces: Piece[], rules: Rule[]): string {
  const atoms = withAccents(pieces.flatMap(atomsOf).filter(({ latex }) => latex))
  return writeRow(
    atoms.map((atom) => placeRoot(atom, rules)),
    rules,
  )
}

const accents: Record<string, string> = { ˆ: 'hat', '˜': 'tilde', '¯': 'bar', '˙': 'dot' }

/** Accents are signs of their own, over others. */
function withAccents(atoms: Atom[]): Atom[] {
  const isOver = (accent: Atom, { x, end, y, size }: Atom) => {
    const middle = (accent.x + accent.end) / 2
    return middle > x && middle < end + size * 0.15 && Math.abs(accent.y - y) < size / 2
  }
  const found = atoms.filter(({ latex }) => latex in accents)
  return atoms.flatMap((atom) => {
    if (found.includes(atom)) return []
    const accent = found.find((accent) => isOver(accent, atom))
    return accent ? { ...atom, latex: `\\${accents[accent.latex]}{${atom.latex}}` } : atom
  })
}

/** Some fonts draw roots from the top, others from the line on which the text stands. */
function placeRoot(atom: Atom, rules: Rule[]): Atom {
  const bar = atom.latex === '\\sqrt' && rules.find((rule) => isBarOf(atom, rule))
  return bar ? { ...atom, y: bar.y - atom.size * 0.7 } : atom
}

const isBarOf = ({ end, size }: Atom, rule: Rule) => Math.abs(end - rule.x) < size / 2

function atomsOf({ text, x, end, y, size }: Piece): Atom[] {
  const width = (end - x) / text.length
  return [...text.matchAll(/\p{Script=Latin}{2,}|[^\s\p{Cc}]/gu)].map(({ 0: sign, index }) => ({
    latex: commandOf(sign, width * text.length < size / 20),
    x: x + index * width,
    end: x + (index + sign.length) * width,
    y,
    size,
  }))
}

const functions =
  /^(?:sin|cos|tan|log|ln|exp|max|min|lim|det|arg|sup|inf|gcd|dim|ker|argmax|argmin)$/

function commandOf(sign: string, hasNoWidth: boolean): string {
  // A stroke over the sign behind it.
  if (sign === '6' && hasNoWidth) return '\\not'
  if (functions.test(sign))
    return sign.startsWith('argm') ? `\\operatorname*{${sign}}` : `\\${sign}`
  if (/^\p{L}{3,}$/u.test(sign)) return `\\mathrm{${sign}}`
  return symbols[sign] ?? sign.replace(/[{}$%#&_^~\\]/, '\\$&')
}

function writeRow(atoms: Atom[], rules: Rule[]): string {
  // The longest line first: the others stand above or below it.
  const [rule, ...others] = rules.toSorted((one, other) => lengthOf(other) - lengthOf(one))
  if (!rule) return writeCases(atoms)
  const isSpanned = ({ x, end }: { x: number; end: number }) => {
    const middle = (x + end) / 2
    return middle > rule.x - 1 && middle < rule.end + 1
  }
  const isAbove = ({ y, size = 0 }: { y: number; size?: number }) => y + size * 0.3 > rule.y
  const largest = Math.max(...atoms.map(({ size }) => size))
  const near = atoms.filter((atom) => isSpanned(atom) && Math.abs(atom.y - rule.y) < largest * 3.5)
  const root = atoms.find((atom) => atom.latex === '\\sqrt' && isBarOf(atom, rule))
  // Tall roots are drawn in several parts.
  const isPartOfRoot = ({ latex, end }: Atom) =>
    root?.latex === latex && Math.abs(end - root.end) < 1
  const above = root ? [] : near.filter(isAbove)
  const below = near.filter((atom) => !above.includes(atom) && !isPartOfRoot(atom))
  const inside = [...above, ...below]
  const rest = atoms.filter((atom) => !inside.includes(atom) && !isPartOfRoot(atom))
  if (!below.length || (!above.length && !root)) return writeRow(atoms, others)

  const inner = others.filter(isSpanned)
  const under = writeRow(below, root ? inner : inner.filter((one) => !isAbove(one)))
  const over = writeRow(above, inner.filter(isAbove))
  const line = baselineOf(rest.filter(({ size }) => size > largest * 0.85))
  const isInLine = Math.abs(rule.y - line - largest * AXIS) < largest * 0.2
  const size = isInLine || root ? largest : Math.max(...inside.map((atom) => atom.size))
  const whole: Atom = {
    latex: root ? `\\sqrt{${under}}` : `\\frac{${over}}{${under}}`,
    x: root?.x ?? rule.x,
    end: rule.end,
    y: root ? baselineOf(below) : rule.y - size * AXIS,
    size,
  }
  const outer = others.filter((one) => !inner.includes(one))
  return writeRow([...rest, whole], outer)
}

const lengthOf = ({ x, end }: Rule) => end - x

/** Several lines behind a brace; its parts have no signs of their own in most fonts. */
function writeCases(atoms: Atom[]): string {
  const brace = atoms.filter(({ latex }) => /^(?:[\uf8f1-\uf8f3\u23a7-\u23a9]|\\\{)$/.test(latex))
  const start = Math.max(...brace.map(({ end }) => end))
  const behind = atoms.filter((atom) => !brace.includes(atom) && atom.x > start - 1)
  const size = Math.max(...behind.map((atom) => atom.size))
  const rows: Atom[][] = []
  for (const atom of behind.toSorted((one, other) => other.y - one.y)) {
    const last = rows.at(-1)?.at(-1)
    if (last && last.y - atom.y < size * 0.55) rows.at(-1)!.push(atom)
    else rows.push([atom])
  }
  if (!brace.length || rows.length < 2) return writeMarks(atoms)
  const before = atoms.filter((atom) => !brace.includes(atom) && !behind.includes(atom))
  return `${writeMarks(before)}\\begin{cases}${rows.map(writeMarks).join(' \\\\ ')}\\end{cases}`
}

const isOperator = ({ latex }: Atom) =>
  /^\\(?:sum|prod|bigcup|bigcap|max|min|sup|inf|lim|operatorname\*.*)$/.test(latex)

/** One line with its raised and lowered signs, and with the limits of its operators. */
function writeMarks(atoms: Atom[]): string {
  if (!atoms.length) return ''
  const size = Math.max(...atoms.map((atom) => atom.size))
  const large = new Set(atoms.filter((atom) => atom.size > size * 0.85))
  const baseline = baselineOf([...large])
  const apart = atoms.filter(
    (atom) => !large.has(atom) && Math.abs(atom.y - baseline) > size * 0.55,
  )
  const limits = new Map(
    [...large].filter(isOperator).map((operator) => [
      operator,
      {
        '^': chainAt(
          operator,
          apart.filter(({ y }) => y > baseline),
        ),
        _: chainAt(
          operator,
          apart.filter(({ y }) => y < baseline),
        ),
      },
    ]),
  )
  const taken = new Set([...limits.values()].flatMap((sides) => Object.values(sides).flat()))

  let latex = ''
  let marks: Atom[] = []
  const add = (command: string) => {
    const needsBlank = /\\[a-z]+$/i.test(latex) && /^[a-z]/i.test(command)
    latex += needsBlank ? ` ${command}` : command
  }
  const addMarks = (sign: '_' | '^', own: Atom[]) => {
    if (own.length) add(writeMark(sign, writeMarks(own)))
  }
  // A raised and a lowered sign may stand one above the other.
  const endMarks = () => {
    const isRaised = ({ y }: Atom) => y > baseline + size * 0.12
    addMarks(
      '_',
      marks.filter((atom) => !isRaised(atom)),
    )
    addMarks('^', marks.filter(isRaised))
    marks = []
  }
  const row = atoms.filter((atom) => !taken.has(atom)).sort((one, other) => one.x - other.x)
  for (const atom of row) {
    if (!large.has(atom)) {
      marks.push(atom)
      continue
    }
    endMarks()
    add(atom.latex)
    const { _: below, '^': above } = limits.get(atom) ?? { _: [], '^': [] }
    // What stands beside the operator belongs to its limits.
    marks.push(...below, ...above)
  }
  endMarks()
  return latex
}

/** A raised or lowered part. Many files call the sign of a transposed matrix a ">". */
export const writeMark = (sign: '_' | '^', latex: string): string =>
  `${sign}{${sign === '^' ? latex.replace(/[>¦]$/, '\\top') : latex}}`

/** What stands over or under an operator: it may be wider, but has no gap. */
function chainAt({ x, end, size }: Atom, atoms: Atom[]): Atom[] {
  const chain: Atom[] = []
  let [left, right] = [x, end]
  for (;;) {
    const next = atoms.find(
      (atom) =>
        !chain.includes(atom) && atom.end > left - size * 0.25 && atom.x < right + size * 0.25,
    )
    if (!next) return chain
    chain.push(next)
    left = Math.min(left, next.x)
    right = Math.max(right, next.end)
  }
}

function baselineOf(atoms: Atom[]): number {
  const lines = atoms.map(({ y }) => y).sort((one, other) => one - other)
  return lines[Math.floor(lines.length / 2)] ?? 0
}
