import { anyOf } from '../question/anyOf'
import type { NarrowKind, QuestionKind } from '../question/kinds'
import type { PaperStatement } from './paperStatements'

/** What a sentence can do in its paper. */
export type Role =
  Exclude<QuestionKind, 'whole' | 'background' | 'risks'> | Exclude<NarrowKind, 'comparison'>

/** The words by which a sentence tells its role, wherever it stands, and the sections that tell nothing else. */
const signs: Record<Role, [told: RegExp, sections: RegExp]> = {
  aim: [
    anyOf`
      \b(?:aims?|goals?|objectives?|purpose|key idea|contributions?)\b
      \b(?:we|this (?:paper|study|article|work|research)) (?:\w+ )?(?:address|investigat|examin|explor|introduc|propos|present|describ|assess|tackl)\w*
      ^目的|旨在|试图|(?:本文|该文|文章)[^，。]{0,12}(?:提出|研究|探讨|讨论|介绍|设计|构建|解决|针对|综述|总结)
      (?:解决|克服|弥补)了?.{0,40}(?:问题|难题|缺陷|不足)`,
    /contribution|research questions?|objectives?|研究(?:目的|问题|内容)|问题(?:定义|描述)/i,
  ],
  data: [
    anyOf`
      \b(?:recruited|enrolled|interviewed|surveyed|collected|obtained|downloaded|gathered|sampled)\b
      \b(?:data ?sets?|databases?|corpus|corpora|samples?|participants|patients) (?:\S+ ){0,6}(?:from|contain\w*|consists?|compris\w+)\b
      \b(?:tested|evaluated|trained|used)\b.{0,60}\b(?:data(?: ?sets?)?|databases?|corpus|corpora|samples|texts|images)\b
      招募|入组|问卷|数据(?:集|库)?(?:来[源自]|取自|采用|包[含括]|共)
      (?:采用|使用|选[取用择]|收集|采集|纳入|抓取|抽取|获得)了?.{0,60}(?:数据[集库]|语料|样本|\d[\d,]*\s?(?:余|多)?[例篇条名份张段句])
      以.{2,60}(?:数据[集库]|语料).{0,6}(?:为|作)`,
    /\bdata(?:sets?|bases?)?\b|corpus|materials|participants|数据|语料|资料|样本|研究对象|材料/i,
  ],
  methods: [
    anyOf`
      \b(?:we|was|were) (?:\w+ )?(?:use[sd]?|appl(?:y|ied)|train(?:ed)?|fitted|fit|measured|computed|adopt(?:ed)?|implemented)\b
      ^(?:方法|(?:methods?|design|participants)\b)|(?:本文|首先|采用|利用|通过|使用|基于)[^，。]{2,40}(?:方法|模型|算法|技术|网络)`,
    /method|procedure|design|implementation|model|approach|algorithm|architecture|方法|模型|算法|设计|实现/i,
  ],
  results: [
    anyOf`
      \b(?:we|results?|findings?|analys[ei]s|experiments?|evaluation|study|it)\b.{0,30}\b(?:found|finds?|show(?:s|ed|n)?|suggests?|indicates?|demonstrates?|reveal(?:s|ed)?|conclude)\b
      \b(?:outperforms?|achieves?d?|in (?:summary|conclusion)|increased|decreased|reduced|improved|shortened)\b
      \b(?:higher|lower|more|less|fewer|better|worse|longer|shorter) (?:\w+ )?than\b
      ^(?:结果|结论|(?:results?|conclusions?|findings)\b)|发现|表明|显示|证明
      (?:上升|下降|提高|降低|增加|减少|高于|低于|优于|达到?).{0,20}\d`,
    /results?|findings?|conclusions?|结果|结论/i,
  ],
  limits: [
    anyOf`
      \b(?:limitations?|weakness(?:es)?|shortcomings?|drawbacks?|challenges?|open (?:problems?|questions?))\b
      \b(?:remains? (?:open|unclear|unknown)|are (?:few|limited)|may not generali[sz]e)\b
      局限|挑战|难题|亟待|[有尚]待|[尚仍]未|仍[有存需]|不足|缺[陷点]`,
    /limitation|weakness|shortcoming|局限|不足|缺点/i,
  ],
  future: [
    anyOf`
      \b(?:(?:future|further) (?:work|research|studies|directions?)|next steps?|we (?:plan|intend|hope) to)\b
      有待|尚需|今后|下一步|未来|还?需要?进一步|改进`,
    /future|outlook|展望|未来/i,
  ],
  use: [
    anyOf`
      \b(?:should|recommend\w*|implications?|can help|can be used|useful|applicable|applications?)\b
      建议|应[当该]|启示|有助于|意义|应用|用于`,
    /implications?|recommendations?|applications?|启示|建议|应用/i,
  ],
}

/** How well a sentence plays a role, from 0 to 1. What its paragraph begins with also tells about the rest. */
export function fitOf(role: Role, { text, opening, heading, chapter }: PaperStatement): number {
  const [told, sections] = signs[role]
  const isInOwn = sections.test(heading) || sections.test(chapter)
  if (told.test(text)) return isInOwn ? 1 : 0.7
  return isInOwn ? 0.6 : told.test(opening) ? 0.4 : 0
}

/** Whether sentences can be known by what a question wants to know, whatever it is about. */
export const isRole = (kind: QuestionKind | NarrowKind): kind is Role => kind in signs
