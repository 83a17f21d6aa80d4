import { usualSigns } from '../../../render/core/text/printedText'
import {
  atomsOf,
  AXIS,
  boxOf,
  centreOf,
  isOperator,
  isTall,
  middleOf,
  sizeOf,
  SMALL,
  type Atom,
} from './atoms'
import type { Box } from '../../pdf/box'
import { joinBraces, joinCopies, joinParts, joinPoints } from './brackets'
import { UNKNOWN } from '../../pdf/fontSigns'
import { joinRules, withBraces, withRules } from './fractions'
import type { Glyph } from '../../pdf/glyphs'
import { median } from '../../pdf/median'
import { symbols } from './latexSymbols'
import { withLimits } from './limits'
import { closing, reachesOverRows, rowsOf, withArrays, withBareColumns } from './lines'

/**
 * Writes what stands on a page as LaTeX, from the places and sizes of its signs; nothing where it isn't sure.
 */
export function writeLatex(glyphs: Glyph[], rules: Box[]): string {
  const usual = withoutEnd(glyphs).map(withUsualSign)
  const joined = joinBraces(joinPoints(joinParts(joinCopies(usual))), joinRules(rules))
  if (joined.glyphs.some(({ text }) => !isReadable(text)) || !isBalanced(joined.glyphs)) return ''
  const atoms = atomsOf(joined.glyphs)
  // Within limits first, since these may hold fractions, and then around them.
  const isSmall = ({ size }: Atom) => size < sizeOf(atoms) * SMALL
  const small = withRules(atoms.filter(isSmall), joined.rules)
  const all = [...small.atoms, ...atoms.filter((atom) => !isSmall(atom))]
  const whole = withRules(withLimits(all, small.unused), small.unused)
  const latex = whole.unused.length ? UNKNOWN : writeBlock(withBraces(whole.atoms))
  return UNSURE.some((sign) => sign.test(latex)) ? '' : latex.replace(/[,.;]$/, '')
}

