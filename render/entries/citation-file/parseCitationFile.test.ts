import { describe, expect, it } from 'vitest'
import type { Entry } from '../entry'
import { FORMAT_RULES } from '../formatRules'
import { detectFormatRule, parseFormatMetadataToEntries } from './parseCitationFile'

function read(text: string): Entry[] {
  const rule = detectFormatRule(text, FORMAT_RULES)
  return rule ? parseFormatMetadataToEntries(text, rule) : []
}

const names = (entry: Entry) => entry.author.map((one) => `${one.last_name}/${one.first_name}`)

describe('BibTeX files', () => {
  it('reads a publisher export with quoted values and Windows line ends', () => {
    const [entry] = read(
      [
        '@Inbook{Zhang2019,',
        'author="Zhang, San',
        'and Doe, Jane Mary",',
        'title="A Study of "Deep" Learning, Year = 2000",',
        'bookTitle="Advances in Things",',
        'year="2019",',
        'publisher="Springer",',
        'pages="1--10",',
        'doi="10.1007/978-3-030-1234_5",',
        'url="https://example.org/x?id=5&title=a--b~c"',
        '}',
      ].join('\r\n'),
    )
    expect(entry).toMatchObject({
      type: 'Book Chapter',
      title: 'A Study of "Deep" Learning, Year = 2000',
      source: 'Advances in Things',
      date_published: '2019',
      page_range: '1-10',
      doi: '10.1007/978-3-030-1234_5',
      url: 'https://example.org/x?id=5&title=a--b~c',
    })
    expect(names(entry)).toEqual(['Zhang/San', 'Doe/Jane Mary'])
  })

  it('reads braces inside values, values over lines, bare values and text macros', () => {
    const [entry] = read(`
      Written by hand, mail me at someone@example.org
      @comment{ @article{old, title = {Not this one}} }
      @string{jml = "Journal of " # {Machine Learning}}
      @ARTICLE{key:2020/a,
        title   = {{Learning of {DNA}
                   Sequences, doi = {inside}}},
        journal = jml # { Research},
        year    = 2020, month = jan,
        date-added = {2021},
        author  = {Anderson, Brandon and {Barnes and Noble} and M{\\"u}ller, J{\\'e}r{\\^o}me and others},
        doi     = {https://doi.org/10.1000/a\\_b}
      }`)
    expect(entry).toMatchObject({
      type: 'Journal Article',
      title: 'Learning of {DNA} Sequences, doi = {inside}',
      source: 'Journal of Machine Learning Research',
      date_published: '2020',
      doi: '10.1000/a_b',
    })
    expect(names(entry)).toEqual(['Anderson/Brandon', 'Barnes and Noble/', 'Müller/Jérôme'])
  })

  it('reads what reference managers make of markup and of unusual names', () => {
    const [entry] = read(`@article{a,
      title = {{\\emph{In vivo}} {TNF}-$\\alpha$, {\\textless}5{\\%} of {\\it E. coli} --- a review},
      journal = {Journal of {Things} {\\&} {S{\\o}n}},
      author = {李, 四 and 欧阳, 娜娜 and Jan {van der Berg} and
        family=Berg, given=Jan, prefix=van der, useprefix=true}}`)
    expect(entry).toMatchObject({
      title: 'In vivo {TNF}-α, <5% of E. coli — a review',
      source: 'Journal of Things & Søn',
    })
    expect(names(entry)).toEqual(['李/四', '欧阳/娜娜', 'van der Berg/Jan', 'van der Berg/Jan'])
  })

  it.each([
    ['J. K. Doe and K A Norman', ['Doe/J. K.', 'Norman/K A']],
    [
      'Ludwig van Beethoven and de la Vall{\\"e}e Poussin, Charles',
      ['van Beethoven/Ludwig', 'de la Vallëe Poussin/Charles'],
    ],
    ['Reagle, Jr., Joseph M. and {Simon, Jr.}, John', ['Reagle/Joseph M., Jr.', 'Simon, Jr./John']],
    [
      '{World Health Organization} and J.R.R.Tolkien',
      ['World Health Organization/', 'Tolkien/J.R.R.'],
    ],
    ['given=Jan, family={Berg, Inc.} and et al.', ['Berg, Inc./Jan']],
    ['Jane Doe, John Roe, Max von Moe', ['Doe/Jane', 'Roe/John', 'von Moe/Max']],
    [
      '李, 四 and 昂温, G. and 张三，王小五，赵六',
      ['李/四', '昂温/G.', '张/三', '王/小五', '赵/六'],
    ],
  ])('splits the names %s', (author, expected) => {
    expect(names(read(`@book{a, author = {${author}}}`)[0])).toEqual(expected)
  })

  it('takes from the volume what its papers leave out', () => {
    const [paper, later, volume] = read(`
      @inproceedings{a, title = {One}, doi = {10.1000/one}, crossref = {ICX:2001}}
      @inproceedings{b, title = {Two}, crossref = {icx:2001}, date = {2002-03}, booktitle = {Own}}
      @proceedings{ICX:2001, title = {Proceedings of {ICX}}, year = 2001, publisher = pub-x,
        doi = {10.1000/volume}, pages = {400}, crossref = {ICX:2001}}`)
    expect(paper).toMatchObject({
      title: 'One',
      source: 'Proceedings of ICX',
      date_published: '2001',
      doi: '10.1000/one',
      page_range: '',
    })
    expect(later).toMatchObject({ source: 'Own', date_published: '2002-03', doi: '' })
    expect(volume).toMatchObject({ title: 'Proceedings of {ICX}', source: '' })
  })

  it.each([
    ['date = {1984/1986}', { date_published: '1984' }],
    ['date = {2016-03-12/2016-12-04}', { date_published: '2016-03-12' }],
    ['date = {2021-2-31}', { date_published: '2021-02' }],
    ['year = {in press}', { date_published: 'in press' }],
    ['pages = {12 -- 34}', { page_range: '12-34' }],
    ['url = {http://example.org/\\~{}doe/a\n  b.html}', { url: 'http://example.org/~doe/ab.html' }],
    ['journal = j-nature-2 # { Letters}', { source: 'Nature Letters' }],
  ])('reads the field %s', (field, expected) => {
    expect(read(`@string{j-nature-2 = "Nature"}\n@article{a, ${field}}`)).toMatchObject([expected])
  })

  it('keeps the other records when one lacks its last brace', () => {
    const titles = read(`@article{a, title = {One {broken},\n year = {2001}\n
@book{b, title = {Two}}\n@misc{c, title = {Three}}`).map(({ type, title }) => [type, title])
    expect(titles.slice(1)).toEqual([
      ['Book', 'Two'],
      ['General', 'Three'],
    ])
  })

  it.each([
    ['@phdthesis{a, Title={T}, School={清华大学}}', { type: 'Thesis', publisher: '清华大学' }],
    ['@inproceedings{a, title={T}, pages={3}, series={S}}', { pages: '3', name_of_event: 'S' }],
    ['@article{张三2020,author={张三 and 欧阳五 and }, title={题名}}', { title: '题名' }],
    ['@booklet{a, title={T}}', { type: 'General' }],
  ])('reads %s', (text, expected) => {
    expect(read(text)).toMatchObject([expected])
  })
})

