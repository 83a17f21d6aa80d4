import { thingsNamedIn } from '../evidence/aspects'
import { languageOf } from '../writer-ai/sentences'
import { otherNamesOf } from './vocabulary'

/** One thing that a question names. */
export interface Term {
  name: string
  pattern: RegExp
  /** Whether a paper in the other language can be searched for it. */
  isKnownInBoth: boolean
}

/** Who speaks, and how: no subject of a question. */
const aboutAsking = new RegExp(
  `^(?:${[
    '[这那该本此](?:[些个项篇种里样]|其中)?(?:研究|工作|文章?|论文|文献)?|它们?|其|作者|原?文中?|文章|论文',
    '何时|何处|为何|多少|认为|提到|谈到|说到|讨论|涉及|解释|说明|描述|请问|一下|告诉|地区|地方|程度|部分|内容|数量|大小|类型|具体|详细|值得|注意|意思|含义|共同|共性|整体|总体',
    '提出|采用|使用|用到|使用的|took|takes?|part|happens?|used?|using|papers?|articles?|text|authors?|explain|describe|say|mention|depend|tables?|figures?|fig|equations?|图|表格?|公式|handled?|treat(?:ed)?|this|that|these|those|there|here',
  ].join('|')})$`,
  'i',
)

/** Looking through a longer text for terms would keep others waiting. */
const LONGEST = 5000

export function termsIn(whole: string): Term[] {
  const terms = new Map<string, Term>()
  const text = whole.slice(0, LONGEST)
  for (const { text: known, names } of thingsNamedIn(text)) {
    const name = names.find((name) => text.toLowerCase().includes(name.toLowerCase())) ?? known[0]
    if (aboutAsking.test(name)) continue
    const all = [...names, ...otherNamesOf(name)]
    terms.set(name, {
      name,
      pattern: new RegExp(all.map(wordPattern).join('|'), 'i'),
      isKnownInBoth: new Set(all.map(languageOf)).size > 1,
    })
  }
  return [...terms.values()]
}

/** Finds a word in its other forms too: gain, gains, gained, gaining. */
function wordPattern(name: string): string {
  const plain = name
    .replace(/[^\p{L}\p{N}]+/gu, '.')
    .replace(/^(over|under|non|pre|post|multi|anti|inter|intra|self|meta)\.?(?=[a-z]{4})/i, '$1.?')
  if (!/[a-z]$/i.test(plain)) return plain
  const stem = plain.length > 4 ? plain.replace(/(?:ies|es|ed|ing|s|e|y)$/i, '') : plain
  return String.raw`(?<![a-z])${stem}(?:s|es|ed|e|ing|y|ies|ly|al|ion|ions|r|er|ers)?(?![a-z])`
}
