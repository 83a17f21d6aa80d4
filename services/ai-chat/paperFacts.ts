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
  /** Finds it in the small print, in a line or a note of its own. */
  noted?: RegExp
  /** Finds it in sentences, and in the headings of sections that tell nothing else. */
  told?: RegExp
}

const facts: Fact[] = [
  {
    name: ['Authors', '作者'],
    asked: anyOf`
      \bwho (?:wrote|published|(?:are|is|were) the (?:(?!corr)\w+ )?authors?)\b|^(?:the )?authors?\W*$
      (?<!通[讯信])作者(?:分别|们|都|一?共)*(?:是|有|叫)(?:谁|哪[些几位]|什么人|几)
      谁(?:写|发表)|第一作者|^\S{0,5}(?<!通[讯信])作者[\s？?。]*$`,
    read: ({ author }, reply) =>
      ((author as Contributor[] | undefined) ?? []).map(fullNameOf).join(reply.in([', ', '、'])),
    noted:
      /^(?:(?:\p{Lu}[\p{L}.'’-]+ ){1,3}\p{Lu}[\p{L}'’-]+\W*(?:\d|,|$)|\p{Script=Han}{2,4}\s*[\d，,、]).*/u,
  },
  {
    name: ['Corresponding author', '通讯作者'],
    asked: /通[讯信]作者|\bcorresponding author/i,
    noted: /^\W*(?:通[讯信](?:作者|联系人)|correspond(?:ing|ence)).*|.*[(（]通[讯信]作者[)）]/i,
  },
  {
    name: ['Contact', '联系方式'],
    asked:
      /\be-?mails?\b|\bcontact (?:the )?(?:authors?|them)\b|邮箱|联系方式|联系(?:到?作者|他们)/i,
    noted: /(?:\{[^{}]+\}|[\w.-]+)\s?@\s?\w[\w-]*(?:\. ?[a-z]+)+/gi,
  },
  {
    name: ['Affiliation', '作者单位'],
    asked: anyOf`
      \baffiliat|\bwhere do (?:the authors|they) work\b|\b(?:university|institut\w*)\b.*\bauthors?\b
      作者\S{0,5}(?:来自|单位|机构|学校|哪[所个家里])|在哪(?:里|儿)?工作
      (?:谁|作者).*(?:什么|哪[个些家所])(?:单位|机构|学校|大学)的?[\s？?。]*$`,
    noted: anyOf`
      ^.*(?:大学(?!学报|路)|学院|研究[院所]|医院|公司|实验室|\b(?:universit\w+|institutes?|college|hospital|academy|laborator\w+|department|school of|inc|ltd|gmbh)\b).*$`,
  },
  {
    name: ['Funding', '基金资助'],
    asked: anyOf`
      \bwho (?:paid|pays|financed|sponsored|supported|funded)\b|\bfunded by\b|\bfunders?\b
      \b(?:source|any|what|which) (?:of )?(?:funding|grants?)\b|\bfunding\W*$
      谁(?:资助|支持|出(?:的)?钱)|(?:基金|资助|经费)(?:支持|资助|来源|项目)|资金来源
      (?:什么|哪[个些]|有没有|[得受]到)\S{0,8}(?:基金|资助|经费)`,
    noted:
      /^\W*(?:基金项目|资助项目|foundation item|funding).*|.*(?:基金|计划).*(?:资助|项目|No).*/i,
    told: anyOf`
      ^(?:funding|基金)|\b(?:work|research|study|project|authors?)\b.{0,40}\b(?:funded|supported|sponsored|financed)\b.{0,40}\b(?:by|from)\b
      \bgrants? (?:no|number|agreement|[A-Z]*\d)|(?:受|得)到?.{0,80}(?:资助|基金)|基金.{0,60}资助`,
  },
  {
    name: ['Dates', '日期'],
    asked: anyOf`
      \bwhen (?:was|were|did)\b.*\b(?:published|written|appear|come out|submitted|accepted)
      \bpublication (?:date|year)\b|\bwho wrote\b.*\bwhen\b
      (?:时候|何时|哪一?年)\S{0,4}(?:发表|出版|写|投稿|录用|接收)|(?:发表|出版|投稿|收稿|录用)\S{0,3}(?:时间|日期|年)`,
    read: (record) => textOf(record.date_published).trim() || publishedOn(record),
    noted:
      /^\W*(?:收稿|修回|录用|接[收受]|出版).*\d.*|^\W*(?:manuscript )?(?:received|accepted|published)\b.*\d.*/i,
  },
  {
    name: ['Published in', '发表于'],
    asked: anyOf`
      \b(?:which|what) (?:journal|conference|publisher)\b|\bwhere (?:was|were|is)\b.*\bpublished\b
      (?:哪[个本家]|什么)(?:期刊|杂志|会议|学报|出版社)|发表在(?:哪(?!一?年)|什么)`,
    read: ({ source, publisher }) => textOf(source).trim() || textOf(publisher).trim(),
    noted: anyOf`
      ^.{0,60}(?:学报|杂志|\b(?:journal of|transactions on|proceedings of|conference on)\b|\bvol(?:ume|\.) ?\d+|第\s*\d+\s*卷).{0,80}$`,
  },
  {
    name: ['Keywords', '关键词'],
    asked:
      /\b(?:what|which|list|the) .*\bkey ?words\W*$|(?:哪些|什么|几个|列出)关键[词字]|关键[词字](?:是什么|有哪些)?[？?。]*$/i,
    noted: /^\W*(?:关\s*键\s*[词字]|key ?words?|index terms).*/i,
  },
  {
    name: ['DOI', 'DOI'],
    asked: /\bdoi\b/i,
    read: ({ doi }) => textOf(doi).trim(),
    noted: /\b10\.\d{4,}\/\S+/,
  },
  {
    name: ['Data and code', '数据与代码'],
    asked: anyOf`
      \b(?:code|data(?: ?sets?)?|software|materials)\b.{0,30}\b(?:available|public\w*|shared|download\w*|open source)
      \b(?:can|could|where)\b.{0,20}\b(?:download|get)\b|(?:公开|开源)了?(?:代码|数据)
      (?:代码|源码|程序|数据集?|软件)\S{0,6}(?:公开|开源|下载|获取|共享)|(?:哪里|哪儿|可以|能).{0,4}(?:下载|获取)`,
    noted: /^\W*\d?https?:\/\/\S*(?:code|data|git|zenodo)\S*/i,
    told: anyOf`
      ^(?:(?:data|code)\b.*\bavailability|availability|数据可?获取)|\bavailable\b.{0,60}https?:|https?:(?!\S*doi)|\bwww\.
      \b(?:code|data(?: ?sets?)?|software|toolbox|package|materials?)\b.{0,80}\b(?:available (?:at|from|under|via|upon|for download|online)|downloaded from)`,
  },
  {
    name: ['Ethics', '伦理审查'],
    asked:
      /\bethic(?:s|al) (?:approv\w+|committee|review|board)\b|\binformed consent\b|伦理(?:审[查批核]|批准|委员会)|知情同意/i,
    told: /^ethic|\bethic(?:s|al) (?:\w+ )?(?:committee|approval|review|board)|\binformed consent\b|伦理|知情同意/i,
  },
  {
    name: ['Competing interests', '利益冲突'],
    asked: /利益冲突|\b(?:conflicts? of|competing) interests?\b/i,
    told: /利益冲突|\b(?:conflicts? of|competing) interests?\b/i,
  },
]

/** What a question wants to know of the paper itself, as its authors. */
export const factsAskedIn = (question: string): Fact[] =>
  facts.filter(({ asked }) => asked.test(question))
