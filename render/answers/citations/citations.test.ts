// @vitest-environment jsdom
// The sanitiser needs a complete DOM.
import { describe, expect, it } from 'vitest'
import { renderMarkdown } from '../../core/text/renderMarkdown'
import { citationOfChip, withChips } from './citationChips'
import {
  readCitations,
  readReply,
  sentenceOf,
  withDisplayMarks,
  withTempCitations,
  writeCitations,
  type Citation,
  type CitedText,
} from './citations'
import type { MarkForm } from './citationMarks'

/** The text with its citations as `<number @occurrence>`. */
const outline = (cited: CitedText<unknown>) =>
  writeCitations(cited, (mark) =>
    mark.map(({ number, occurrence }) => `<${number} @${occurrence}>`).join(''),
  )

describe('marks', () => {
  it.each<[MarkForm, string, string]>([
    ['reply', 'a[2] b[^2]', 'a<2 @0> b<2 @1>'],
    ['reply', '[1, 3-5] [3]', '<1 @0><3 @0><5 @0> <3 @1>'],
    ['reply', '[ 3, 4 ] [ 3 ] [3-5] [007]', '<3 @0><4 @0> [ 3 ] [3-5] <7 @0>'],
    ['reply', '[0, 1] [0] [0.5, 1]', '[0, 1] [0] [0.5, 1]'],
    ['reply', '`a[1]` $x[1]$ [1]', '`a[1]` $x[1]$ <1 @0>'],
    ['reply', '```\na[1]\n```\n$5 [1] and $6', '```\na[1]\n```\n$5 <1 @0> and $6'],
    ['reply', '![图[1]](a.png) [见](b "[1]")[1]', '![图[1]](a.png) [见](b "[1]")<1 @0>'],
    ['reply', '<img alt="[1]"><b>[1]</b>', '<img alt="[1]"><b><1 @0></b>'],
    ['reply', '甲[1]乙[1, 3-', '甲<1 @0>乙'],
    ['reply', '```\na[1', '```\na[1'],
    ['answer', '[3] [citation:3][citation:1] [citation:3]', '[3] <1 @0><2 @0> <1 @1>'],
    ['answer', '$a[citation:3]$ 乙[citation:1][cita', '$a$ 乙<1 @0>'],
    ['answer', '甲[citation:1][citation:12', '甲<1 @0>'],
    ['report', '[812 , 7] [7] [ 2, 5 ] [7](a.org)', '<1 @0><2 @0> <2 @1> [ 2, 5 ] [7](a.org)'],
  ])('of a %s: %j', (form, text, marked) => {
    const cited = form === 'reply' ? readReply(text) : readCitations(text, form, (id) => id)
    expect(outline(cited)).toBe(marked)
  })
})

interface Doc {
  id: string
  title: string
}

const docs = ['a', 'b', 'c', 'd', 'c'].map((id) => ({ id, title: id.toUpperCase() }))
const read = (text: string) =>
  readCitations(
    text,
    'answer',
    (place) => docs[place - 1],
    ({ id }: Doc) => id,
  )

describe('an answer over five sources, two of them the same', () => {
  const cited = read('甲[citation:3]。乙[citation:1]。丙[citation:5]，丁[citation:9]。')

  it('has the same numbers wherever it goes', () => {
    expect(cited.sources).toEqual([docs[2], docs[0]])
    expect(withDisplayMarks(cited)).toBe('甲[citation:1]。乙[citation:2]。丙[citation:1]，丁。')
    expect(renderMarkdown(withTempCitations(cited))).toBe(
      '<p>甲<span data-temp-citation="1"></span>。乙<span data-temp-citation="2"></span>。' +
        '丙<span data-temp-citation="1"></span>，丁。</p>\n',
    )
  })

  it('has chips that lead to source and sentence', () => {
    const page = document.createElement('div')
    page.innerHTML = renderMarkdown(withChips(cited))
    const chips = Array.from(page.querySelectorAll<HTMLElement>('[role="button"]'))
    expect(chips.map(({ textContent }) => textContent)).toEqual(['1', '2', '1'])
    expect(chips[2].getAttribute('aria-label')).toBe('引用 1')
    const citation = citationOfChip(chips[2], cited)!
    expect(citation.source).toBe(docs[4])
    expect(sentenceOf(citation, cited)).toBe('丙[1]，丁。')
  })
})

it('shows labels as they are, also in a table', () => {
  const label = 'A|B *c* $d$ <i>"e"</i> [f](g) & `h`'
  const page = document.createElement('div')
  const labelOf = ({ number, source }: Citation<Doc>) => `# ${number} ${source.title}${label}`
  page.innerHTML = renderMarkdown(
    withChips(read('| 甲 | 乙 |\n| - | - |\n| 丙[citation:4] | 丁 |'), labelOf),
  )
  const chip = page.querySelector('td [role="button"]')!
  expect(chip.textContent).toBe(`# 1 D${label}`)
  expect(chip.getAttribute('aria-label')).toBe(`# 1 D${label}`)
  expect(page.querySelectorAll('td')).toHaveLength(2)
})

it('reads a reply with its doubled backslashes', () => {
  const page = document.createElement('div')
  page.innerHTML = renderMarkdown(withChips(readReply('**a** [2]，\\\\(x\\\\)')))
  expect(page.querySelectorAll('.katex')).toHaveLength(1)
})

it('leaves no blank before a mark at which a line could end', () => {
  const page = document.createElement('div')
  page.innerHTML = renderMarkdown(withChips(readReply('- 甲。 [1]\n- [2]')))
  expect(Array.from(page.querySelectorAll('li'), (item) => item.textContent)).toEqual([
    '甲。1',
    '2',
  ])
})
