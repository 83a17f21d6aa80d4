import { anyOf } from './anyOf'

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

/** What tables tell as well. */
const figures: Record<string, Sign> = {
  number: [
    /多少(?!钱)|几[^\s，。？?]|多[大高重宽深远厚老]|百分之|\bhow (?:many|much|large|big|high|deep|old|far)\b|\bsizes?\b|\bpercent/i,
    /\d[\d,.]*|[一二三四五六七八九十两百千万]+[个种类层篇条名例张位家倍万千]|\b(?:two|three|four|five|six|seven|eight|nine|ten|half|third|twice)\b/i,
  ],
  share: [
    /百分之|几成|多[准好]|[率度](?:是|有|能)|\bpercent|\bshares?\b|\baccura|\bhow (?:well|good)\b|\b(?:rates?|scores?)\b/i,
    /%|\b0\.\d|\bpercent/i,
  ],
  most: [
    /最|第一|\b(?:most|best|worst|worse|better|least|(?:larg|small|high|low|great|strong|weak|long|short|few)est)\b/i,
    /最|优于|\b(?:most|best|worst|least|outperform\w*|(?:larg|small|high|low|great|strong|weak|long|short|few)est)\b/i,
  ],
}

const signs: Record<string, Sign> = {
  ...facts,
  ...figures,
  drawback: [
    anyOf`
      缺[点陷]|不足|短板|[坏短]处|毛病|弱点|问题|麻烦|困难|局限|难[在点]|差在|做不到|不[好了]|没法
      \b(?:weak\w*|drawbacks?|problems?|wrong|limit\w*|trouble|difficult\w*|hard|fail\w*|can['’]?t|downsides?|worse|disadvantages?|struggle|shortcomings?)\b`,
    anyOf`
      但|然而|不足|缺|短板|难|无法|不能|仅|没有|有限|较差|局限|费时
      \b(?:however|but|limit\w*|difficult\w*|not|fail\w*|only|lacks?|poor\w*|although|disadvantages?|drawbacks?|suffer\w*|expensive)\b`,
  ],
  benefit: [
    anyOf`
      优[点势]|好处|长处|有什么用|强在|有用|划算
      \b(?:advantages?|benefits?|good about|helps?|better|gains?|point of)\b`,
    anyOf`
      优[点势于]|提[高升]|有效|能够|减少|降低|避免|更|改善|增强
      \b(?:improv\w+|better|reduc\w+|advantages?|allows?|enabl\w+|efficient\w*|benefits?|avoid\w*|helps?)\b`,
  ],
  way: [
    /怎么(?!样)|怎样|如何|用什么|办法|步骤|\bhow (?:do|does|did|is|are|was|were|can|to|exactly)\b/i,
    /采用|通过|利用|首先|然后|根据|使用|则|先|\b(?:using|uses?|used|by|first|then|appl\w+|comput\w+|each|taken|obtained|measured|chosen|based)\b/i,
  ],
  result: [
    /结果|效果|怎么?样|准(?:不准|吗)|行不行|管用|有用吗|\bhow (?:well|good|accurate)\b|\bresults?\b|\bperform\w*\b|\b(?:does|did) .*\b(?:help|work)\b/i,
    /%|\d\.\d|结果|表明|准确率|达到?|\b(?:results?|show\w*|achiev\w+|improv\w+|accura\w+|outperform\w*|found|better)\b/i,
  ],
  data: [
    /数据|语料|样本|从?哪[儿里]|来源|\bdata\b|\bcorp(?:us|ora)\b|\bcollect|\bdata ?sets?\b|\bsamples?\b|\bcome from\b/i,
    /\d\s?[余多]?[篇条例张段份]|来自|数据[集库]|语料|收集|采集|抓取|\b(?:from|data ?sets?|databases?|collect\w+|consists?|corp(?:us|ora)|sampled)\b/i,
  ],
  remedy: [
    /怎么[补办改]|解决|补救|弥补|\b(?:fix|solv\w*|solutions?|remed\w+|overcome|workaround)\b/i,
    /改进|解决|克服|弥补|避免|加强|完善|\b(?:improv\w+|overc\w+|address\w*|solv\w+|avoid\w*|alleviat\w+|mitigat\w+|instead)\b/i,
  ],
  evidence: [
    /怎么(?:知道|确定|判断|看出)|\bhow (?:do|did|can|could) (?:they|we|you|one|the authors?) (?:know|tell|find out|check|make sure)\b/i,
    /问卷|自[我述]报?告?|访谈|询问|记录|测[量定]|\b(?:self-?report\w*|questionnaires?|interview\w*|records?|asked|measured|confirmed|verified)\b/i,
  ],
  future: [
    /以后|将来|下一步|未来|打算|还(?:有|要|没|差)|接下来|今后|\bfuture\b|\bnext\b|\bplans?\b|\bremains?\b|\bstill\b|\bleft\b/i,
    /未来|进一步|下一步|今后|将来|[有尚]待|尚|需要|\b(?:future|further|plans?|will|remains?|would|open)\b/i,
  ],
  difference: [
    /区别|不同|不一样|差[别在]|相比|[和跟与].+比|比.+[好差高低强快]|\bdiffer|\bcompar|\bvs\b|\bversus\b|\bthan\b|\binstead\b/i,
    /不同|相比|而|区别|[优高低]于|比|不再|\b(?:differ\w*|whereas|while|compar\w+|than|unlike|rather|instead)\b/i,
  ],
  parts: [
    /哪[些几]|几[种类个层步]|分[成为]|包[括含]|组成|都有|\bwhat (?:kinds?|types?|sorts?|are)\b|\bwhich\b|\bparts?\b/i,
    /包[括含]|分为|组成|、.*、|以及|分别|\b(?:includ\w+|consists?|such as|types?)\b|, .*,? and\b/i,
  ],
  definition: [
    /什么意思|什么是|是什么|指的?是|是啥|定义|\bwhat (?:is|are|does)\b|\bmeans?\b|\bstand for\b|\bdefin/i,
    /指|称[为之作]|定义|即|表示|是一[种个]|\bis an?\b|\b(?:refers?|called|defin\w+|means|denotes?|known as|stands? for)\b/i,
  ],
  advice: [
    /建议|适合|应该|该[用选怎]|最好|什么情况|\brecommend|\bshould\b|\bsuit|\badvice\b|\bneed/i,
    /建议|适[用合]|应[当该]?|可以|需要?|宜|\b(?:should|recommend\w*|suit\w*|needs?|must|can be|prefer\w*)\b/i,
  ],
}

const toldAmong = (among: Record<string, Sign>, question: string): RegExp[] =>
  Object.values(among)
    .filter(([asked]) => asked.test(question))
    .map(([, told]) => told)

/** The single facts that are asked for, such as a reason, a time or a price, with what tells each. */
export const factsIn = (question: string): [fact: string, told: RegExp][] =>
  Object.entries(facts).flatMap(([fact, [asked, told]]) =>
    asked.test(question) ? [[fact, told]] : [],
  )

/** By what one knows an answer to a question, whatever it is about. */
export const answerSigns = (question: string): RegExp[] => toldAmong(signs, question)

export const asksForFigure = (question: string): boolean => toldAmong(figures, question).length > 0