describe('RIS files', () => {
  it('reads a journal article with repeated tags and a wrapped abstract', () => {
    const [entry] = read(`TY  - JOUR
T1  - Second choice
TI  - First choice - with a dash
AU  - Doe, Jane
A1  - World Health Organization
AU  - 张三
AB  - First line
      second line US - based
JO  - Short J.
JF  - Journal in Full
PY  - 2020/5/1/
SP  - 12
EP  - 19
DO  - https://doi.org/10.1000/xyz
UR  - https://example.org/?id=5
ER  - 
`)
    expect(entry).toMatchObject({
      type: 'Journal Article',
      title: 'First choice - with a dash',
      abstract: 'First line\nsecond line US - based',
      source: 'Journal in Full',
      date_published: '2020-05-01',
      page_range: '12-19',
      doi: '10.1000/xyz',
      url: 'https://example.org/?id=5',
    })
    expect(names(entry)).toEqual(['Doe/Jane', '张/三', 'Organization/World Health'])
  })

  it.each([
    ['CHAP', 'JF', 'Book Chapter'],
    ['CONF', 'BT', 'Conference Proceedings'],
    ['CPAPER', 'JO', 'Conference Paper'],
  ])('finds what holds a %s in %s', (code, tag, type) => {
    const text = `TY  - ${code}\nAU  - I. T. Pop\nAU  - Liu R.\nT2  - \n${tag}  - Book\nM3  - doi: 10.1000/x\nER  -\n`
    const [entry] = read(text)
    expect(entry).toMatchObject({ type, source: 'Book', doi: '10.1000/x' })
    expect(names(entry)).toEqual(['Pop/I. T.', 'Liu/R.'])
  })

  it.each([
    ['CONF', 'Conference Proceedings'],
    ['ICOMM', 'Webpage'],
    ['PAT', 'Patent'],
    ['VIDEO', 'General'],
  ])('takes %s for %s', (code, type) => {
    expect(read(`TY  - ${code}\nTI  - T\nAU  - Doe, J\nER  -\n`)).toMatchObject([
      { type, title: 'T', author: [{ last_name: 'Doe' }] },
    ])
  })
})

it('applies rules whose expressions begin with any blanks', () => {
  const remote = {
    ...FORMAT_RULES[1],
    detect: '\\s*TY\\s+-\\s',
    identifierPattern: '\\s*([A-Z][A-Z0-9])\\s+-\\s',
  }
  const text =
    'TY  - BOOK\nTI  - One\nPY  - 2001\nER  - \n\nTY  - THES\nTI  - Two - or more\nER  - \n'
  expect(parseFormatMetadataToEntries(text, remote)).toMatchObject([
    { type: 'Book', title: 'One', date_published: '2001' },
    { type: 'Thesis', title: 'Two - or more' },
  ])
})

it('finds nothing in other text', () => {
  expect(read('Dear all,\nthe party - as planned - is at 5 @home.')).toEqual([])
})

it('reads a record in any number of braces', () => {
  const title = `${'{'.repeat(30_000)}Soil${'}'.repeat(30_000)}`
  expect(read(`@article{a, title = ${title}, year = 2020}`)).toMatchObject([
    { title: expect.stringContaining('Soil'), date_published: '2020' },
  ])
})

it('reads a thousand records at once', () => {
  const text = Array.from(
    { length: 1000 },
    (_, i) => `@article{k${i}, title = {Title ${i}}, abstract = {${'word '.repeat(200)}}}`,
  ).join('\n')
  const entries = read(text)
  expect(entries).toHaveLength(1000)
  expect(entries[999].title).toBe('Title 999')
})
