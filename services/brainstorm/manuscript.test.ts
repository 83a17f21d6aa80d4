import { mkdtemp, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { PDFDocument } from '@cantoo/pdf-lib'
import { afterEach, expect, it } from 'vitest'
import { readManuscript } from './manuscript'

let folder: string
afterEach(() => rm(folder, { recursive: true }))

const text = 'Weight fell by 7.3 percent in all of the groups.'

async function read(pdf: PDFDocument) {
  folder = await mkdtemp(join(tmpdir(), 'manuscript-'))
  const path = join(folder, 'paper.pdf')
  await writeFile(path, await pdf.save({ useObjectStreams: false }))
  return readManuscript(path)
}

async function write() {
  const pdf = await PDFDocument.create()
  pdf.addPage().drawText(text, { size: 11, x: 50, y: 700 })
  return pdf
}

it('reads texts that are kept in forms', async () => {
  const pdf = await PDFDocument.create()
  const [form] = await pdf.embedPdf(await (await write()).save())
  pdf.addPage().drawPage(form)
  expect((await read(pdf)).sections).toEqual([{ heading: '', paragraphs: [text] }])
})

it('tells a password from a scan', async () => {
  const locked = await write()
  locked.encrypt({ userPassword: 'secret', ownerPassword: 'owner' })
  await expect(read(locked)).rejects.toThrow('此PDF设有密码')
})
