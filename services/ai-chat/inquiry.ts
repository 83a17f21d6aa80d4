import { languageOf, type Language } from '../writer-ai/sentences'
import type { Role } from './paperStatements'
import { termsIn, type Term } from './terms'

/** What a question wants to know. */
export interface Inquiry {
  language: Language
  /** Asks for sentences of one role, or for the paper as a whole. */
  role?: Role | 'whole'
  terms: Term[]
  /** By such words sentences give the kind of answer that is asked for. */
  hint?: RegExp
}

const roles: [Role | 'whole', RegExp][] = [
  [
    'limit',
    /局限(?:性)?|不足(?:之处)?|缺点|缺陷|未来(?:研究|工作)?(?:方向)?|limitations?|weakness(?:es)?|shortcomings?|future (?:work|research)/gi,
  ],
  [
    'whole',
    /总结(?:一下)?|概括|概述|讲了什么|说了什么|主要内容|核心内容|摘要|共同(?:点|之处)|summari[sz]e|summary|overview|what is (?:this|the) (?:paper|article|study) about/gi,
  ],
  [
    'background',
    /研究背景|背景|研究动机|研究意义|为什么要?(?:提出|研究|做)|background|motivation/gi,
  ],
  [
    'method',
    /(?:所?使用的|采用的|研究|实验)?方法|怎么做的|实验设计|研究设计|methods?|methodology|approach/gi,
  ],
  [
    'aim',
    /研究目的|目的|研究目标|研究问题|解决(?:了)?什么问题|创新点|主要贡献|贡献|research questions?|(?:aims?|goals?|purpose|contributions?)(?: of)?/gi,
  ],
  [
    'result',
    /主要(?:的)?(?:发现|结果|结论)|(?:研究|实验)?(?:发现|结果|结论)(?:了什么)?|得出|(?:main |key )?(?:findings?|results?|conclusions?)/gi,
  ],
]

const hints: [RegExp, RegExp][] = [
  [
    /数据|样本|what (?:data|sample)|data ?sets?/i,
    /\b(?:data ?sets?|(?:data|samples?|participants) \w* ?(?:were|was|are|is|come|came|consists?|contains?)|collected|obtained from|taken from)\b|数据(?:来自|来源|集)|样本/i,
  ],
  [/多少|多大|多长|几[个种年次]|how (?:many|much|long|large|often)/i, /\d/],
  [
    /为什么|为何|原因|why|reason/i,
    /\b(?:because|due to|reasons?|therefore|since|caused?|explain\w*|result of|so that)\b|因为|由于|原因|因此/i,
  ],
  [
    /什么是|是什么|指什么|定义|what (?:is|are)|defin/i,
    /\b(?:is|are) (?:an?|the|defined)\b|refers? to|called|是指|定义为|称为/i,
  ],
  [/什么时候|何时|哪年|when/i, /\b(?:after|before|until|since|years?|in \d{4})\b|年|之后|之前/i],
]

/** How the answer shall look is no part of what it is about. */
const form = '(?:简体)?(?:[中英]文|英语|汉语|表格|列表|要点|[一两三几][句段]话)(?:的?形式)?来?'
const wishes = new RegExp(
  [
    `请[用以]${form}(?:回答|回复|列出|给出)?`,
    `[用以]${form}(?:回答|回复|列出|给出|(?=总结|概括|解释|说明))`,
    String.raw`\b(?:answer|reply|respond) (?:in|with|as) [^,.;?!\n]{1,25}`,
  ].join('|'),
  'gi',
)

/** Reads a question; what it leaves unsaid was said in those before it. */
export function inquire([asked = '', ...earlier]: string[]): Inquiry {
  const question = asked.replace(wishes, ' ')
  const role = roles.find(([, sign]) => question.search(sign) >= 0)
  const rest = role ? question.replace(role[1], ' ') : question
  const terms = termsIn(rest)
  const leansOnEarlier = !terms.length && !role && earlier.length > 0
  return {
    language: languageOf(asked),
    role: role?.[0],
    terms: leansOnEarlier ? inquire(earlier).terms : terms,
    hint: hints.find(([asked]) => asked.test(question))?.[1],
  }
}
