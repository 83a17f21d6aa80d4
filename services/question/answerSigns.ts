import { isThing, type Term } from './terms'

export type Extreme = 'largest' | 'smallest'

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

const extremeAsked = (question: string) => extremes.find(([, sign]) => sign.test(question))

/** Where a question asks for the most or the least of something, which of both. */
export const extremeIn = (question: string): Extreme | undefined => extremeAsked(question)?.[0]

/** How a kind of answer is asked for, and how it is worded. */
type Wording = [asked: RegExp, told: RegExp]

/** Single facts, which few sentences tell. */
const facts: Wording[] = [
  [
    /^谁|[由被]谁|\bwho\b|\bby whom\b/i,
    /\bby (?:[\w-]+ ){0,4}(?:\w+(?:ists?|ians?)|people|(?:expert|doctor|nurse|student|teacher|author|annotator|coder|rater|reviewer|researcher|engineer|worker|volunteer|participant)s?)\b|[由被请][^，。]{1,15}(?:人|者|[人专教]员|师|家|生|授)/i,
  ],
  [
    /谁(?:资助|出钱)了?|\bwho (?:paid|pays|funded|financed|sponsored)(?: for)?\b/i,
    /\b(?:funded|supported|sponsored) by\b|\bgrants?\b|\bfunding\b|资助|基金/i,
  ],
  [
    /哪(?:里|儿)?(?:可以|能)?(?:下载|获取|找到|得到)|\bwhere can\b|\bavailable\b/i,
    /https?:|\bavailable (?:at|from|on|in|upon|under|via)\b|下载|获取|开源/i,
  ],
  [
    /哪里|哪儿|何处|什么地方|哪(?:个|座|所|几个)?(?:城市|国家|地区|地方|省|医院|学校)|\bwhere\b|\b(?:which|what) (?:city|country|region|hospital|place|school)\b/i,
    /\b(?:located|situated|conducted|carried out|collected|obtained|recruited)\b.{0,60}\b(?:in|at|near|from) (?:the )?(?:\w+ )?\p{Lu}|位于|地处|[省市县](?![场城])/u,
  ],
  [
    /为什么|为何|原因|机[制理]|\bwhy\b|\breasons?\b|\bmechanisms?\b/i,
    /\b(?:because|due to|reasons?|caused?|explain\w*|depend(?:s|ed)? on)\b|因为|由于|[原成]因|导致|引起|解释|主要来自|取决于/i,
  ],
  [
    /例子|举例|\bexamples?\b/i,
    /例如|比如|譬如|为例|\b(?:for example|for instance|e\.g|such as)\b|^consider\b/i,
  ],
  [
    /什么时[候间期]|何时|哪一?[年天]|\bwhen (?:was|were|did|is)\b|\b(?:what|which) years?\b/i,
    /\b(?:19|20)\d\d\b|(?<!\d)(?:19|20)\d\d ?年/,
  ],
  [
    /多[久快]|多长时间|\bhow (?:long|often|fast)\b/i,
    /(?:\d|\b(?:one|two|three|four|five|six|ten|twelve))[\s-]?(?:years?|months?|weeks?|days?|hours?|min(?:ute)?s?|seconds?|h|d|m?s|fps)\b|\bper (?:second|minute|hour)\b|[\d一二三四五六七八九十两] ?(?:个?[月周天日]|年(?!\d|[以的底初月]))|小时|分钟|秒/i,
  ],
  [
    /什么(?:软件|工具|程序|仪器|设备)|\b(?:which|what) (?:software|tools?|programs?|packages?|devices?|instruments?)\b/i,
    /\b(?:software|versions? \d|packages?|SPSS|SAS|Python|MATLAB|Inc|Ltd|GmbH)\b|SPSS|软件|仪/i,
  ],
  [
    /多少钱|便宜|[更太很]贵|成本|费用|价格|\bcheap(?:er)?\b|\bcosts?\b|\bexpensive\b|\bprices?\b/i,
    /成本|费用|价格|支出|\bcosts?\b|\bprices?\b|[$€£¥]\s?\d/i,
  ],
]

const kinds: Wording[] = [
  ...facts,
  [
    /(?<=[率度](?:是|有|达到?)?)多[少高大]|\bwhat(?= (?:\w+ ){0,3}(?:accuracy|precision|recall|rate|frequency|score)\b)/i,
    /\d\s?(?:%|[kM]?Hz)|\b0\.\d/,
  ],
  [
    /多[大高深远重厚老]|\bhow (?:much|large|big|deep|old|far|high|heavy|hot|cold)\b/i,
    /\d\s?(?:%|°|℃|[余多]?[篇条张幅份词句年月天岁元克吨米秒度倍万]|(?:thousand |million |billion )?[a-zµμ]+\b)|[$€£¥]\s?\d/i,
  ],
]

