export type Extreme = 'largest' | 'smallest'

/** Where a question asks for the most or the least of something, which of both. */
export function extremeIn(question: string): Extreme | undefined {
  if (LARGEST.test(question)) return 'largest'
  return SMALLEST.test(question) ? 'smallest' : undefined
}

const LARGEST =
  /最[大多高长强好快重深厚]|\b(?:most|best|maximum|(?:larg|high|bigg|great|long|strong)est)\b/i
const SMALLEST =
  /最[小少低短弱差慢轻浅薄]|\b(?:least|worst|minimum|(?:few|small|low|short|weak)est)\b/i

/** How one asks for something, and the words by which one knows sentences that tell it. */
type Sign = [asked: RegExp, told: RegExp]

/** Single facts, which few sentences tell. */
const facts: Record<string, Sign> = {
  reason: [
    /为什么|为何|为啥|原因|怎么会|凭什么|干[嘛吗]|机[制理]|[难差错出]在哪|\bwhy\b|\b(?:reason|cause|mechanism|blame)s?\b|\bhow come\b|\bwhat makes\b/i,
    /因为|由于|因此|所以|导致|使得|从而|[原起]因|引起|解释|取决于|以便|为了|\b(?:because|due to|since|therefore|thus|caus\w+|leads?|led|reasons?|explain\w*|so that|in order to|results? in|depend\w* on)\b/i,
  ],
  place: [
    /(?<!(?:[难差错强好]|出)在)(?:哪里|哪儿)|何处|什么地方|哪(?:个|座|所|几个)?(?:城市|国家|地区|省|医院|学校)|\bwhere\b|\b(?:which|what) (?:city|country|region|hospital|school)\b/i,
    /位于|地处|来自|[省市县](?![场城])|医院|大学|\b(?:located|situated|conducted|collected|obtained|recruited)\b|\b(?:in|at|near|from) (?:the )?(?:\w+ )?\p{Lu}/u,
  ],
  time: [
    /多[久快]|多长时间|什么时[候期间]|何时|哪一?[年天]|\bhow (?:long|often|fast)\b|^when\b|\bwhen (?:do|does|did|is|was|were|will|can|should)\b|\b(?:what|which) years?\b/i,
    /[\d一二三四五六七八九十半]\s?(?:年|个?[月周]|天|小时|分钟|秒|[mµ]?s\b|years?|months?|weeks?|days?|hours?|min(?:ute)?s?|seconds?)|\b(?:19|20)\d\d\b|\bper (?:second|minute|hour)\b/i,
  ],
  cost: [
    /多少钱|便宜|[更太很]贵|成本|费用|价格|\bcheap(?:er)?\b|\bcosts?\b|\bexpensive\b|\bprices?\b/i,
    /成本|费用|价格|支出|\bcosts?\b|\bprices?\b|\bexpensive\b|[$€£¥]\s?\d/i,
  ],
  tool: [
    /什么(?:软件|工具|程序|仪器|设备)|\b(?:which|what) (?:software|tools?|programs?|packages?|devices?|instruments?)\b/i,
    /软件|仪|工具|平台|\b(?:software|packages?|versions? \d|toolbox|SPSS|SAS|Python|MATLAB)\b/i,
  ],
  example: [
    /例子|举例|比如|\bexamples?\b|\binstance\b|\bsuch as\b/i,
    /例如|比如|譬如|为例|如[^何果此]|\b(?:for example|for instance|e\.g|such as|includ\w+)\b/i,
  ],
  person: [
    /谁|什么人|哪些人(?!群)|\bwho(?:m|se)?\b/i,
    /专家|人员|作者|志愿者|[医学][生师者]|团队|\bet al\b|\b(?:authors?|experts?|students?|participants?|doctors?|annotators?|judges?|volunteers?|people)\b/i,
  ],
}

/** The single facts that are asked for, such as a reason, a time or a price, with what tells each. */
export const factsIn = (question: string): [fact: string, told: RegExp][] =>
  Object.entries(facts).flatMap(([fact, [asked, told]]) =>
    asked.test(question) ? [[fact, told]] : [],
  )
