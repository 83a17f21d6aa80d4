import { texPattern } from '../../render/core/text/texPattern'

const formulas = new RegExp(texPattern, 'g')
/** Characters that no text uses, one for each formula. */
const FIRST = 0xe000

/** Works on a text whose formulas are one sign each, and puts them back wherever these have gone. */
export function aroundFormulas(text: string, work: (text: string) => string): string {
  const found: string[] = []
  const signed = text.replace(formulas, (formula) =>
    String.fromCharCode(FIRST + found.push(formula) - 1),
  )
  return work(signed).replace(
    /[\ue000-\uf8ff]/g,
    (sign) => found[sign.charCodeAt(0) - FIRST] ?? sign,
  )
}
