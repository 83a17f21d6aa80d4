import { languageOf, type Language } from '../writer-ai/sentences'
import type { Role } from './paperStatements'
import { subjectsOf, termsIn, type Term } from './terms'

/** By such words sentences give the kind of answer that is wanted. */
export interface Hint {
  sign: RegExp
  /** The sentence before or after may say of what: "Roots are the likely reason." */
  mayLean?: boolean
  /** Finds what they must stand beside: the thing of which a number was asked for. */
  beside?: RegExp
}

/** What a question wants to know. */
export interface Inquiry {
  language: Language
  /** Asks for sentences of one role, for what the findings are good for, or for the paper as a whole. */
  role?: Role | 'use' | 'whole'
  terms: Term[]
  hint?: Hint
  /** Asks where there is most or least of something. */
  extreme?: 'largest' | 'smallest'
}

const roles: [Role | 'use' | 'whole', RegExp][] = [
  [
    'use',
    /有(?:什么|何|哪些)(?:实际|实践|现实|政策)?(?:用处?|意义|启示|价值|帮助|好处|建议)|启示|(?:应用|实践|实用)价值|(?:实际|现实|实践|政策)意义|政策建议|(?:practical |policy )?implications?|what (?:do|does|can) .{0,40}\bmean for|recommend\w*|advice|\buse(?:ful)? (?:to|for)\b/gi,
  ],
  [
    'limit',
    /局限(?:性)?|(?<=[何些么的])不足(?:之处)?(?!的)|缺点|缺陷|未来(?:研究|工作)?(?:方向)?|limitations?|weakness(?:es)?|shortcomings?|future (?:work|research)/gi,
  ],
  [
    'whole',
    /总结(?:一下)?|概括|概述|[讲说]了?(?:些)?什么|(?:研究|关于|讨论)(?:的是|了)?(?:些)?什么|主要内容|核心内容|摘要|共同(?:点|之处)|summari[sz]e|summary|overview|what (?:is|are) (?:this|the|these) (?:papers?|article|study|studies) about/gi,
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

const amounts =
  /多少(?:个|名|位|种|次|条|篇|项)?|多[大高深远重快]|几[个名位种次条项]?|sample size|how (?:many|much|large|deep|old|big|far|high)/i
const numbers =
  /\d|\b(?:two|three|four|five|six|seven|eight|nine|ten|eleven|twelve|(?:thir|four|fif|six|seven|eigh|nine)(?:teen|ty)|twenty|forty|dozens?|hundreds?|half|thirds?|quarters?|twice)\b|[二两三四五六七八九十百千万]/i

const reasons = /为什么|为何|原因|why|reason/i

/** How such answers are asked for, and how they are worded. */
const hints: [RegExp, RegExp][] = [
  [
    /多久|多长时间|几[天年]|持续了?多长|how long|how many (?:years|months|weeks|days)/i,
    /(?:\d|\b(?:one|two|three|four|five|six|seven|eight|nine|ten|twelve|twenty))[\s-](?:years?|months?|weeks?|days?|hours?|minutes?)\b|[\d一二两三四五六七八九十](?: ?个)?[年月周天日]|小时|分钟/i,
  ],
  [
    /多少钱|费用是?多少|how much (?:did|does|do|is|was)\b.*\b(?:cost|pay)/i,
    /[$€£¥]|\b(?:USD|EUR|cost|price)|[\d万]元/i,
  ],
  [
    // Both are also what the sentences speak of.
    /(?=数据)|(?=\bdata\b|\bdata ?sets?)/i,
    /使用了?.{0,12}数据|\b(?:data ?sets?|(?:data|samples?) (?:\w+ )?(?:were|was|come|came|consists?|contains?)|(?:us(?:e|ed|ing)|with|analy[sz]ed) (?:\w+ ){0,3}data|data from|collected|obtained from|taken from)\b|数据(?:来自|来源|集)|样本/i,
  ],
  [
    /哪里|哪儿|何处|哪个(?:城市|国家|地区|地方|省|医院|学校)|\bwhere\b|\b(?:which|what) (?:city|country|region|hospital|place|school)\b/i,
    /\b(?:located|situated|conducted|based|carried out|took place|sites?) (?:in|at|on) (?:the )?\p{Lu}|\b(?:in|at) \p{Lu}\p{Ll}+, \p{Lu}\p{Ll}+|位于|地处|[省市县](?=[^\p{Script=Han}]|的|某)/u,
  ],
  [
    /哪些|哪几[个种类项]?|\b(?:which|what) (?=(?:\w+ ){0,4}\w+s (?:were|are|did|do|have|does)\b)/iu,
    /\b(?:including|namely|such as)\b|\([^()]*,[^()]*,[^()]*\)|\w, [^,.]+,? and |包括|分别[是为]|、[^、]+、/i,
  ],
  [
    reasons,
    /\b(?:because|due to|reasons?|therefore|since|caused?|explain\w*|result of|so that)\b|因为|由于|原因|因此/i,
  ],
  [/什么时候|何时|哪一?年|when/i, /\b(?:after|before|until|since|years?|in \d{4})\b|年|之后|之前/i],
]

/** Asks what something is, or what it is short for. */
const definitions =
  /什么是|是什么(?:意思)?|指什么|的?定义|含义|what (?:is|are|does)|stand for|defin\w+/i

/** Words for the most and the least of something, in questions and in answers. */
const extremes: [NonNullable<Inquiry['extreme']>, RegExp][] = [
  [
    'largest',
    /最[大多高长强好快重深厚]|\b(?:most|largest|highest|biggest|greatest|longest|strongest|best|maximum)\b/i,
  ],
  [
    'smallest',
    /最[小少低短弱差慢轻浅薄]|\b(?:fewest|least|smallest|lowest|shortest|weakest|worst|minimum)\b/i,
  ],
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

/** The words that ask for a number or a place are nothing that a paper speaks of. */
const withoutAsking = (question: string): string =>
  [amounts, ...hints.map(([asked]) => asked)].reduce(
    (left, asked) => left.replace(asked, ' '),
    question,
  )

function hintOf(question: string, terms: Term[]): Hint | undefined {
  const hint = hints.find(([asked]) => asked.test(question))
  if (hint) return { sign: hint[1], mayLean: hint[0] === reasons }
  const amount = amounts.exec(question)
  if (amount) return { sign: numbers, mayLean: true, beside: countedIn(question, amount, terms) }
  if (!terms.length || !definitions.test(question)) return undefined
  const name = terms[0].pattern.source
  const meaning = String.raw`\s*(?:\([^)]*\) )?(?:(?:is|are) (?:an?|the|defined)|refers? to|means|是指|是一种|指的是|定义为)`
  return {
    sign: new RegExp(
      String.raw`[(（](?:${name})[)）]|(?:${name})${meaning}|(?:present|introduce|propose)s? (?:${name})|提出了?(?:${name})`,
      'i',
    ),
  }
}

const people =
  /(?:participant|patient|respondent|adult|individual|subject|student|interviewee|volunteer|women|men|children|people|person)s?\b|\bn\s*=|[名位例]|患者|学生|受试者|参与者|被试|受访者/gi
/** People are counted under many names, and samples mostly consist of them. */
const asksForPeople =
  /人|参与者|受试者|被试|样本|sample size|participants?|people|subjects?|respondents?/i

/** What "how many" counts is the last word before what is said of it. */
const countedWord =
  /^\s*((?:[\w-]+\s+){0,3}?[\w-]+)(?=\s+(?:were|was|are|is|did|do|does|have|has|had|can|in|of|at|on|from|per|took|participated|received)\b|\W*$)/i

/** "How many plots" counts plots; "how much did it fall" may count anything that it names. */
function countedIn(question: string, { 0: asked, index }: RegExpExecArray, terms: Term[]): RegExp {
  const rest = question.slice(index + asked.length)
  const isSample = /样本(?:量|大小|规模)?(?:有|是)?$/.test(question.slice(0, index))
  if (isSample || asksForPeople.test(asked + rest.slice(0, 16))) return people
  const isCount = /many|[个名位种次条篇几项]/.test(asked)
  const [run = ''] = /^\p{Script=Han}+/u.exec(rest) ?? countedWord.exec(rest) ?? []
  const word = run.trim().replace(/^.*\s/, '')
  const counted = isCount && word ? termsIn(word).slice(0, 1) : terms
  return new RegExp(counted.map(({ pattern }) => pattern.source).join('|'), 'gi')
}

/** Such questions change one thing about the one before. */
const following =
  /^(?:那么?|还有|而|and\b|what about|how about)|呢[\s？?]*$|它|他们|\b(?:it|its|they|their|them)\b/i

/** Reads a question; what it leaves unsaid was said in those before it. */
export function inquire([asked = '', ...earlier]: string[]): Inquiry {
  const question = asked.replace(wishes, ' ')
  const role = roles.find(([, sign]) => question.search(sign) >= 0)
  const rest = role ? question.replace(role[1], ' ') : question
  const terms = termsIn(withoutAsking(rest))
  const extreme = extremes.find(([, sign]) => sign.test(question))
  const own: Inquiry = {
    language: languageOf(asked),
    role: role?.[0],
    terms,
    hint: extreme ? { sign: extreme[1] } : hintOf(question, terms),
    extreme: extreme?.[0],
  }
  const namesNothing = !own.role && !subjectsOf(own.terms).length
  if (!earlier.length || !(namesNothing || following.test(question))) return own
  return continued(own, inquire(earlier), namesNothing)
}

/** A question with the subject of the one before it. */
function continued(own: Inquiry, before: Inquiry, namesNothing: boolean): Inquiry {
  const known = new Set(own.terms.map(({ name }) => name))
  const kept = before.terms
    .filter(({ name }) => !known.has(name))
    .map((term) => (namesNothing ? term : { ...term, kind: 'vague' as const }))
  return {
    language: own.language,
    role: own.role ?? before.role,
    terms: [...own.terms, ...kept],
    hint: own.hint ?? before.hint,
    extreme: own.extreme ?? before.extreme,
  }
}
