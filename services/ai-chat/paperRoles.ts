import { anyOf } from '../question/anyOf'
import { isAbstract } from '../extraction/paperHeadings'
import { isOurs, type PaperStatement } from './paperStatements'

/** What a sentence can do in its paper. */
export type Role =
  | 'background'
  | 'aim'
  | 'data'
  | 'method'
  | 'result'
  | 'limit'
  | 'future'
  | 'use'
  | 'risk'
  | 'comparison'

interface Signs {
  /** By its words a sentence tells its role, wherever it stands. */
  told: RegExp
  /** Sections that tell nothing else. */
  own: RegExp
  /** Sections that tell it among other things. */
  usual: RegExp
}

const signs: Record<Role, Signs> = {
  background: {
    told: anyOf`
      \b(?:existing|previous|current|traditional) (?:\w+ )?(?:methods?|approaches|work|studies|systems?)\b
      \b(?:increasingly|in recent years|remains? an? |challeng\w+|critical|important)\b
      ^(?:背景|background\b)
      (?:日益|越来越|近年来|目前|现有的?|已有的?|传统的?).{0,60}(?:问题|不足|重要|关注|难以|广泛)`,
    own: /background|motivation|challenges|背景|研究现状|研究意义/i,
    usual: /abstract|introduction|related work|literature review|摘要|引言|绪论|综述|相关工作/i,
  },
  aim: {
    told: anyOf`
      \b(?:aims?|goals?|objectives?|purpose) of (?:this|the|our)\b
      \b(?:our|the) (?:aim|goal|objective|purpose|key idea|contributions?)\b
      \b(?:we|this (?:paper|study|article|work|research)) (?:\w+ )?(?:aims?|asks?|address(?:es)?|investigates?|examines?|explores?|introduces?|proposes?|presents?|describes?|assess(?:es)?|tackles?)\b
      \bto (?:address|solve|overcome|tackle) (?:this|these|the|such)\b
      ^(?:目的|(?:objectives?|aims?|purpose)\b)|旨在|力图|试图|本研究[旨拟]
      (?:本文|该文|文章)[^，。]{0,12}(?:提出|研究|探讨|讨论|给出|介绍|设计|实现|构建|聚焦|解决|针对|综述|归纳|总结)
      (?:为了?|拟)(?:解决|克服|弥补|应对)|(?:解决|克服)了.{0,40}(?:问题|难题|缺陷|不足)`,
    own: anyOf`
      contribution|research questions?|objectives?|problem (?:statement|definition)
      研究(?:目的|问题|内容)|问题(?:定义|描述|的?提出)`,
    usual: /abstract|introduction|conclusion|摘要|引言|绪论|结论/i,
  },
  data: {
    told: anyOf`
      \b(?:recruited|enrolled|interviewed|surveyed)\b
      \b(?:data ?sets?|databases?|corpus|corpora|samples?|participants|patients|recordings?|texts|images|interviews?|records|entries) (?:\S+ ){0,6}(?:from|contain(?:s|ed)?|consists?|compris\w+|collected|obtained|recruited|drawn|selected|gathered|downloaded)\b
      \b(?:collected|recruited|obtained|downloaded|crawled|gathered|sampled|enrolled|tested|evaluated|trained|used)\b.{0,60}\b(?:data(?: ?sets?)?|databases?|corpus|corpora|samples|participants|patients|texts|images|records|logs)\b
      招募|入组|问卷|数据(?:集|库)?(?:来[源自]|取自|采用|包[含括]|共)
      (?:采用|使用|选[取用择]|收集|采集|纳入|检索|爬取|抓取|抽取|下载|获得)了?.{0,60}(?:数据[集库]|语料|样本|\d[\d,]*\s?(?:余|多)?[例篇条名份家张幅部段句])
      以.{2,60}(?:数据[集库]|语料).{0,6}(?:为|作)`,
    own: anyOf`
      \bdata(?:sets?|bases?)\b|\bdata$|\blog data|corpus|materials|participants|subjects
      数据(?:集|来源|准备|采集|收集|介绍)|与数据|语料|资料|样本|研究对象|材料`,
    usual: /abstract|method|experiment|evaluation|摘要|方法|实验/i,
  },
  method: {
    told: anyOf`
      \b(?:we|was|were) (?:\w+ )?(?:use[sd]?|appl(?:y|ied)|train(?:ed)?|fitted|fit|measured|computed|adopt(?:ed)?|implemented)\b
      ^(?:方法|(?:methods?|design|participants)\b)
      (?:本文|首先|采用|利用|通过|使用|基于)[^，。]{2,40}(?:方法|模型|算法|技术|网络)`,
    own: anyOf`
      method|procedure|design|implementation|model|approach|algorithm|architecture
      方法|模型|算法|设计|实现`,
    usual: /abstract|摘要|materials|材料|experiment|实验/i,
  },
  result: {
    told: anyOf`
      \b(?:we|results?|findings?|analys[ei]s|experiments?|evaluation|study|it)\b.{0,30}\b(?:found|finds?|show(?:s|ed|n)?|suggests?|indicates?|demonstrates?|reveal(?:s|ed)?|conclude)\b
      \b(?:outperforms?|achieves?d?|in (?:summary|conclusion))\b
      \b(?:increas|decreas|reduc|improv|shorten|lengthen)ed\b
      \b(?:higher|lower|more|less|fewer|better|worse|longer|shorter) (?:\w+ )?than\b
      \bp ?[<=] ?0?\.\d|\d%? CI\b
      ^(?:结果|结论|(?:results?|conclusions?|findings)\b)
      (?:研究|结果|实验|分析|机制|[验检]验|验证|本文还?)[^，。]{0,6}(?:发现|表明|显示|证明)
      (?:上升|下降|提高|降低|增加|减少|高于|低于|优于|达到?).{0,20}\d`,
    own: /results?|findings?|conclusions?|结果|结论/i,
    usual: /evaluation|experiments?|discussion|abstract|实验|讨论|结束?语|小结|总结|摘要/i,
  },
  limit: {
    told: anyOf`
      \b(?:limitations?|weakness(?:es)?|caveats?|shortcomings?|drawbacks?|challenges?)\b
      \b(?:open (?:problems?|questions?|issues?)|remains? (?:open|unclear|unknown))\b
      \b(?:are (?:few|limited)|may not generali[sz]e)\b
      局限|挑战|难题|亟待|[有尚]待解决|[尚仍]未
      (?:本文|本研究|该方法|目前|仍|还|尚)[^，。]{0,20}(?:存在|有)[^，。]{0,8}(?:不足|缺[陷点]|问题)
      (?:不足|缺[陷点])之处`,
    own: /limitation|weakness|shortcoming|threats to|局限|不足|缺点/i,
    usual: /discussion|conclusion|future|讨论|结论|总结|结束?语|小结|展望/i,
  },
  future: {
    told: anyOf`
      \b(?:(?:future|further) (?:work|research|studies|directions?)|(?:our|a) next steps?)\b
      \b(?:we (?:plan|intend|hope|would like) to|in (?:the )?future,? we)\b
      有待|尚需|今后|下一步|未来|还?需要?进一步`,
    own: /future|outlook|展望|未来/i,
    usual: /discussion|conclusion|limitation|讨论|结论|总结|结束?语|小结/i,
  },
  use: {
    told: anyOf`
      \b(?:should|recommend\w*|implications?|practitioners?|can help|could help|can be used)\b
      \b(?:useful|applicable|appl(?:ied (?:to|in)|ications?))\b
      建议|应[当该]|启示|有助于|意义|应用(?:价值|领域|场景|前景|于|在|到|广泛)|[可应]用于`,
    own: /implications?|recommendations?|applications?|启示|建议|应用/i,
    usual: /abstract|discussion|conclusion|摘要|讨论|结论|总结/i,
  },
  risk: {
    told: anyOf`
      \b(?:risks?|harm(?:s|ful)?|threat(?:s|en\w*)?|attacks?|vulnerab\w+|side effects?|adverse)\b
      \b(?:complications?)\b
      风险|危害|隐患|威胁|攻击|副作用|不良反应|并发症`,
    own: /风险|安全|不良反应|\b(?:risks?|safety|security|adverse|threats?)\b/i,
    usual: /discussion|results?|讨论|结果|问题/i,
  },
  comparison: {
    told: anyOf`
      \b(?:outperform\w*|better|worse|superior|inferior|compared (?:to|with))\b
      \b(?:(?:higher|lower|more|less|fewer|faster|slower) than|baselines?)\b
      \b(?:state[- ]of[- ]the[- ]art)\b
      优于|高于|低于|好于|超过|高出|领先|相比|对比|比[^，。]{1,20}(?:高|低|好|差|快|慢|多|少|优)
      提[高升]了?.{0,12}\d`,
    own: /comparison|baselines?|比较|对比/i,
    usual:
      /results?|experiments?|evaluation|discussion|abstract|conclusion|结果|实验|讨论|摘要|结论/i,
  },
}

/** What a paper tells of itself in its own name. */
const ofItself: Role[] = ['aim', 'data', 'method', 'result', 'limit', 'future']

/** How well a sentence plays a role, from 0 to 1. What its paragraph begins with also tells about the rest. */
export function fitOf(role: Role, statement: PaperStatement): number {
  const { text, opening, heading, chapter, place } = statement
  const { told, own, usual } = signs[role]
  const isIn = (sections: RegExp) => sections.test(heading) || sections.test(chapter)
  const isInOwn = isIn(own)
  const support =
    (isInOwn || isIn(usual) ? 0.2 : 0) + (ofItself.includes(role) && isOurs(text) ? 0.1 : 0)
  if (told.test(text)) return 0.7 + support
  if (role !== 'method' && told.test(opening)) return 0.4 + support
  // Abstracts begin with the problem and end with what was found.
  if (isAbstract(heading))
    return (role === 'result' ? place > 0.5 : role === 'background' && place < 0.4) ? 0.6 : 0
  return isInOwn ? 0.6 : 0
}
