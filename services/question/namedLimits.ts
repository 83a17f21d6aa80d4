import type { Language } from '../writer-ai/sentences'

/** Limits of the literature that a question can name itself. */
interface NamedLimits {
  yearFrom?: number
  jcrZones?: string[]
  ifMin?: number
  venues?: string[]
  languages?: Language[]
}

const lastYears: Record<string, number> = { 三: 3, 五: 5, 十: 10 }

const works = 'works?|papers?|studies|literature|articles'

/** "只看英文文献", "papers in English", "English studies". */
const worksIn = (chinese: string, english: string): RegExp =>
  new RegExp(
    String.raw`(?:请|只|再|换成|改成|改用|用|看|找|查)*(?:${chinese})的?(?:文献|论文|研究|资料)|\b(?:${works}) in ${english}\b|\b${english}(?:-language)? (?:${works})\b`,
    'i',
  )

/** Limits that a question names: "近五年", "2015 年以来", "Q1 期刊", "影响因子大于 5", "发表在《…》上". */
const namedLimits: [RegExp, (found: string[]) => NamedLimits][] = [
  [
    /近\s*(\d{1,2}|[三五十])\s*年来?|(?:in|over) the (?:last|past) (\d{1,2}) years/i,
    ([, chinese, english]) => {
      const years = chinese || english
      return { yearFrom: new Date().getFullYear() - (lastYears[years] ?? Number(years)) }
    },
  ],
  [
    /((?:19|20)\d{2})\s*年(?:以来|至今|之后|以后)|since ((?:19|20)\d{2})/i,
    ([, chinese, english]) => ({ yearFrom: Number(chinese || english) }),
  ],
  [/(?:JCR\s*)?\b(Q[1-4])\b\s*(?:区|期刊|journals?)?/, ([, zone]) => ({ jcrZones: [zone] })],
  [
    /影响因子\s*(?:大于|高于|超过|≥|>)\s*(\d+(?:\.\d+)?)|impact factor (?:above|over) (\d+(?:\.\d+)?)/i,
    ([, chinese, english]) => ({ ifMin: Number(chinese || english) }),
  ],
  [worksIn('英文|英语|外文|国外', 'English'), () => ({ languages: ['en'] })],
  [worksIn('中文|汉语|国内', 'Chinese'), () => ({ languages: ['zh'] })],
  [/(?:发表在|刊于)《([^》]+)》上?的?/, ([, venue]) => ({ venues: [venue] })],
]

export const limitsNamedIn = (question: string): NamedLimits =>
  namedLimits.reduce((limits, [limit, read]) => {
    const found = limit.exec(question)
    return found ? { ...limits, ...read(found) } : limits
  }, {})

/** The question without its limits, which are no subject to search for. */
export const withoutLimits = (question: string): string =>
  namedLimits.reduce((text, [limit]) => text.replace(limit, ' '), question)
