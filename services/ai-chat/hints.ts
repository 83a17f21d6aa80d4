import { countryPattern } from './placeNames'
import { termsIn, type Term } from './terms'

/** What sentences look like that give the kind of answer that a question wants. */
export interface Hint {
  isIn: (text: string) => boolean
  /** The sentence before or after may say of what: "Roots are the likely reason." */
  mayLean?: boolean
  /** Beside sentences that have it, the others say nothing. */
  isNeeded?: boolean
  /** They answer whatever else the question names: an address is where "the system" is, and "in C++" how it was written. */
  isEnough?: boolean
}

export type Extreme = 'largest' | 'smallest'

/** Leaves the word where it is: the sentences speak of it as well. */
const ofData = /(?=数据)|(?=\bdata\b|\bdata ?sets?)/i
const ofTools =
  /(?:什么|哪[种个款些]?)(?:软件|工具|程序|编程语言)|用(?:什么|哪种)语言|\b(?:which|what) (?:\w+ )?(?:software|tools?|programs?|packages?|programming languages?)\b|\blanguage\b.*\b(?:written|implemented)\b/i
const ofAddresses =
  /(?:在哪|哪里|哪儿)(?:里|儿)?(?:可以|能|能够)?(?:下载|获取|找到|得到)|公开|开源|(?:可以|能)?下载|\bwhere can\b|\bavailab(?:le|ility)\b/i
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
    ofAddresses,
    /https?:|\bavailable (?:at|from|on|in|upon|under|via)\b|downloaded from|\b(?:repository|github|zenodo|dryad)\b|下载|获取|开源/i,
  ],
  [
    /(?<!数据.{0,4})(?:哪里|哪儿)|何处|哪(?:个|座|所)(?:城市|国家|地区|地方|省|医院|学校)|\bwhere\b|\b(?:which|what) (?:city|country|region|hospital|place|school)\b/i,
    new RegExp(
      String.raw`\b(?:located|situated) (?:in|at|on) (?:the )?\p{Lu}|位于|地处|[省市县](?=[^\p{Script=Han}]|的|某)|${countryPattern}`,
      'u',
    ),
  ],
  [
    ofData,
    /使用了?.{0,12}数据|\b(?:data ?sets?|(?:data|samples?) (?:\w+ )?(?:were|was|come|came|consists?|contains?)|(?:us(?:e|ed|ing)|with|analy[sz]ed) (?:\w+ ){0,3}data|data from|collected|obtained from|taken from)\b|数据(?:来自|来源|集)|样本/i,
  ],
  [
    ofTools,
    /\b(?:software|Python|MATLAB|SPSS|Stata|SAS|Java|C\+\+|Fortran|TensorFlow|PyTorch|R (?:packages?|version|software)|in R)\b|软件|编程|C\+\+/i,
  ],
  [
    /用了?(?:什么|哪[种个款]?)(?!数据)/i,
    /使用|采用|利用|借助|运用|通过|\bus(?:e|ed|ing)\b|\b(?:implemented|performed|written) (?:in|with)\b/i,
  ],
  [
    /哪些|哪几[个种类项]?|\b(?:which|what) (?=(?:\w+ ){0,4}\w+s (?:were|are|did|do|have|does)\b)/iu,
    /\b(?:including|namely|such as)\b|\([^()]*,[^()]*,[^()]*\)|\w, [^,.]+, (?:and|or) |包括|分别[是为]|、[^、]+、/i,
  ],
  [
    reasons,
    /\b(?:because|due to|reasons?|therefore|since|caused?|explain\w*|result of|so that)\b|因为|由于|原因|因此/i,
  ],
  [/什么时候|何时|哪一?年|when/i, /\b(?:after|before|until|since|years?|in \d{4})\b|年|之后|之前/i],
]

const amounts =
  /多少(?:个|名|位|种|次|条|篇|项)?|多[大高深远重快]|几[个名位种次条项]?|sample size|how (?:many|much|large|deep|old|big|far|high)/i

/** Asks what something is, or what it is short for. */
const definitions =
  /什么是|是什么(?:意思)?|指什么|的?定义|含义|what (?:is|are|does)|stand for|defin\w+/i

/** Words for the most and the least of something, in questions and in answers. */
const extremes: [Extreme, RegExp][] = [
  [
    'largest',
    /最[大多高长强好快重深厚]|\b(?:most|largest|highest|biggest|greatest|longest|strongest|best|maximum)\b/i,
  ],
  [
    'smallest',
    /最[小少低短弱差慢轻浅薄]|\b(?:fewest|least|smallest|lowest|shortest|weakest|worst|minimum)\b/i,
  ],
]

