import { existsSync } from 'node:fs'
import { mkdir, mkdtemp, readdir, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { UserFolder } from './userFolder'
import { allWritten } from './writeWhole'

vi.mock('../logger')

const pdf = { fileHash: 'hash', fileName: '论文 1.pdf' }
const buffer = Buffer.from([1, 2, 3])

let dataFolder: string
let userFolder: UserFolder

beforeEach(async () => {
  dataFolder = await mkdtemp(join(tmpdir(), 'user-folder-'))
  userFolder = new UserFolder(dataFolder)
})
afterEach(() => rm(dataFolder, { recursive: true }))

it('touches nothing before a page has named the user', async () => {
  const refusal = { success: false, message: 'userFilePath 未初始化' }
  expect(await userFolder.savePdf({ ...pdf, buffer })).toEqual(refusal)
  expect(await userFolder.deletePdf(pdf.fileHash)).toEqual(refusal)
  expect(await userFolder.openPdf(pdf)).toEqual({ ...refusal, isExists: false })
  expect(userFolder.hasPdf(pdf)).toEqual({ ...refusal, isExists: false })
  expect(await readdir(dataFolder)).toEqual([])
})

it('keeps PDFs in the folder of the user, or in the data folder itself while there is none', async () => {
  for (const [name, place] of [
    ['', 'documents'],
    ['user', 'user/documents'],
  ]) {
    expect(userFolder.create(name).success).toBe(true)
    await userFolder.savePdf({ ...pdf, buffer: new Uint8Array(9) })
    expect(await userFolder.savePdf({ ...pdf, buffer })).toMatchObject({ success: true })
    expect(await readdir(join(dataFolder, place, 'hash'))).toEqual([pdf.fileName])
    expect(await userFolder.openPdf(pdf)).toMatchObject({ isExists: true, buffer })
    expect(userFolder.hasPdf(pdf).isExists).toBe(true)

    expect((await userFolder.deletePdf('hash')).success).toBe(true)
    expect((await userFolder.deletePdf('hash')).success).toBe(true)
    expect(await userFolder.openPdf(pdf)).toMatchObject({ success: false, isExists: false })
  }
})

it('deletes the folder of the user, and none of the others', async () => {
  for (const name of ['local-services', 'user']) userFolder.create(name)
  await userFolder.savePdf({ ...pdf, buffer })
  for (const name of ['local-services', '', '..']) {
    expect(await userFolder.delete(name)).toMatchObject({ success: false })
  }
  expect(await userFolder.delete('user')).toMatchObject({ success: true })
  expect(await readdir(dataFolder)).toEqual(expect.arrayContaining(['local-services']))
  expect(await readdir(dataFolder)).not.toContain('user')
})

it('has the program end only when the last PDF is whole, and clears away what a crash has cut off', async () => {
  userFolder.create('user')
  void userFolder.savePdf({ ...pdf, buffer })
  await allWritten()
  expect(await readdir(join(userFolder.pdfPath, 'hash'))).toEqual([pdf.fileName])

  await writeFile(join(dataFolder, 'incoming', '.cut-off.part'), '')
  new UserFolder(dataFolder)
  expect(await readdir(dataFolder)).toEqual(['user'])
})

it('says that a file is there even when it cannot be read', async () => {
  userFolder.create('user')
  await mkdir(join(userFolder.pdfPath, 'hash', pdf.fileName), { recursive: true })
  expect(await userFolder.openPdf(pdf)).toMatchObject({ success: false, isExists: true })
})

it.each(['', '.', '..', '../other', 'a/b', 'a\\b', 'a\0b', undefined as unknown as string])(
  'refuses %j as the name of a file or folder',
  async (name) => {
    userFolder.create('user')
    const secret = join(dataFolder, 'user', 'secret')
    await writeFile(secret, '')
    const outcomes = [
      await userFolder.savePdf({ fileHash: name, fileName: 'secret', buffer }),
      await userFolder.savePdf({ fileHash: 'hash', fileName: name, buffer }),
      await userFolder.openPdf({ fileHash: name, fileName: 'secret' }),
      userFolder.hasPdf({ fileHash: 'hash', fileName: name }),
      await userFolder.deletePdf(name),
      ...(name === '' ? [] : [userFolder.create(name), userFolder.check(name)]),
    ]
    expect(outcomes.map(({ success }) => success)).not.toContain(true)
    expect(existsSync(secret)).toBe(true)
    expect(userFolder.userFilePath).toBe(join(dataFolder, 'user'))
    expect(existsSync(userFolder.pdfPath)).toBe(false)
  },
)