/** What shows that signs were misread, or put together in a wrong way. */
const UNSURE = [
  // An accent over nothing is a part of some other sign.
  /[\ufffd\u02c6-\u02dd¨¯\p{M}]/u,
  // Some fonts have brackets, equals signs and others in the places of letters.
  /[ðÞ]/,
  // Scanners take letters for Chinese characters.
  /(?<!_\{)\\text\{(?![且或与和若当])\p{Script=Han}\}/u,
  /\\text\{[^{}]*[A-Za-z—][^{}]*\}/,
  // No raised or lowered part has several lines, or is half of something.
  /[_^]\{(?:\\begin\{aligned|[()]\}|[^{}]*=\})/,
]

/** A press keeps its italic letters in the places of Chinese characters. */
function withUsualSign(glyph: Glyph): Glyph {
  const text = usualSigns(glyph.text)
  const isItalic = /\p{Script=Han}/u.test(glyph.text) && /^[A-Za-z]$/.test(text)
  return isItalic ? { ...glyph, text, font: `${glyph.font}-Italic` } : glyph
}

/** Behind several lines, the last comma or point may stand alone. */
function withoutEnd(glyphs: Glyph[]): Glyph[] {
  const [end, last] = glyphs.toSorted((one, other) => other.box.left - one.box.left)
  const isAlone = last && end.box.left - last.box.right > end.size * 0.3
  return isAlone && /^[,.;]$/.test(end.text) ? glyphs.filter((glyph) => glyph !== end) : glyphs
}

/** Some files don't tell what their signs stand for, or call them by squares or letters of distant scripts. */
const isReadable = (text: string) =>
  text in symbols ||
  /^(?!.*[\p{Cc}\p{Co}\p{Cn}■⎯\u0530-\u1cff\ufffd])[\0-\u2fff\p{Script=Han}\ufb00-\ufb06\uff01-\uff5e\u{1d400}-\u{1d7ff}]+$/u.test(
    text,
  )

/** A bracket without its partner shows that a part of the formula is missing. */
function isBalanced(glyphs: Glyph[]): boolean {
  const count = (brackets: string) => glyphs.filter(({ text }) => brackets.includes(text)).length
  return count('([') === count(')]')
}

/** Writes one or several lines. */
function writeBlock(atoms: Atom[]): string {
  const whole = withArrays(atoms)
  const rows = rowsOf(whole)
  if (rows.length < 2) return writeRow(whole)
  if (!reachesOverRows(whole, rows)) {
    const { left } = boxOf(whole)
    const lines = rows.map((row) => {
      const isIndented = boxOf(row).left > left + sizeOf(whole)
      return `&${isIndented ? '\\quad ' : ''}${writeRow(row)}`
    })
    return `\\begin{aligned}${lines.join(' \\\\ ')}\\end{aligned}`
  }
  const beside = withBareColumns(whole)
  return rowsOf(beside).length < 2 ? writeRow(beside) : UNKNOWN
}

function write({ latex, parts = [] }: Atom): string {
  // A root without what stands under it.
  if (latex === '\\sqrt') return UNKNOWN
  const written = parts.map(writeBlock)
  return latex.replace(/(?<!\\)#/g, () => written.shift() ?? '')
}

/** One line with its raised and lowered signs. */
function writeRow(unsorted: Atom[]): string {
  const whole = unsorted.toSorted((one, other) => one.box.left - other.box.left)
  const size = sizeOf(whole)
  const letters = whole.filter((atom) => atom.size > size * SMALL && !isTall(atom))
  const lines = (letters.length ? letters : whole).map(({ line }) => line)
  // Of two lines, that of the first sign counts.
  const baseline = median([lines[0], ...lines])
  const shiftOf = ({ line }: Atom) => Math.abs(line - baseline)
  // Some programs raise signs without making them smaller.
  const isShifted = (atom: Atom) =>
    !atom.parts && !isTall(atom) && !isOperator(atom) && shiftOf(atom) > size * 0.15
  const atoms = whole.map((atom) =>
    atom.size > size * SMALL && isShifted(atom) ? { ...atom, size: size * 0.7 } : atom,
  )
  const isMain = (atom: Atom, index: number): boolean =>
    atom.size >= size * SMALL ||
    (/^\\frac/.test(atom.latex) && shiftOf(atom) < size * 0.15) ||
    // Between small fractions.
    (/^[-+=]$/.test(atom.latex) &&
      shiftOf(atom) < size * 0.03 &&
      /^\\frac/.test(atoms[index - 1]?.latex))
  const row = atoms.filter(isMain)
  const small = atoms.filter((atom) => !row.includes(atom))

  const marks = new Map(row.map((atom) => [atom, { below: [] as Atom[], above: [] as Atom[] }]))
  const before: Atom[] = []
  for (const atom of small) {
    const base = row.findLast(({ box }) => box.left < middleOf(atom.box))
    if (!base) {
      before.push(atom)
      continue
    }
    const axis = isTall(base) ? centreOf(base.box) : baseline - size * AXIS
    marks.get(base)![centreOf(atom.box) < axis ? 'above' : 'below'].push(atom)
  }

  if (before.some(({ parts }) => parts)) return UNKNOWN
  const sides = tallPairs(row)
  const isRaised = ({ box }: Atom) => centreOf(box) < baseline - size * AXIS
  let latex = before.length
    ? `{}${writeMark(isRaised(before[0]) ? '^' : '_', writeBlock(before))}`
    : ''
  let end = Infinity
  let isAfterWord = false
  for (const atom of row) {
    const { below, above } = marks.get(atom)!
    const { left, right } = boxOf([atom, ...below, ...above])
    const gap = left - end
    const isWord = /^\\(?:math(?:rm|it)|text)/.test(atom.latex)
    if (gap > size * (isWord && isAfterWord ? 0.16 : 0.25) && (isWord || isAfterWord))
      latex += '\\ '
    else if (gap > size * 0.9 && !isRelation.test(atom.latex) && !isRelation.test(latex))
      latex += '\\quad '
    const needsBlank = /\\[a-z]+$/i.test(latex) && /^[a-z]/i.test(atom.latex)
    // What stands above a relation tells why it holds; what is behind it belongs to the next sign.
    const hasReason =
      above.length > 0 && isRelation.test(atom.latex) && middleOf(boxOf(above)) < atom.box.right
    const written = hasReason ? `\\overset{${writeBlock(above)}}{${write(atom)}}` : write(atom)
    latex += (needsBlank ? ' ' : '') + (sides.get(atom) ?? '') + written
    const isMarked = (sign: string) => atom.latex.includes(`${sign}{`) && atom.parts
    if ((below.length && isMarked('_')) || (above.length && isMarked('^'))) return UNKNOWN
    if (below.length + above.length && /^(?:[([]|\\\{)$/.test(atom.latex)) return UNKNOWN
    if (below.length) latex += writeMark('_', writeBlock(below))
    if (above.length && !hasReason) latex += writeMark('^', writeBlock(above))
    end = right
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
