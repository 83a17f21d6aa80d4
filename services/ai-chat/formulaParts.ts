import { symbols as commands } from '../extraction/reading/latexSymbols'
import type { Both } from './reply'

const signs: [RegExp, Both][] = [
  [/\\sum/, ['a sum', '求和']],
  [/\\prod/, ['a product of terms', '连乘']],
  [/\\i*int(?![a-z])/, ['an integral', '积分']],
  [/\\[dt]?frac/, ['a fraction', '分式']],
  [/\\sqrt/, ['a root', '开方']],
  [/\\partial/, ['partial derivatives', '偏导数']],
  [/\\nabla/, ['a gradient', '梯度']],
  [/\\lim/, ['a limit', '极限']],
  [/\\(?:log|ln)/, ['a logarithm', '对数']],
  [/\\exp|e\^/, ['an exponential function', '指数函数']],
  [/\\(?:arg)?max|\{arg\s?max/, ['a maximum', '取最大值']],
  [/\\(?:arg)?min|\{arg\s?min/, ['a minimum', '取最小值']],
  [/matrix\}/, ['a matrix', '矩阵']],
  [/\\Delta/, ['a difference (Δ)', '差值（Δ）']],
]

/** How printed texts write the letters that have commands. */
const letters = new Map(
  Object.entries(commands)
    .filter(([sign]) => /\p{Script=Greek}/u.test(sign))
    .map(([sign, command]) => [command.slice(1), sign]),
)

export const withoutTag = (latex: string): string =>
  latex.replace(/\\tag\{[^}]*\}|^\s*\$+|\$+\s*$/g, '').trim()

/** What can be read off a formula without knowing what it is about. */
export function readFormula(latex: string) {
  const formula = withoutTag(latex)
  const equals = formula.indexOf('=')
  const isOneLine = !/\\begin|\\\\/.test(formula)
  const tokens = formula
    .replace(/\\(?:mathrm|mathit|text|operatorname|begin|end)\{[^}]*\}/g, ' ')
    .matchAll(/\\([A-Za-z]+)|[A-Za-z]/g)
  const symbols = Array.from(tokens, ([token, name]) => (name ? letters.get(name) : token))
  return {
    /** What stands before its equals sign. */
    left: equals > 0 && isOneLine ? formula.slice(0, equals).trim() : '',
    operations: signs.filter(([sign]) => sign.test(formula)).map(([, text]) => text),
    /** Its letters as they stand in running text, each once. */
    symbols: [...new Set(symbols.filter((symbol) => symbol !== undefined))],
  }
}
