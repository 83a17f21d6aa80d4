import type { Section } from '../extraction/extractedItem'
import { statementsOf, toldSections, weightOf, withoutNumber } from '../extraction/statements'

/** What a sentence does in its paper. */
export type Role = 'background' | 'aim' | 'method' | 'result' | 'limit'

export interface PaperStatement {
  text: string
  /** The sentence among its neighbours. */
  passage: string
  heading: string
  role: Role
  /** How much it says by itself, and how prominently it stands. */
  weight: number
  source: { title: string; hash_id: string }
}

const ABSTRACT = /^(?:abstract|summary|摘要)$/i

/** By their words sentences tell their role, wherever they stand. */
const wordings: [Role, RegExp][] = [
  [
    'limit',
    /\b(?:limitations?|limited (?:to|by)|caveats?|drawbacks?|future (?:work|research|studies)|remains? (?:open|unclear|unknown|to be)|further (?:research|work|studies|investigation)|(?:should|must) be interpreted|not generali[sz]e|small sample|could not be|were unable|are few|only (?:a few|one|two|three))\b|局限|不足之处|有待|尚未|仍需|今后|未来(?:研究|工作)|样本量(?:较|偏)?小/i,
  ],
  [
    'aim',
    /\b(?:(?:we|this (?:paper|study|article|work|review)|here,? we) (?:aims?|asks?|investigates?|examines?|explores?|introduces?|proposes?|presents?|describes?|address(?:es)?|reports? on)|(?:aim|goal|objective|purpose) (?:of|was|is))\b|本文(?:旨在|提出|研究|探讨|考察|介绍)|本研究(?:旨在|拟)|目的/i,
  ],
  [
    'result',
    /\b(?:we (?:find|found|show|showed|observe|observed|demonstrate|conclude)|(?:results?|findings?|analys[ei]s|data|evidence) (?:show|suggest|indicate|demonstrate|reveal|support)|outperform|significant(?:ly)?|(?:increased|decreased|declined|rose|fell|improved|gained|lost|reduced) (?:by|from|to|the)|in conclusion|taken together|state-of-the-art)|\d\s*%|(?:结果|研究|分析)(?:表明|显示|发现)|结论|显著/i,
  ],
  [
    'method',
    /\bwe (?:use|used|measured?|collected?|took|trained?|compared?|conducted?|recruited?|applied|apply|estimated?|fitted|sampled?|surveyed|interviewed)\b|\b(?:was|were) (?:measured|collected|trained|recruited|randomi[sz]ed|sampled|performed|estimated|calculated|analy[sz]ed|assessed)\b|采用|采集|测定|收集|随机分/i,
  ],
]

/** Where the wording says nothing, the heading may. */
const sections: [Role, RegExp][] = [
  ['limit', /limitation|future work|局限|展望/i],
  [
    'background',
    /introduction|background|related work|motivation|literature review|引言|绪论|背景|综述/i,
  ],
  [
    'method',
    /method|material|procedure|participants|design|implementation|set-?up|model|approach|algorithm|architecture|training|data|sites?|samples?|方法|材料|模型|数据|实验设计/i,
  ],
  [
    'result',
    /results?|findings?|evaluation|experiments?|discussion|conclusions?|结果|讨论|结论|实验/i,
  ],
]

/** What a paper states, in the order of its text. */
export function statementsIn(
  { title, abstract, hash_id }: { title: string; abstract: string; hash_id: string },
  read: Section[],
): PaperStatement[] {
  const told = toldSections(read, title)
  const hasAbstract = told.some(({ heading }) => ABSTRACT.test(heading))
  const known = { heading: 'Abstract', level: 1, paragraphs: [abstract] }
  const source = { title, hash_id }
  // Below a heading of its own, as in "2 Methods", "2.1 Sites".
  let above = ''
  return [...(abstract && !hasAbstract ? [known] : []), ...told].flatMap((section) => {
    const { heading, level, paragraphs } = section
    if (level === 1) above = heading
    return paragraphs.flatMap(statementsOf).map(({ text, passage, index }) => ({
      text,
      passage,
      heading,
      role: roleOf(text, [heading, above]),
      weight: weightOf(text) - index / 10 + prominenceOf(above),
      source,
    }))
  })
}

function roleOf(text: string, headings: string[]): Role {
  const signs = [text].map((text) => wordings.find(([, sign]) => sign.test(text)))
  const places = headings.map((heading) => sections.find(([, sign]) => sign.test(heading)))
  return [...signs, ...places].find(Boolean)?.[0] ?? 'background'
}

function prominenceOf(heading: string): number {
  const name = withoutNumber(heading)
  if (ABSTRACT.test(name)) return 2
  return /^(?:conclusions?|summary and conclusions?|结论)/i.test(name) ? 1.5 : 0
}
