import { countryPattern } from './placeNames'
import type { Term } from './terms'

/** Tells whether a text gives the kind of answer that is wanted, as a number or a reason. */
export interface Hint {
  isIn: (text: string) => boolean
  /** It answers whatever else the question names: "in C++" is how a program was written. */
  isEnough?: boolean
}

export type Extreme = 'largest' | 'smallest'

interface Kind {
  /** How it is asked for. */
  asked: RegExp
  /** How it is worded. */
  told: RegExp
  isEnough?: boolean
}

const kinds: Kind[] = [
  {
    asked:
      /\bwho (?:took part|participated|was (?:studied|included)|were (?:the )?(?:participants|subjects|included))|(?:参与者|受试者|研究对象|被试)都?(?:是谁|有谁|有哪些|是什么|是哪)/i,
    told: /\b(?:recruited|enrolled|surveyed|interviewed|participants?|patients?|students|children|adults)\b.*\d|\d.*\b(?:participants?|patients?|students|children|adults)\b|\d ?[名位例]/i,
    isEnough: true,
  },
  {
    asked:
      /谁(?:资助|出钱|支持)了?|(?:得到|受到|接受)了?(?:谁|哪些?\S{0,3})的?资助|\bwho (?:paid|pays|funded|financed|sponsored)(?: for)?\b/i,
    told: /\b(?:funded|supported|financed|sponsored) (?:in part |partially )?by\b|\bgrants?\b|\bfunding\b|资助|基金/i,
    isEnough: true,
  },
  {
    asked:
      /(?:在?哪里?|哪儿)(?:可以|能够?)?(?:下载|获取|找到|得到)|公开|开源|(?:可以|能)?下载|\bwhere can\b|\bavailab(?:le|ility)\b/i,
    told: /https?:|\bavailable (?:at|from|on|in|upon|under|via)\b|downloaded from|\b(?:repository|github|zenodo|dryad)\b|下载|获取|开源/i,
    isEnough: true,
  },
  {
    asked:
      /(?:什么|哪[种个款些]?)(?:软件|工具|程序|编程语言|仪器|设备|显卡|硬件)|用(?:什么|哪种)语言|\b(?:which|what) (?:\w+ )?(?:software|tools?|programs?|packages?|hardware|computers?|devices?|instruments?|programming languages?)\b|\blanguage\b.*\b(?:written|implemented)\b/i,
    told: /\b(?:software|Python|MATLAB|SPSS|Stata|SAS|Java|Fortran|TensorFlow|PyTorch|GPU|RTX ?\d+|R (?:packages?|version)|in R|Inc|Ltd|GmbH)\b|C\+\+|软件|编程|仪/i,
    isEnough: true,
  },
  {
    asked: /多久|多长时间|几[天年周]|how long|how many (?:years|months|weeks|days)/i,
    told: /(?:\d|\b(?:one|two|three|four|five|six|seven|eight|nine|ten|twelve|twenty))(?: (?:thousand|million|billion))?[\s-](?:years?|months?|weeks?|days?|hours?|min(?:ute)?s?|(?:milli)?seconds?|m?s)\b|[\d一二两三四五六七八九十](?: ?个)?[年月周天日]|小时|分钟/i,
  },
  {
    asked:
      /(?<!数据.{0,4})(?:哪里|哪儿)|何处|哪(?:个|座|所|几个)?(?:城市|国家|地区|地方|省|医院|学校)|\bwhere\b|\b(?:which|what) (?:city|country|region|hospital|place|school)\b/i,
    told: new RegExp(
      String.raw`\b(?:located|situated|conducted|took place|carried out|collected|caught|captured)\b.{0,60}\b(?:in|at|on|near|off|from) (?:the )?(?:\w+ )?\p{Lu}|位于|地处|[省市县](?=[^\p{Script=Han}]|的|某)|${countryPattern}`,
      'u',
    ),
  },
  {
    asked: /为什么|为何|原因|\bwhy\b|reasons?/i,
    told: /\b(?:because|due to|reasons?|therefore|since|caused?|explain\w*|result of|so that|in order to|allows?)\b|因为|由于|原因|因此/i,
  },
  {
    asked: /什么时候|何时|哪一?几?年份?|\bwhen\b/i,
    told: /\b(?:(?:19|20)\d\d|after|before|until)\b|\d年|之后|之前/i,
  },
  {
    asked: /多[大高深远重快长厚老]|\bhow (?:much|large|deep|old|big|far|high|long|fast|heavy)\b/i,
    told: /\d\s?(?:thousand |million |billion )?(?:%|°|[µμmcnk]?[mgls]\b|[MG]?(?:B|Hz|W|eV)\b|(?:years?|months?|days?|hours?|times)\b|[年月天岁元克吨米秒度倍])/,
  },
  // Names, and lists of things.
  {
    asked:
      /哪(?:些|种|个|款|几[个种类项]?)|(?:用|叫|开发|提出)了?什么(?!样)|\b(?:which|what) (?!(?:is|are|was|were|did|do|does|happens?|should|can)\b)/i,
    told: /(?<=[^.:。：“(] ?)\b(?:[A-Z][a-z]+(?= ?(?:[A-Z\d]|and|,))|[A-Z]+[a-z]*[A-Z\d]\w*|[A-Za-z]+-?\d+)|、[^、]+、|\w, [^,.]+, (?:and|or) |\b(?:including|namely|such as)\b|\([^()]*,[^()]*,[^()]*\)|包括|分别[是为]/,
  },
]

const amounts =
  /多少(?:个|名|位|种|次|条|篇|项|张|家|人)?|多[大高深远重快长老]|几[个名位种次条项]|sample size|how (?:many|much|large|deep|old|big|far|high)/i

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
  [amounts, ...kinds.map(({ asked }) => asked)].reduce(
    (left, asked) => left.replace(asked, '，'),
    question,
  )

/** What answers to a question look like, whatever it is about. */
export function hintsIn(question: string, terms: Term[]): Hint[] {
  const superlatives = extremes.map(([, sign]): Kind => ({ asked: sign, told: sign }))
  const hints = [...kinds, ...superlatives]
    .filter(({ asked }) => asked.test(question))
    .map(({ told, isEnough }): Hint => ({ isIn: (text) => told.test(text), isEnough }))
  if (amounts.test(question)) {
    const counted = countedIn(question, terms)
    hints.push({
      isIn: (text) => hasNumberOf(counted, text),
      isEnough: asksForPeople.test(question),
    })
  }
  if (!hints.length && terms.length && definitions.test(question)) {
    const definition = definitionOf(terms[0])
    hints.push({ isIn: (text) => definition.test(text) })
  }
  return hints
}

function definitionOf({ pattern }: Term): RegExp {
  const name = `(?:${pattern.source})`
  const meaning = String.raw`\s*(?:\([^)]*\) )?(?:(?:is|are) (?:an?|the|defined)|refers? to|means|是指|是一种|指的是|定义为)`
  const wordings = [
    `[(（]${name}[)）]`,
    name + meaning,
    `${name}, an? `,
    `(?:present|introduce|propose|call|name|define|term)(?:s|d|ed)? [“"]?${name}`,
    `提出了?${name}`,
  ]
  return new RegExp(wordings.join('|'), 'i')
}

/** People are counted under many names, and samples mostly consist of them. */
const people = String.raw`\b(?:participant|patient|respondent|adult|individual|subject|student|volunteer|women|men|children|people)s?\b|\b(?:recruited|enrolled|surveyed|interviewed)\b|\bn\s*=|[名位例]|患者|学生|受试者|参与者`
const asksForPeople =
  /[少几][个名位]?人(?:参[加与]|接受|[？?]?$)|样本|sample size|how many people (?:took part|participated|were)/i

function countedIn(question: string, terms: Term[]): RegExp {
  const names = terms.map(({ pattern }) => pattern.source)
  const isOfPeople = !names.length || asksForPeople.test(question)
  return new RegExp([...names, ...(isOfPeople ? [people] : [])].join('|'), 'gi')
}

/** "Fifteen students", 412 例, but not what only numbers a thing, as "table 2" and 问题一. */
const number = String.raw`(?<![a-z\d-])(?<!(?:fig(?:ure)?s?|tables?|sections?|step|model|group|study|experiment|[图表式章节题件第])\.?\s?)(?:\d[\d.,]*|\b(?:two|three|four|five|six|seven|eight|nine|ten|eleven|twelve|(?:thir|four|fif|six|seven|eigh|nine)(?:teen|ty)|twenty|forty|dozens?|hundreds?|half|thirds?|quarters?|twice)\b|[一二两三四五六七八九十百千万]+(?=[个名位例种条篇次项所家类倍]))`
const numberBefore = new RegExp(String.raw`${number}(?!%)[^.;。；\d%]{0,40}$`, 'iu')
const numberBehind = new RegExp(String.raw`^[^.;，。；]{0,30}${number}`, 'iu')

function hasNumberOf(counted: RegExp, text: string): boolean {
  // Numbers of other works are no answer to "how many".
  const plain = text.replace(/\((?:[^()]*\b(?:19|20)\d\d[a-z]?|[\d\s,–-]+)\)/g, ' ')
  return [...plain.matchAll(counted)].some(
    ({ 0: { length }, index }) =>
      numberBefore.test(plain.slice(Math.max(0, index - 50), index)) ||
      numberBehind.test(plain.slice(index + length)),
  )
}
