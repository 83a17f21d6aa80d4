import { anyOf } from './anyOf'
import { findTerms } from './topicTerms'

/** What a question wants to know of the things that it names. */
export type QuestionKind =
  'use' | 'risks' | 'limits' | 'whole' | 'background' | 'methods' | 'aim' | 'results'

/** What some questions of a kind want to know more closely. */
export type NarrowKind = 'data' | 'future' | 'comparison'

/** The first one that fits counts. */
const signs: [QuestionKind, RegExp][] = [
  [
    'use',
    anyOf`
      \bimplications?\b|\brecommendations?\b|\bmean for\b|\b(?:be used|useful) (?:to|for)\b
      \bof (?:any )?use\b
      有(?:什么|何|哪些)\S{0,2}(?:用处?|意义|价值)|(?<!(?:今后|未来|后续).{0,8})建议(?!.{0,4}(?:今后|未来|后续))|启示|[用践]价值|[际实践策]意义`,
  ],
  [
    'risks',
    anyOf`
      \bside effects?\b|\b(?:what|any) (?:are the )?(?:risks|harms)\b|\bsafer?\b
      \b(?:downsides?|backfire)\b
      副作用|不良反应|(?:失败|不好|负面|相反)的?(?:例子|案例|一面|影响|结果)|(?:什么|哪些|有何|没有|有无)(?:\S{0,4}[、和])?(?:风险|危害)
      [更否]安全|安全(?:吗|性(?:如何|怎么?样))`,
  ],
  [
    'limits',
    anyOf`
      \bun(?:re)?solved\b|\b(?:limit(?:ation)?s?|weakness(?:es)?|shortcomings?|drawbacks?)\b
      \b(?:future(?: work| research)?|next steps?|open (?:questions?|problems?|issues?))\b
      \bchallenges\b
      局限性?|不足之处|(?:什么|哪些|有何|没有|有无)(?:\S{0,4}[、和])?不足|缺[点陷]|挑战|难[点题]
      待解决|[没未]有?(?:能|被)?解决|未来(?:的?(?:研究|工作|方向))?
      (?:今后|(?<![一-鿿])以后|接下来|下一步)(?:.{0,6}(?:做|研究|打算|计划))?`,
  ],
  [
    'whole',
    anyOf`
      \b(?:(?:key|main) points?|summari[sz]e|summary|overview)\b
      \bwhat (?:is|are) (?:this|the|these) (?:papers?|article|study|studies) about\b
      总结|概[括述]|[讲说]了?些?什么|(?:研究|关于|讨论)的?是?了?什么|主要内容|摘要|共同点|要点
      重点`,
  ],
  ['background', /(?:研究)?(?:背景|动机)|争论|由来|\b(?:background|motivation|debates?)\b/i],
  [
    'results',
    anyOf`
      \b(?:compared? (?:to|with)|better\b.*\bthan)\b
      \b(?:which (?:\w+ )?(?:is|was|works?|performs?) (?:the )?(?:better|best)|outperforms?)\b
      \b(?:versus|vs)\b
      相比|对比|比起|优于|比(?:别|其[他它]|传统|以往|现有|之前)|哪[个种](?:更|最)?[好快准优]
      (?<=[和与跟同].{1,12})比(?![例率重])`,
  ],
  [
    'methods',
    anyOf`
      (?<!^(?:does|do|did|is|are|was|can|could|will) (?:the|this|their|its) (?:\w+ )?)\b(?:methods?|methodology|approach)\b
      \bhow (?:was|were|did (?:they|the authors))\b|\bwere \S.*\b(?:designed|studied)\b
      \bwhat (?:did|do) (?:the|these) (?:studies|authors) measure\b
      \bsample sizes?\b|\b(?:inclusion|exclusion) criteria\b
      \b(?:which|what) (?:\w+ )?(?:data(?: ?sets?)?|corp(?:us|ora))\b(?! (?:mining|structure|model|analys))
      \bwhere (?:do|does|did|is|are) the (?:data|samples?)\b(?: come)?(?: from)?
      \breliable (?:is|are) (?:the|this|these|they)\b
      (?<!别的|其[他它]|现有|传统|以往)(?:所?使用的|采用的|研究|实验)?(?!(?<=这[个种]?|该|此)方法.{3})方法
      怎么[做选]|研究对象|[纳排][入除]标准|[怎如][么何]研究|[验究]设计|什么设计|[怎如][么何样]设计
      ^(?:这项研究)?(?:一共|总共|共)?有?多少[名例个位]?(?:人|患者|病人|受试者|参与者|被试|样本)(?:参加|参与)?了?[？?]?$
      样本量|数据(?:是?从哪里?|来[自源]|集)|(?:什么|哪些|哪里的)(?:数据|语料)
      (?:证据|结[果论])\S{0,3}可靠`,
  ],
  [
    'aim',
    anyOf`
      \bwhat (?:do|does|did) (?:they|the authors|it|(?:this|the) paper) (?:do|propose|present|introduce)\b
      \b(?:what|which) (?:\w+ )?(?:problems?|questions?) (?:do|does|did|is|are)\b
      \b(?:aims?|goals?|purpose|contributions?)\b
      (?:研究)?(?:目的|目标)|研究问题
      (?:解决|回答|研究)(?:了|的是)?(?:什么|哪些|哪个|怎样的)问题|创新点?|贡献|亮点
      (?:提出|做)了?(?:什么|哪些)`,
  ],
  [
    'results',
    anyOf`
      \b(?:main |key )?(?:findings?|results?|conclusions?|conclude)\b
      (?:主要|研究|实验)?的?(?:发现|结果|结论|观点)|得出`,
  ],
]

const narrower: [NarrowKind, of: QuestionKind, RegExp][] = [
  ['future', 'limits', /未来|今后|以后|接下来|下一步|\bfuture\b|\bnext steps?\b/i],
  [
    'data',
    'methods',
    /数据|样本|语料|多少|对象|标准|选|criteria|\bdata|\bsamples?\b|\bcorp(?:us|ora)\b|\bhow many\b/i,
  ],
  [
    'comparison',
    'results',
    /比|优于|哪[个种]|\bcompar|\bbetter\b|\boutperform|\bbaselines?\b|\bversus\b|\bvs\b/i,
  ],
]

/**
 * The kind of a question, and its other words; nothing where it names its things only. What these are called doesn't
 * count: 睡眠质量 and 脑卒中风险 are subjects as any other.
 */
export function kindIn(
  question: string,
): { kind: QuestionKind; narrow?: NarrowKind; rest: string } | undefined {
  const things = findTerms(question)
  for (const [kind, sign] of signs) {
    for (const { 0: found, index } of question.matchAll(new RegExp(sign, 'gi'))) {
      const end = index + found.length
      if (things.some((thing) => thing.start <= index && end <= thing.end)) continue
      const [narrow] = narrower.find(([, of, sign]) => of === kind && sign.test(question)) ?? []
      return { kind, narrow, rest: `${question.slice(0, index)} ${question.slice(end)}` }
    }
  }
  return undefined
}
