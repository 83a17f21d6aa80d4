// @vitest-environment jsdom
import { expect, it, vi } from 'vitest'
import { getDocumentExtractedImageBlob, type ExtractedItem } from '../../library/extractionRequests'
import { readFigures, readFormulas, readTables } from './readItems'

vi.mock('../../library/extractionRequests', () => ({
  getDocumentExtractedImageBlob: vi.fn(async (_hash: string, path: string) => new Blob([path])),
}))

const item = (
  type: string,
  path: string,
  content: Partial<ExtractedItem['content']> = {},
): ExtractedItem => ({
  type,
  bbox: [0, 0, 10, 10],
  page_idx: 0,
  content: { image_source: { path }, ...content },
})

it.each([
  ['x=1 \\tag{3} ', 'x=1'],
  ['x=1\\tag*{A.1}', 'x=1'],
  ['x \\tag{1} = y', 'x \\tag{1} = y'],
  ['x \\tag{\\text{a}}', 'x \\tag{\\text{a}}'],
])('takes the number off %s', async (math_content, displayMathContent) => {
  const formulas = [item('equation_interline', 'a', { math_content }), item('equation_inline', 'b')]
  expect(await readFormulas('hash', formulas)).toMatchObject([{ displayMathContent }])
})

it('lists tables without a picture, and nothing that is empty', async () => {
  const html = '<table></table>'
  const items = [item('', 'images/'), item('', 'images/', { html }), item('', 'images/1.png')]
  const tables = await readTables('hash', items)
  expect(tables.map(({ picture }) => Boolean(picture))).toEqual([false, true])
  const figures = await readFigures('hash', [item('', ''), ...items.slice(0, 1), items[2]])
  expect(figures.map(({ paths }) => paths)).toEqual([['images/1.png']])
  expect(getDocumentExtractedImageBlob).not.toHaveBeenCalledWith('hash', 'images/')
})
