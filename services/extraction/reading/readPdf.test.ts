import { mkdtemp, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { PDFDocument, StandardFonts, type PDFFont, type PDFPage } from '@cantoo/pdf-lib'
import { afterEach, expect, it } from 'vitest'
import { readPdf } from './readPdf'

const folders: string[] = []
afterEach(() => Promise.all(folders.splice(0).map((folder) => rm(folder, { recursive: true }))))

type Font = 'plain' | 'bold' | 'slanted'

/** Places are counted from the top left corner of a page of 1000 by 1000 points. */
class Pen {
  constructor(
    private readonly page: PDFPage,
    private readonly fonts: Record<Font, PDFFont>,
  ) {}

  text(x: number, y: number, text: string, size = 12, font: Font = 'plain') {
    this.page.drawText(text, { x, y: 1000 - y, size, font: this.fonts[font] })
  }

  /** Running text over the whole width. */
  prose(y: number, beginning = 'Some words') {
    for (const line of [0, 1, 2, 3]) {
      let text = line ? 'and more of them' : beginning
      while (this.fonts.plain.widthOfTextAtSize(text, 12) < 790) text += ' and on'
      this.text(100, y + line * 14, line < 3 ? text : 'until their end.')
    }
  }

  box(left: number, top: number, right: number, bottom: number) {
    const size = { width: right - left, height: bottom - top }
    this.page.drawRectangle({ x: left, y: 1000 - bottom, ...size, borderWidth: 1 })
  }

  rule(left: number, right: number, y: number) {
    this.page.drawLine({ start: { x: left, y: 1000 - y }, end: { x: right, y: 1000 - y } })
  }
}

async function readPage(draw: (pen: Pen) => void) {
  const pdf = await PDFDocument.create()
  const pen = new Pen(pdf.addPage([1000, 1000]), {
    plain: await pdf.embedFont(StandardFonts.Helvetica),
    bold: await pdf.embedFont(StandardFonts.HelveticaBold),
    slanted: await pdf.embedFont(StandardFonts.HelveticaOblique),
  })
  pen.prose(60)
  pen.prose(900)
  draw(pen)
  const folder = await mkdtemp(join(tmpdir(), 'reading-'))
  folders.push(folder)
  await writeFile(join(folder, 'paper.pdf'), await pdf.save())
  return readPdf(join(folder, 'paper.pdf'), folder)
}

async function read(draw: (pen: Pen) => void) {
  const { images, tables, equations } = await readPage(draw)
  return [...images, ...tables, ...equations].map(({ bbox, content }) => {
    const [{ content: caption }] = content.image_caption ??
      content.table_caption ?? [{ content: content.math_content }]
    return { caption, box: bbox.map((side) => Math.round(side / 10) * 10), html: content.html }
  })
}

it.each<[string, (pen: Pen) => void, [string, number[]][]]>([
  [
    'two figures that stand side by side, not the sentence about them',
    (pen) => {
      pen.box(104, 204, 426, 396)
      pen.text(100, 415, 'Figure 1. The left one.')
      pen.box(574, 204, 896, 396)
      pen.text(570, 415, 'Figure 2. The right one.')
      pen.prose(600, 'Figure 1 shows')
    },
    [
      ['Figure 1. The left one.', [100, 200, 430, 400]],
      ['Figure 2. The right one.', [570, 200, 900, 400]],
    ],
  ],
  [
    'a figure of distant parts with a text in one of them',
    (pen) => {
      pen.box(104, 204, 896, 296)
      for (const [index, text] of [
        'This text stands in a frame,',
        'and it is',
        'no end.',
      ].entries())
        pen.text(300, 230 + index * 14, text)
      pen.box(104, 324, 296, 396)
      pen.box(704, 324, 896, 396)
      pen.prose(415, 'Figure 1: The caption reaches over all parts')
    },
    [[expect.stringMatching(/^Figure 1: .* until their end\.$/), [100, 200, 900, 400]]],
  ],
  [
    'a figure with its name far below it, not the lines of code that are nearer',
    (pen) => {
      pen.box(304, 204, 696, 396)
      pen.text(430, 465, 'Figure 1. The drawing.')
      const code = ['> lines(0:60, 1)', '> lines(0:60, 2)', '> lines(0:60, 3)']
      code.forEach((line, index) => pen.text(350, 500 + index * 14, line))
    },
    [['Figure 1. The drawing.', [300, 200, 700, 400]]],
  ],
  [
    'a figure beside its caption',
    (pen) => {
      pen.text(100, 215, 'Fig. 1. It stands beside')
      pen.text(100, 229, 'its drawing')
      pen.box(254, 204, 896, 596)
    },
    [['Fig. 1. It stands beside its drawing', [250, 200, 900, 600]]],
  ],
  [
    'a figure above its caption, not the address below it',
    (pen) => {
      pen.box(104, 204, 896, 396)
      pen.text(100, 415, 'Fig 1. A drawing.')
      pen.text(100, 436, 'https://doi.org/10.1000/example.g001')
    },
    [['Fig 1. A drawing.', [100, 200, 900, 400]]],
  ],
  [
    'a figure whose caption stands below its number, as in manuscripts',
    (pen) => {
      pen.box(104, 204, 896, 396)
      pen.text(100, 420, 'Figure 1')
      pen.text(100, 444, 'A drawing of which much is said', 12, 'slanted')
      pen.text(100, 468, 'in two lines', 12, 'slanted')
    },
    [['Figure 1 A drawing of which much is said in two lines', [100, 200, 900, 400]]],
  ],
  [
    'a table with errors and test values in brackets, as numbers of formulas do',
    (pen) => {
      pen.text(100, 200, 'Table 1. Two models.')
      for (const y of [214, 336]) pen.rule(104, 916, y)
      const rows = [
        ['', 'linear', 'mixed'],
        ['Age', '0.125', '0.137'],
        ['', '(12.41)', '(13.12)'],
        ['Height', '1.402', '1.377'],
        ['', '', '(0.112)'],
      ]
      for (const [index, row] of rows.entries())
        row.forEach((cell, column) => pen.text(110 + column * 380, 240 + index * 15, cell))
    },
    [['Table 1. Two models.', [100, 210, 920, 340]]],
  ],
])('finds %s', async (_case, draw, expected) => {
  const found = await read(draw)
  expect(found.map(({ caption, box }) => [caption, box])).toEqual(expected)
})

it('finds a table between its lines, with sentences in its cells', async () => {
  const [table] = await read((pen) => {
    pen.text(100, 200, 'Table 1. Two kinds.')
    for (const y of [214, 240, 336]) pen.rule(104, 896, y)
    const rows = [
      ['Kind', 'Meaning'],
      ['One', 'It is told of in a sentence that is long, and that ends here.'],
      ['Two', 'Of this there is less to tell.'],
    ]
    rows.forEach(([kind, meaning], index) => {
      pen.text(110, 232 + index * 40, kind)
      pen.text(300, 232 + index * 40, meaning)
    })
  })
  expect(table.box).toEqual([100, 210, 900, 340])
  expect(table.html).toBe(
    '<table><tr><th>Kind</th><th>Meaning</th></tr>' +
      '<tr><td>One</td><td>It is told of in a sentence that is long, and that ends here.</td></tr>' +
      '<tr><td>Two</td><td>Of this there is less to tell.</td></tr></table>',
  )
})

it('finds a formula of two lines with its number, not the text between formulas', async () => {
  const found = await read((pen) => {
    pen.text(400, 240, 'a = b + c')
    pen.text(412, 258, '= d')
    pen.text(900, 258, '(1)')
    pen.text(100, 276, 'and also')
    pen.text(400, 294, 'e = f')
    pen.text(900, 294, '(2)')
  })
  expect(found.map(({ caption }) => caption)).toEqual([
    String.raw`\begin{aligned}a=b+c \\ =d\end{aligned} \tag{1}`,
    String.raw`e=f \tag{2}`,
  ])
})

it('tells headings from works in the references and from authors’ addresses', async () => {
  const { sections } = await readPage((pen) => {
    pen.text(100, 160, '1 Institute of Soils, Springfield', 10)
    pen.text(100, 190, 'Abstract', 14, 'bold')
    pen.prose(210)
    pen.text(100, 300, '1 Soils', 14, 'bold')
    pen.text(100, 318, '1.1 Sites', 14, 'bold')
    pen.prose(336)
    pen.text(100, 430, 'References', 14, 'bold')
    pen.text(100, 450, '1. Miller, A. Soils and their', 11)
    pen.text(100, 480, '2. Smith, B. Sites and their', 11)
  })
  const headings = sections.map(({ heading }) => heading)
  expect(headings).toEqual(['', 'Abstract', '1 Soils', '1.1 Sites', 'References'])
})

it('knows the headings from their table of contents', async () => {
  const { sections } = await readPage((pen) => {
    for (const [index, name] of ['1 Soils', '2 Methods'].entries()) {
      pen.text(100, 200 + index * 30, name, 14)
      pen.text(900, 200 + index * 30, String(index + 3), 14)
      pen.text(100, 400 + index * 150, name, 14)
      pen.prose(430 + index * 150)
    }
  })
  expect(sections.map(({ heading }) => heading)).toEqual(['', '1 Soils', '2 Methods'])
})
