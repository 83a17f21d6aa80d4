import { mkdtemp, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, beforeAll, expect, it } from 'vitest'
import { journalsByIssn } from './knownJournals'
import { readPdfFacts } from './pdfFacts'
import { drawLines, makePdf } from './testPdf'

let folder: string

beforeAll(async () => {
  folder = await mkdtemp(join(tmpdir(), 'publication-'))
})
afterAll(() => rm(folder, { recursive: true }))

type Line = [size: number, text: string, x?: number]

const body = Array.from({ length: 30 }, (): Line => [10, 'Soil holds much carbon.'])
const title: Line = [18, 'Carbon in the black soils of the north']
const chineseTitle: Line = [18, '长期施肥对黑土有机碳的影响']

/** The heads of the pages, the first of which has more between its head and its text. */
async function publicationOf(heads: Line[][], between: Line[], information = '') {
  const pages = heads.map((head, index) =>
    drawLines([...head, [30, ' '], ...(index ? [] : between), ...body]),
  )
  const path = join(folder, 'a.pdf')
  await writeFile(path, makePdf(pages, information))
  return (await readPdfFacts(path))?.publication
}

it.each<[name: string, heads: Line[][], between: Line[], found: object]>([
  [
    'numbers behind the name',
    [[[9, 'A. Keller / Journal of Soils 12 (2021) 33-41']]],
    [title],
    { source: 'Journal of Soils', date_published: '2021', volume: '12', page_range: '33-41' },
  ],
  [
    'the heads of the next pages, where the first has a picture',
    [
      [[9, 'Open Access']],
      [[9, 'A. Keller / Journal of Soils 12 (2021) 33-41']],
      [[9, 'A. Keller / Journal of Soils 12 (2021) 33-41']],
    ],
    [title],
    { source: 'Journal of Soils', date_published: '2021', volume: '12', page_range: '33-41' },
  ],
  [
    'words, and the numbers of the pages',
    [
      [
        [9, 'SOIL REVIEW, VOL. 7, NO. 6, MARCH 2021'],
        [9, '1322', 500],
      ],
      [[9, '1323']],
      [[9, '1324']],
    ],
    [title],
    {
      ...{ source: 'SOIL REVIEW', date_published: '2021', volume: '7', issue: '6' },
      page_range: '1322-1324',
    },
  ],
  [
    'a Chinese head, without its column',
    [
      [
        [9, '第21卷第6期'],
        [9, '中国土壤学报', 250],
        [9, '专题研究', 450],
        [9, '2007年11月'],
      ],
      [
        [9, '96'],
        [9, '中国土壤学报', 250],
      ],
      [
        [9, '王伟等：长期施肥对黑土有机碳的影响'],
        [9, '97', 500],
      ],
    ],
    [chineseTitle],
    {
      ...{ source: '中国土壤学报', date_published: '2007', volume: '21', issue: '6' },
      page_range: '95-97',
    },
  ],
  [
    'the name that stands with the issue, and no column',
    [
      [
        [9, '专题研究'],
        [9, '《土壤通讯》2021年第4期', 400],
      ],
      [
        [9, '土壤通讯 Soil Letters No.4', 50],
        [9, '专题研究', 400],
      ],
    ],
    [chineseTitle],
    { source: '土壤通讯', date_published: '2021', issue: '4' },
  ],
  [
    'no column below the picture of a name',
    [
      [
        [9, '(Soils)'],
        [9, '专题研究', 400],
      ],
      [[9, '2021年第4期']],
    ],
    [chineseTitle],
    { date_published: '2021', issue: '4' },
  ],
  [
    'how it is to be cited',
    [[[9, 'Open Access']]],
    [
      title,
      [9, 'Citation: Keller A (2021) Carbon in the black soils'],
      [9, 'of the north. Front. Soil Sci. 12(3):625460. doi: 10.5555/soil'],
    ],
    {
      ...{ source: 'Front. Soil Sci.', date_published: '2021', volume: '12', issue: '3' },
      page_range: '625460',
    },
  ],
  [
    'the number of the article of a journal whose name is a picture',
    [[[9, ' ']]],
    [chineseTitle, [9, '文章编号：1003－0077（2007）06－0095－06']],
    {
      ...{ source: '中文信息学报', issn: '1003-0077', date_published: '2007', volume: '21' },
      ...{ issue: '6', page_range: '95-100' },
    },
  ],
  [
    'the DOI under a head that a scanner could not read',
    [[[9, '主堡医堂盘查!!!!生!旦']]],
    [chineseTitle, [9, 'DOI：10.3760/ema.J.issn.0376-2491.2018.13.003']],
    {
      ...{ source: '中华医学杂志', issn: '0376-2491', date_published: '2018', volume: '98' },
      issue: '13',
    },
  ],
  [
    'the page that an archive put before it',
    [[[9, 'See profiles for this publication']], [[9, ' ']]],
    [title, [9, 'Article in Journal of Soils · July 2013']],
    { source: 'Journal of Soils', date_published: '2013' },
  ],
  [
    'nothing in a manuscript, whatever its references tell',
    [[[9, 'March 2021']], [[9, '2']], [[9, '3']]],
    [title, [9, 'Received 3 May 2021, Vol. 3']],
    {},
  ],
])('reads %s', async (_name, heads, between, found) =>
  expect(await publicationOf(heads, between)).toEqual(found),
)

it('believes the description of the file rather than its head', async () => {
  const head: Line[][] = [[[9, 'Soils (2020) 1:1-2']]]
  const subject = '/Subject(Journal of Soils, 12\\(3\\) \\(2021\\) 33-41. doi:10.5555/soil)'
  expect(await publicationOf(head, [title], subject)).toMatchObject({
    ...{ source: 'Journal of Soils', date_published: '2021', volume: '12', issue: '3' },
  })
})

it('knows journals by numbers whose last digit confirms them', () => {
  const isSound = (issn: string) => {
    const digits = [...issn.replace('-', '')].map((sign) => (sign === 'X' ? 10 : Number(sign)))
    return digits.reduce((sum, digit, place) => sum + digit * (8 - place), 0) % 11 === 0
  }
  expect(Object.keys(journalsByIssn).filter((issn) => !isSound(issn))).toEqual([])
})
