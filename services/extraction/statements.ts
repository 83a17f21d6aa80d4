import { sentencesOf } from '../writer-ai/sentences'
import type { Section } from './extractedItem'

/** A sentence of a paper, without the numbers by which the paper itself cites. */
export interface Statement {
  text: string
  /** The sentence among its neighbours. */
  passage: string
  /** Its place in the paragraph, from 0. */
  index: number
}

/** Of whom and with what money: nothing that a paper tells. */
const backMatter =
  /^(?:references|bibliography|literature cited|acknowledge?ments?|funding|author contributions?|(?:conflicts?|declarations?|competing)\b.*|data availability.*|参考文献|致谢|作者贡献|利益冲突|基金.*)$/i
const opening = /^(?:abstract|summary|introduction|摘要|引言|绪论)$/i
/** But for those that stand for a name: "as shown in [4]". */
const citations =
  /(?<!\b(?:in|by|of|from|to|with|see|and|as|than|ref\.?|refs\.?)\s*)\s*\[\d[\d\s,;–-]*\]/gi

/** Without what stands before the abstract and behind the conclusion. All in one where there are no headings. */
export function toldSections(sections: Section[], title: string): Section[] {
  const titled = sections.filter(({ heading }) => heading)
  if (!titled.length) return sections
  const first = titled.findIndex(({ heading }) => opening.test(withoutNumber(heading)))
  return titled
    .slice(Math.max(0, first))
    .filter(
      ({ heading }) =>
        !backMatter.test(withoutNumber(heading)) && lettersOf(heading) !== lettersOf(title),
    )
}

export const withoutNumber = (heading: string): string =>
  heading.replace(/^(?:[\dIVX]+(?:\.\d+)*\.?|[A-H]\.)\s+/, '')

const lettersOf = (text: string): string => text.toLowerCase().replace(/[^\p{L}\p{N}]/gu, '')

export function statementsOf(paragraph: string): Statement[] {
  const sentences = sentencesOf(paragraph.replace(citations, ''))
  return sentences.flatMap((text, index) => {
    const passage = sentences.slice(Math.max(0, index - 1), index + 2).join(' ')
    return isWhole(text) ? [{ text, passage, index }] : []
  })
}

/** No run-in heading, no half of a sentence, and no number that would seem to point to a passage. */
const isWhole = (text: string): boolean =>
  /^\p{Lu}.{40,400}[.!]$|^[\p{Script=Han}“《].{12,200}[。！]$/u.test(text) &&
  !/\[\d|https?:|\b(?:eqns?|eqs?|figs?|e\.g|i\.e|i|e|sect?)\.$/i.test(text)

const telling =
  /\b(?:we (?:show|find|found|propose|present|introduce|compared?|measured?|report|ask|conclude)|results?|shows?|suggests?|therefore|because|in (?:summary|conclusion)|aims?)\b|本文|表明|发现|提出|因此|结论/i
/** They lean on their neighbours, or on what stands on another page. */
const dependent =
  /\b(?:following|follows|in this (?:sub)?section)\b|^(?:this|these|those|it|they|he|she|both|however|moreover|furthermore|also|then|but|and|here)\b|^(?:这|其|该|此外|然而|但)|\b(?:fig(?:ure|\.)|table|eqn?\.|equation)\s*\(?\d|[图表式]\s*\d/i

/** How much a sentence says by itself. */
export const weightOf = (text: string): number =>
  Number(telling.test(text)) * 2 -
  Number(dependent.test(text)) * 2 -
  Math.max(0, text.length - 120) / 60
