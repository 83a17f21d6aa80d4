/** Writes simple TeX formulas, such as those in titles, with the characters of plain text. */
import { SYMBOLS } from './texSymbols'

const FONTS =
  /^(?:rm|it|bf|cal|text\w*|mbox|hbox|math(?:rm|it|bf|sf|tt|cal|scr|frak|normal)|boldsymbol|bm|operatorname|left|right|displaystyle|scriptstyle)$/
const FUNCTIONS = /^(?:log|ln|exp|sin|cos|tan|max|min|sup|inf|lim|det|dim|ker|mod)$/
const NUMBER_SETS: Partial<Record<string, string>> = {
  C: 'ℂ',
  H: 'ℍ',
  N: 'ℕ',
  P: 'ℙ',
  Q: 'ℚ',
  R: 'ℝ',
  Z: 'ℤ',
}

const RAISED = shiftedCharacters(
  '0123456789+-=()abcdefghijklmnoprstuvwxyz',
  '⁰¹²³⁴⁵⁶⁷⁸⁹⁺⁻⁼⁽⁾ᵃᵇᶜᵈᵉᶠᵍʰⁱʲᵏˡᵐⁿᵒᵖʳˢᵗᵘᵛʷˣʸᶻ',
)
const LOWERED = shiftedCharacters('0123456789+-=()', '₀₁₂₃₄₅₆₇₈₉₊₋₌₍₎')

function shiftedCharacters(plain: string, shifted: string): Map<string, string> {
  const characters = [...shifted]
  return new Map([...plain].map((character, i) => [character, characters[i]]))
}

/** Tells what stands between two dollar signs from text between two sums of money. */
export function isWrittenFormula(text: string): boolean {
  return /[\\^_]/.test(text) || /^\S{1,12}$/.test(text)
}

/** Null for what only TeX can set. */
export function plainFormula(formula: string): string | null {
  const plain = formula
    .replace(/\\sp(?![A-Za-z])/g, '^')
    .replace(/\\sb(?![A-Za-z])/g, '_')
    .replace(/\\mathbb\s*\{?([A-Z])\}?/g, (command, letter) => NUMBER_SETS[letter] ?? command)
    .replace(/\\([A-Za-z]+)/g, (command, name) => {
      if (FONTS.test(name)) return ''
      return FUNCTIONS.test(name) ? name : (SYMBOLS[name] ?? command)
    })
    .replace(/\\[,;:! ]/g, ' ')
    .replace(/\\([%&#])/g, '$1')
    .replace(/([\^_])\s*(?:\{([^{}]*)\}|([^\s{}\\]))/g, (all, command, group, single) => {
      return shifted(group ?? single, command) ?? all
    })
  if (/[\\^_]/.test(plain)) return null
  return plain.replace(/[{}]/g, '').replaceAll("'", '′').trim()
}

/** An exponent ("^") or index ("_") in the characters made for it; null where there are none. */
export function shifted(text: string, command: string): string | null {
  const plain = text.trim()
  // "19th" and "Tc" read well on the line.
  const isReadable = command === '^' ? /^(?:st|nd|rd|th|TM|[°′*†‡]+)$/ : /\p{L}/u
  if (isReadable.test(plain)) return plain
  const characters = command === '^' ? RAISED : LOWERED
  const written = [...plain].map((character) => characters.get(character))
  return written.includes(undefined) ? null : written.join('')
}