/** Where a question asks for the most or the least of something, which of both. */
export const extremeIn = (question: string): Extreme | undefined =>
  extremes.find(([, sign]) => sign.test(question))?.[0]

/** The words that ask for a number or a place are nothing that a paper speaks of. */
export const withoutAsking = (question: string): string =>
  [amounts, ...hints.map(([asked]) => asked)].reduce(
    (left, asked) => left.replace(asked, ' '),
    question,
  )

export function hintIn(question: string, terms: Term[]): Hint | undefined {
  const extreme = extremes.find(([, sign]) => sign.test(question))
  if (extreme) return { isIn: (text) => extreme[1].test(text) }
  if (asksWho.test(question)) return { isIn: (text) => hasNumberOf(people, text) }
  const hint = hints.find(([asked]) => asked.test(question))
  const amount = amounts.exec(question)
  // "How many people's data" asks for people.
  if (hint && !(amount && hint[0] === ofData)) {
    return {
      isIn: (text) => hint[1].test(text),
      mayLean: hint[0] === reasons,
      isEnough: hint[0] === ofAddresses || hint[0] === ofTools,
    }
  }
  if (amount) {
    const counted = countedIn(question, amount, terms)
    return { isIn: (text) => hasNumberOf(counted, text), mayLean: true, isNeeded: true }
  }
  if (!terms.length || !definitions.test(question)) return undefined
  const definition = definitionOf(terms[0])
  return { isIn: (text) => definition.test(text) }
}

function definitionOf({ pattern }: Term): RegExp {
  const name = `(?:${pattern.source})`
  const meaning = String.raw`\s*(?:\([^)]*\) )?(?:(?:is|are) (?:an?|the|defined)|refers? to|means|是指|是一种|指的是|定义为)`
  const wordings = [
    `[(（]${name}[)）]`,
    name + meaning,
    `(?:present|introduce|propose|call|name)(?:s|d|ed)? ${name}`,
    `提出了?${name}`,
  ]
  return new RegExp(wordings.join('|'), 'i')
}

const people =
  /\b(?:participant|patient|respondent|adult|individual|subject|student|interviewee|volunteer|women|men|children|people|person)s?\b|\b(?:recruited|enrolled|included|surveyed|interviewed)\b|招募|纳入|\bn\s*=|[名位例]|患者|学生|受试者|参与者|被试|受访者/gi
/** People are counted under many names, and samples mostly consist of them. */
const asksForPeople =
  /人|参与者|受试者|被试|样本|sample size|participants?|people|subjects?|respondents?/i

const asksWho =
  /\bwho (?:took part|participated|was (?:studied|included)|were (?:the )?(?:participants|subjects|included))|(?:参与者|受试者|研究对象|被试)(?:都)?(?:是谁|有谁|有哪些|是什么|是哪)/i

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

const number = String.raw`(?:\d[\d.,]*|\b(?:two|three|four|five|six|seven|eight|nine|ten|eleven|twelve|(?:thir|four|fif|six|seven|eigh|nine)(?:teen|ty)|twenty|forty|dozens?|hundreds?|half|thirds?|quarters?|twice)\b|[二两三四五六七八九十百千万])`
/** "Fifteen healthy German" students, 412 例老年患者. */
const numberBefore = new RegExp(
  String.raw`${number}(?:%|[\s-]+(?!(?:of|in|from|to|at|by|and|or|per|for|were|was|than|with|the|an?|[cmk]?m|[mk]?g|days?|weeks?|months?|years?)\b)[a-z-]+){0,3}\s*(?:\p{Script=Han}{0,4})$`,
  'iu',
)
/** "Mortality was 12%", "patients (n = 214)", and "Rain (mm): North hill 310" as tables are told. */
const numberBehind = /^[^\d,.;，。；]{0,8}\d|^[^\d:：]{0,12}[:：][^\d:：]{0,30}\d/

function hasNumberOf(counted: RegExp, text: string): boolean {
  // Numbers of other works are no answer to "how many".
  const plain = text.replace(/\((?:[^()]*\b(?:19|20)\d\d[a-z]?|[\d\s,–-]+)\)/g, ' ')
  return [...plain.matchAll(counted)].some(
    ({ 0: { length }, index }) =>
      numberBefore.test(plain.slice(Math.max(0, index - 50), index)) ||
      numberBehind.test(plain.slice(index + length)),
  )
}