const definitions =
  /什么是|什么意思|指什么|(?<=^[^的]{2,30})是什么|(?:怎[么样]|如何)(?:定义|理解)|定义|^what (?:is|are)(?= (?!.* of |.*\b(?:accuracy|precision|recall|rate|score)\b)(?:an? |the )?(?:[\w-]+ ?){1,3}\?)|\b(?:mean|stand for)\?|\bdefin(?:e[sd]?|ition)\b/i

const counters = '人个名位种次条篇项张家棵株只头匹辆座所间台份笔组类轮片块支场件层段句页道'
const amounts = new RegExp(
  String.raw`(?:(?:[一总]共|共)有?|占)?多少(?!钱)[${counters}]?|几[${counters}]|百分之几|\bhow many\b|\bwhat (?:share|proportion|percentage)\b|\bsample size\b`,
  'i',
)

/** A paper seldom speaks of itself by name. */
const itself =
  /(?:这|那)?[篇本该此]?(?:论文|文章)|其中|\b(?:this|the) (?:paper|article|study)(?:['’]s)?\b/i

/** The words that ask for a number or a place are nothing that a paper speaks of. */
export const withoutAsking = (question: string): string =>
  [...kinds.map(([asked]) => asked), definitions, amounts, itself].reduce(
    (left, asked) => left.replace(asked, '，'),
    question,
  )

const signsAmong = (wordings: Wording[], question: string): RegExp[] =>
  wordings.filter(([asked]) => asked.test(question)).map(([, told]) => told)

/** By what one knows the single fact that is asked for: a reason, a time, a price. */
export const factSigns = (question: string): RegExp[] => signsAmong(facts, question)

/** By what one knows an answer to a question, whatever it is about: a number, a place or a reason. */
export function answerSign(question: string, terms: Term[]): RegExp | undefined {
  const things = terms
    .filter(isThing)
    .sort((one, other) => question.indexOf(one.name) - question.indexOf(other.name))
  if (definitions.test(question) && things.length) return definitionOf(things)
  const extreme = extremeAsked(question)?.[1]
  const [sign] = signsAmong(kinds, question)
  return extreme ?? sign ?? (amounts.test(question) ? amountOf(question, terms) : undefined)
}

/** Finds what a thing is said to be, or a word that introduces its name. */
function definitionOf(things: Term[]): RegExp {
  const thing = things.map(({ pattern }) => `(?:${pattern.source})`).join('.{0,2}')
  return new RegExp(
    String.raw`^(?:[\w’ -]{0,60}|[^，：]{0,8})${thing}\s?(?:[(（][^)）]{1,60}[)）])?[^，。,.;；：]{0,8}(?:是(?!否)|指|即|旨在|描述|定义为|称为|\b(?:is|are|refers?|means?|stands?|denotes?|describes?)\b)|(?:定义|称|叫|\b(?:called|known as|dub(?:bed)?|term(?:ed)?|defined?))[^，。,.]{0,20}${thing}|[(（]${thing}[)）]|${thing}[”"]?, (?:which|an?)\b`,
    'iu',
  )
}

/** Samples mostly consist of people, who are counted under many names. */
const people =
  /\b(?:participant|patient|respondent|adult|subject|student|volunteer)s?\b|\b(?:women|men|children|people|recruited)\b|患者|学生|受试者|参与者|例/

/** "Fifteen students", 412 例, but not what only numbers a thing, as "table 2" and 问题一. */
const number = String.raw`(?<![a-zα-ω\d-])(?<!(?:fig(?:ure)?s?|tables?|sections?|step|model|group|study|[图表式章节题第])\.?\s?)(?:\d[\d.,]*|\b(?:two|three|four|five|six|seven|eight|nine|ten|eleven|twelve|(?:thir|four|fif|six|seven|eigh|nine)(?:teen|ty)|twenty|forty|half|thirds?|quarters?|twice)\b|[一二两三四五六七八九十百千万]+(?=[${counters}例倍]))`

/**
 * Finds a number beside what is counted, which a question names next. In Chinese, a word for its kind stands between
 * them.
 */
function amountOf(question: string, terms: Term[]): RegExp {
  const asked = question.slice(question.search(amounts)).replace(amounts, '').trim()
  const next = terms.filter(({ name }) => asked.startsWith(name))
  const things = (next.length ? next : terms).map(({ pattern }) => pattern)
  const isOfPeople = !things.length || /人|样本|people|sample/i.test(question)
  const counted = isOfPeople ? [...things, people] : things
  const thing = `(?:${counted.map(({ source }) => source).join('|')})`
  const amount = String.raw`${number}\s?[余多]?(?:[${counters}例倍万亿%]|(?=\s?(?:[,，。;；)）]|$)|\s[a-z]{3}))`
  return new RegExp(
    // Other words may stand between them, but not many.
    String.raw`${amount}(?:\s?[^\s.;。；\d]{1,20}){0,3}?\s?${thing}|${thing}[^.;，。；\d]{0,12}(?:[=:：(（为共达有是]|\b(?:was|were|of|is|by))\s*${amount}`,
    'iu',
  )
}
