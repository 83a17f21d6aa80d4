import { anyOf } from '../question/anyOf'
import { textOf } from '../frame/fields'
import { fullNameOf, publishedOn, type Contributor, type EntryRecord } from '../library/entryRecord'
import type { Both, ReplyText } from './reply'

/** Something that papers tell of themselves, at their beginning or end. */
export interface Fact {
  name: Both
  /** Finds it in a question about the paper itself. */
  asked: RegExp
  /** As the library has it. */
  read?: (record: EntryRecord, reply: ReplyText) => string
  /** With what a note begins that tells it, as "基金项目：" does. */
  label?: string
  /** Finds it in a line without a label that stands above the text. */
  front?: RegExp
  /** The section that tells nothing else. */
  heading?: RegExp
  /** How sentences say it that may stand anywhere. */
  told?: RegExp
}

const institution = anyOf`
    ^.*(?:大学(?!学报|路)|学院|研究[院所]|医院|公司|实验室|\b(?:universit\w+|institutes?|college|hospital|academy|laborator\w+|department|school of|inc|ltd|gmbh)\b).*$`

export const facts: Fact[] = [
  {
    name: ['Authors', '作者'],
    asked: anyOf`
        \bwho (?:wrote|published|(?:are|is|were) the (?:(?!corr)\w+ )?authors?)\b
        ^(?:the )?authors?\W*$
        (?<!通[讯信])作者(?:分别|们|都|一?共)*(?:是|有|叫)(?:谁|哪[些几位]|什么人|几)
        谁(?:写|发表)|第一作者|发明人|^\S{0,5}(?<!通[讯信])作者[\s？?。]*$`,
    read: ({ author }, reply) =>
      ((author as Contributor[] | undefined) ?? []).map(fullNameOf).join(reply.in([', ', '、'])),
    front:
      /^(?:(?:\p{Lu}[\p{L}.'’-]+ ){1,3}\p{Lu}[\p{L}'’-]+\W*(?:\d|,|$)|\p{Script=Han}{2,4}[\d\s]*(?:[，,、]|$)).*/u,
  },
  {
    name: ['Corresponding author', '通讯作者'],
    asked: /通[讯信]作者|\bcorresponding author/i,
    label: String.raw`通[讯信](?:作者|联系人)(?=\s*[:：)）])|corresponding author(?=:| at| ?e-?mail)|correspondence(?=:| to| and requests| should)`,
    told: /通[讯信]作者|\bcorresponding author|\bcorrespondence\b.{0,40}\baddressed\b/i,
  },
  {
    name: ['Contact', '联系方式'],
    asked: anyOf`
        \bauthors?\b.*\be-?mails?\b|\be-?mail(?: address\w*)?(?: of the authors?)?\W*$
        \bcontact (?:the )?(?:authors?|them)\b
        邮箱|联系方式|联系(?:到?作者|他们)`,
    front: /(?:\{[^{}]+\}|[\w.-]+)\s?@\s?\w[\w-]*(?:\. ?[a-z]+)+/gi,
  },
  {
    name: ['Affiliation', '作者单位'],
    asked: anyOf`
        \baffiliat|\bwhere do (?:the authors|they) work\b
        \b(?:university|institut\w*)\b.*\bauthors?\b
        \bauthors?\b.*\b(?:university|institut\w*|work for)\b
        作者\S{0,5}(?:来自|单位|机构|学校|哪[所个家里])|(?:什么|哪[个些家所])(?:单位|机构|学校|大学).{0,4}(?:参与|合作|完成|写)|(?:谁|作者).*(?:什么|哪[个些家所])(?:单位|机构|学校|大学)的?[\s？?。]*$|在哪(?:里|儿)?工作|(?:单位|机构)是(?:什么|哪)`,
    label: '作者单位',
    front: institution,
  },
  {
    name: ['Funding', '基金资助'],
    asked: anyOf`
        \bwho (?:paid|pays|financed|sponsored|supported|funded)\b|\bfunded (?:by|this|the)\b
        \bfunders?\b|\b(?:source|sources|any|what|which) (?:of )?(?:funding|grants?)\b
        \bfunding(?: source\w*)?\W*$
        谁(?:资助|支持|出(?:的)?钱)
        (?:什么|哪[个些]|有没有|有无|[得受]到)\S{0,8}(?:基金|资助|经费)
        (?:基金|资助|经费)(?:支持|资助|来源|项目|情况)|资金来源`,
    label: String.raw`基金项目(?=\s*[:：])|(?:国家|教育部|\S{2,4}省)\S{0,12}基金(?=[^。]{0,90}资助)|foundation items?|funding(?=\s*:)`,
    heading: /^(?:funding|financial support|基金)/i,
    told: anyOf`
      \b(?:work|research|study|project|paper|authors?)\b.{0,40}\b(?:funded|supported|sponsored|financed)\b.{0,40}\bby\b
      \b(?:funded|supported|sponsored|financed) (?:\w+ ){0,3}by\b.{0,120}\b(?:foundation|grants?|council|fund|ministry|programme?|union|agency)\b
      \bsupport (?:from|of|by)\b.{0,80}\b(?:grants?|foundation|council|fund)\b
      \bgrants? (?:no|number|agreement|\d|[A-Z]*\d)
      (?:受|得)到?.{0,80}(?:资助|基金)|基金.{0,60}资助`,
  },
  {
    name: ['Dates', '日期'],
    asked: anyOf`
        \bwhen (?:was|were|did)\b.*\b(?:published|written|appear|come out|submitted|accepted)
        \bpublication (?:date|year)\b|\bwho wrote\b.*\bwhen\b
        (?:时候|何时|哪一?年)\S{0,4}(?:发表|出版|写|投稿|录用|接收)
        (?:发表|出版|投稿|收稿|录用)\S{0,3}(?:时间|日期|年|何时|时候)`,
    read: (record) => textOf(record.date_published).trim() || publishedOn(record),
    label: String.raw`(?:收稿|修回|修改|录用|接[收受]|网络出版|出版)(?:日期|时间)|(?:manuscript )?received\b(?=.{0,20}\d)|accepted\b(?=.{0,20}\d)|published\b(?=.{0,30}\d{4})|(?:copyright )?©(?=.{0,30}\d{4})`,
  },
  {
    name: ['Published in', '发表于'],
    asked: anyOf`
        \b(?:which|what) (?:journal|conference|publisher)\b
        \bwhere (?:was|were|is)\b.*\bpublished\b
        (?:哪[个本家]|什么)(?:期刊|杂志|会议|学报|出版社)|发表在(?:哪(?!一?年)|什么)`,
    read: ({ source, publisher }) => textOf(source).trim() || textOf(publisher).trim(),
    front: anyOf`
        ^.{0,60}(?:学报|杂志|\b(?:journal of|transactions on|proceedings of|conference on|acta)\b|\bvol(?:ume|\.) ?\d+|第\s*\d+\s*卷).{0,80}$`,
  },
  {
    name: ['Keywords', '关键词'],
    asked: anyOf`
        \b(?:what|which|list|give|the) .*\bkey ?words\W*$|^key ?words\W*$
        (?:哪些|什么|几个|列出)关键[词字]|关键[词字](?:是什么|有哪些|有什么)?[？?。]*$`,
    label: String.raw`[[【]?关\s*键\s*[词字][\]】]?|key ?words?(?: and phrases)?|index terms`,
  },
  {
    name: ['DOI', 'DOI'],
    asked: /\bdoi\b/i,
    read: ({ doi }) => textOf(doi).trim(),
    label: 'doi|https?://(?:dx.)?doi.org',
  },
  {
    name: ['Title', '标题'],
    asked: /(?:题目|标题)(?:是|叫)|\bwhat(?: is|'s|’s) the title\b/i,
    read: ({ title }) => textOf(title).trim(),
  },
  {
    name: ['Data and code', '数据与代码'],
    asked: anyOf`
        \b(?:code|data(?: ?sets?)?|software|program|materials)\b.{0,30}\b(?:available|public\w*|shared|download\w*|open source)
        \bdata availability\b|\b(?:can|could|where)\b.{0,20}\b(?:download|get)\b
        (?:代码|源码|程序|数据集?|软件)\S{0,6}(?:公开|开源|下载|获取|共享)
        (?:公开|开源)了?(?:代码|数据)|(?:哪里|哪儿|可以|能).{0,4}(?:下载|获取)`,
    heading: /^(?:(?:data|code)\b.*\bavailability|availability|(?:数据|代码)可?获取)/i,
    told: anyOf`
      \b(?:code|data(?: ?sets?)?|software|program|toolbox|package|materials?|lexicon|version)\b.{0,80}\b(?:available (?:at|from|under|via|upon|for download|online)|downloaded from|accessed (?:at|via))
      \bavailable\b.{0,60}https?:|https?:(?!\S*doi)|\bwww\.
      (?:代码|数据集?|软件|程序).{0,30}(?:开源|公开|下载|获取).{0,20}https?:`,
  },
  {
    name: ['Terms of use', '使用许可'],
    asked: anyOf`
      \blicen[cs]e[ds]?\b|\bcopyright\b|\bterms of use\b|\bcommercial (?:use|purpose|product)
      \b(?:may|can|am|are|is) (?:i|we|one|it) .*\b(?:use|used|reuse|share|redistribute)d?\b.*\b(?:for|in|freely|commercial\w*)\b
      许可(?:证|协议|方式)?[是吗？?]|版权|商用|商业用途|(?:可以|能|允许).{0,12}(?:转载|再利用|二次使用)`,
    label: String.raw`open access(?= this article)|permission to (?:make|reproduce|copy)|licen[cs]ed? under|许可协议`,
    heading: /^(?:rights and permissions?|licen[cs]e|copyright|terms of use|版权)/i,
    told: /\b(?:licen[cs]ed? under|creative commons|(?:freely|free) (?:available )?for (?:research|academic)|terms of use)\b|许可协议|版权所有/i,
  },
  {
    name: ['Ethics', '伦理审查'],
    asked: anyOf`
        \bethic(?:s|al) (?:approv\w+|committee|review|board|statement)\b|\binformed consent\b
        \breview board\b
        伦理(?:审[查批核]|批准|委员会|许可)|知情同意`,
    heading: /^ethic|^伦理/i,
    told: anyOf`
      \bethic(?:s|al) (?:\w+ )?(?:committee|approval|review|board)|\binformed consent\b
      \breview board\b|\bdeclaration of helsinki\b
      伦理|知情同意`,
  },
  {
    name: ['Competing interests', '利益冲突'],
    asked: /利益冲突|\b(?:conflicts? of|competing) interests?\b/i,
    heading: /^(?:conflicts? of|competing|declaration of).*interest|^利益冲突/i,
    told: /利益冲突|\b(?:conflicts? of|competing) interests?\b/i,
  },
  {
    name: ['Acknowledgements', '致谢'],
    asked: /致谢|感谢了?(?:谁|哪)|\backnowledge?ments?\b|\bwho (?:do|did) .* thank\b/i,
    heading: /^acknowledge?ments?|^致\s*谢/i,
    told: /\b(?:authors?|we) (?:would like to |gratefully |sincerely )?(?:thank|acknowledge|appreciate)\b/i,
  },
]

/** What a question wants to know of the paper itself, as its authors. */
export const factsAskedIn = (question: string): Fact[] =>
  facts.filter(({ asked }) => asked.test(question))
