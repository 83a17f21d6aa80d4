import { mkdtemp, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, beforeAll, expect, it } from 'vitest'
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
        [9, '中国土壤研究', 250],
        [9, '专题研究', 450],
        [9, '2007年11月'],
      ],
      [
        [9, '96'],
        [9, '中国土壤研究', 250],
      ],
      [
        [9, '王伟等：长期施肥对黑土有机碳的影响'],
        [9, '97', 500],
      ],
    ],
    [chineseTitle],
    {
      ...{ source: '中国土壤研究', date_published: '2007', volume: '21', issue: '6' },
      page_range: '95-97',
    },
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
    'the number of the article',
    [[[9, ' ']]],
    [chineseTitle, [9, '文章编号：1003－0077（2007）06－0095－06']],
    { issn: '1003-0077', date_published: '2007', issue: '6', page_range: '95-100' },
  ],
  [
    'the DOI under a head that a scanner could not read',
    [[[9, '主堡医堂盘查!!!!生!旦']]],
    [chineseTitle, [9, 'DOI：10.3760/ema.J.issn.0376-2491.2018.13.003']],
    { source: '中华医学杂志', issn: '0376-2491', date_published: '2018', issue: '13' },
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
  const subject = '/Subject(Journal of Soils;2021;12;3;10.5555/soil)'
  expect(await publicationOf(head, [title], subject)).toMatchObject({
    ...{ source: 'Journal of Soils', date_published: '2021', volume: '12', issue: '3' },
  })
})
