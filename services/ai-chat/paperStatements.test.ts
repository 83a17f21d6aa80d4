import { expect, it } from 'vitest'
import { abstractOf, statementsIn } from './paperStatements'

const abstract = `We looked for markers of mould in stored grain. ${'Each sample was kept for a week in the dark. '.repeat(8)}`

it.each([
  ['a heading of its own', 'Abstract', abstract],
  ['no heading', '', `A paper about grain Anna Keller, Lena Roth Abstract ${abstract}`],
  [
    'a line that was taken for a heading',
    'ISSN 2218-1989',
    `E-mail: a@b.org ABSTRACT: ${abstract}`,
  ],
])('finds the abstract under %s', (_, heading, text) => {
  const rest = ['1. Introduction', '2. Methods', '3. Results']
  const sections = [
    { heading, level: 1, paragraphs: [text] },
    ...rest.map((heading) => ({ heading, level: 1, paragraphs: ['Mould spoils much grain.'] })),
  ]
  const paper = { title: 'A paper about grain', hash_id: 'a', abstract: '' }
  const [first] = abstractOf(statementsIn(paper, sections))
  expect(first.text).toBe('We looked for markers of mould in stored grain.')
})
