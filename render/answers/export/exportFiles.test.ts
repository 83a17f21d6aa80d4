// @vitest-environment jsdom
import { strFromU8, unzipSync } from 'fflate'
import { expect, it, vi } from 'vitest'
import { saveFile } from '../../core/files/saveFile'
import { fakeSession } from '../../core/startup/fakePage'
import { exportToWord, generateReferencesHtml, truncateFileName } from './exportFiles'

vi.mock('../../core/files/saveFile')

const long = '文'.repeat(60)

it.each([
  [`${'a'.repeat(55)}.docx`, `${'a'.repeat(42)}....docx`],
  [long, `${'文'.repeat(47)}...`],
  [long.slice(10), long.slice(10)],
  [`v1.${long}`, `v1.${'文'.repeat(44)}...`],
  [`${long}.`, `${'文'.repeat(47)}...`],
])('shortens %s', (name, short) => {
  expect(truncateFileName(name)).toBe(short)
})

it('links references to the web only', () => {
  const html = generateReferencesHtml([
    { title: 'A <b> & "c"', url: 'https://a.org/?x="1"&y' },
    { title: '', url: 'javascript:alert(1)' },
  ])
  const { body } = new DOMParser().parseFromString(html, 'text/html')
  expect(Array.from(body.querySelectorAll('li'), (item) => item.textContent)).toEqual([
    'A <b> & "c"',
    'javascript:alert(1)',
  ])
  const links = Array.from(body.querySelectorAll('a'), (link) => link.getAttribute('href'))
  expect(links).toEqual(['https://a.org/?x="1"&y'])
  expect(generateReferencesHtml([])).toBe('')
})

async function savedFile() {
  const [name, file] = vi.mocked(saveFile).mock.lastCall!
  const reader = new FileReader()
  reader.readAsArrayBuffer(file)
  await new Promise((resolve) => (reader.onload = resolve))
  return { name, files: unzipSync(new Uint8Array(reader.result as ArrayBuffer)) }
}

it('writes a report as a Word file', async () => {
  Object.assign(fakeSession(), { userInfo: { loginName: '李明' } })
  const report = '# 综述\n\n1. 一\n\n   续\n\n2. 二\n\n   ```\n   a[1]\n   ```\n\n$(x)^2$'
  await exportToWord(report, long, [{ title: 'Carbon', url: 'https://a.org' }])
  const { name, files } = await savedFile()
  expect(name).toBe(`${'文'.repeat(47)}....docx`)
  expect(strFromU8(files['docProps/core.xml'])).toContain('<dc:creator>李明<')
  const xml = strFromU8(files['word/document.xml'])
  expect(xml).toMatch(/"Title".*综述.*<m:oMath>/)
  const paragraphs = xml.split('</w:p>').map((paragraph) => paragraph.replace(/<[^>]+>/g, ''))
  expect(paragraphs).toEqual(['综述', '一', '续', '二', 'a[1]', '(x)2', '参考文献', 'Carbon', ''])
})

it('begins a Word file with its title, also when the text has none', async () => {
  await exportToWord('## 节\n\n文', '题目')
  const { files } = await savedFile()
  expect(strFromU8(files['word/document.xml'])).toMatch(/"Title"(?:(?!<\/w:p>).)*题目/)
})

it('tells why there is no Word file', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  await expect(exportToWord('', 'a')).rejects.toThrow('内容不能为空')
  vi.mocked(saveFile).mockImplementationOnce(() => {
    throw new Error('disk')
  })
  await expect(exportToWord('文', 'a')).rejects.toThrow('导出Word文档失败，请重试')
})
