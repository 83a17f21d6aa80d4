import { Failure } from '../frame/answer'
import { cutChinese } from '../question/cutChinese'
import { sentencesOf } from './sentences'

/** Announces what follows, and says nothing itself. */
const announcements =
  /(?<=^|。)(?:(?:值得|需要|应当)(?:注意|指出|说明|强调)的是|总的来说|总体而言|众所周知|具体来说|具体而言)，|\b(?:It (?:is worth noting|should be noted|is important to note) that|Note that) (\w)/g
/** Examples in brackets. */
const asides = /（(?:如|例如|比如)[^（）]*）| ?\((?:e\.g\.|for example|such as)[^()]*\)/g

/** A list is whole or none. */
const listed =
  /(?:^|[：；。])(?:首先|其次|第[一二三四五六][，、]|[一二三四五六][是、]|[（(]?\d{1,2}[）).、](?!\d)|[①-⑩])|^(?:First|Second|Third)\b|^[【[]?(?:目的|方法|结果|结论|Objectives?|Methods?|Results?|Conclusions?)[】\]]?[:：\s]/

/** Such a sentence speaks of the one before it. */
const leansBack =
  /^(?:因此|所以|因而|故|于是|然而|但|不过|而|另外|同时|并|且|从而|进而|也|又|再|还|则|例如|比如|如|即|换言之|同样|同理|相反|反之|否则|最后|最终|However|Therefore|Thus|Hence|So|But|And|Also|Then|Finally|Moreover|Furthermore|In addition|For (?:example|instance)|Similarly|Instead|Otherwise|Consequently|As a result|In contrast|Here|This|These|That|Those|Such|It|They|He|She|Their|Its|His|Her|The (?:former|latter|same|other|implication|reason|process|effect|difference))(?![a-z])|^[^，,]*(?:该|这|此|上述|以上|前者|后者|两者|二者|他们|它|其(?!中|他|它|余|次|实))/

/** What the reader must not miss. */
const tellsResult =
  /表明|说明|发现|结论|旨在|本文|本研究|\d ?[%％]|\d\.\d|\b(?:show|found|result|conclu|suggest|we propose|I will|this (?:paper|study|thesis))/i

/** A text of fewer sentences says nothing that it can do without. */
const FEW = 4
const SHARE_LEFT = 0.6

/** Says less with the text's own sentences: without what only illustrates, then without those least bound to the rest. */
export function shorten(text: string): string {
  const plain = text
    .replace(asides, '')
    .replace(announcements, (_words, letter?: string) => letter?.toUpperCase() ?? '')
  let parts = partsOf(plain)
  if (parts.length >= FEW && !parts.some((part) => listed.test(part))) {
    const bonds = bondsOf(parts)
    while (parts.join('').length > text.length * SHARE_LEFT) {
      const [loosest] = parts
        .filter((part, index) => index > 0 && canGo(part, parts.slice(index + 1)))
        .sort((one, other) => bonds.get(one)! - bonds.get(other)!)
      if (!loosest) break
      parts = parts.filter((part) => part !== loosest)
    }
  }
  const short = parts.join('').trim()
  if (short.length >= text.trim().length)
    throw new Failure(1305, '本地示例服务没有语言模型，在这段文字里没有找到可以放心省去的内容')
  return short
}

/** The sentences with what stands between them. A dot inside an address or a name ends none. */
function partsOf(text: string): string[] {
  const starts: number[] = []
  let end = 0
  for (const sentence of sentencesOf(text)) {
    const start = text.indexOf(sentence, end)
    if (!starts.length || text[end - 1] !== '.' || start > end) starts.push(start)
    end = start + sentence.length
  }
  return starts.map((start, index) => text.slice(index ? start : 0, starts[index + 1]))
}

/** Whether the sentences after this one can be understood without it. */
function canGo(part: string, after: string[]): boolean {
  const introduced = Array.from(part.matchAll(/[（(]([A-Za-z][\w-]+)/g), ([, name]) => name)
  return (
    !tellsResult.test(part) &&
    !(after.length && leansBack.test(after[0])) &&
    !introduced.some((name) => after.join('').includes(name))
  )
}

/** How much of what each sentence speaks of comes in the others too. */
function bondsOf(parts: string[]): Map<string, number> {
  const words = parts.map(longWordsIn)
  return new Map(
    parts.map((part, index) => {
      const others = new Set(words.toSpliced(index, 1).flat())
      const shared = words[index].filter((word) => others.has(word))
      return [part, shared.length / (words[index].length || 1)]
    }),
  )
}

const longWordsIn = (part: string): string[] =>
  (part.toLowerCase().match(/\p{Script=Han}+|[a-z]{4,}/gu) ?? [])
    .flatMap((run) => (/[a-z]/.test(run) ? run : cutChinese(run)))
    .filter((word) => word.length > 1)
