// @vitest-environment jsdom
import { expect, it, vi } from 'vitest'
import { readCitations, withTempCitations } from '../../answers/citations/citations'
import { markdownToHtml, renderMarkdown } from '../../core/text/renderMarkdown'
import type { NodeJson } from '../../documents/documentJson'
import { convertLegacyHtmlToParagraphs } from './convertLegacyHtml'

const images = vi.hoisted(() => ({ uploadImage: vi.fn(), compressBase64Image: vi.fn() }))
vi.mock('../../core/images/imageFiles', async (original) => ({ ...(await original()), ...images }))

const convert = (html: string, isMarked = false) =>
  convertLegacyHtmlToParagraphs('题', html, { isMarked })

/** The blocks as `type: words`, with citations and formulas as `{2,5}` and `{a^2}`. */
async function outline(html: string, isMarked = false): Promise<string[]> {
  const { paragraphs } = await convert(html, isMarked)
  return paragraphs.map(({ content }) => {
    const node = JSON.parse(content) as NodeJson
    return (node.type === 'paragraph' ? '' : `${node.type}: `) + wordsOf(node)
  })
}

function wordsOf({ text, attrs, content = [] }: NodeJson): string {
  const atom = attrs?.refIndex ?? attrs?.latex
  return text ?? (atom ? `{${atom}}` : content.map(wordsOf).join(''))
}

const references = '<h2>参考文献</h2><ol><li><a href="https://a.org/1">A, X, Y, 2019</a></li></ol>'

it('keeps code, formulas and whatever stands behind the reference list', async () => {
  const html =
    '<p>见[2, 1]和[ 1 ]；[1-3]、[1，2]、[0, 1]、<code>b[1]</code></p><pre><code>x = a[1]</code></pre>' +
    `${references}<h2>附录</h2><p>谢谢[1]</p>`
  expect(await outline(html)).toEqual([
    '见{2,1}和{1}；[1-3]、[1，2]、[0, 1]、b[1]',
    'codeBlock: x = a[1]',
    'heading: 附录',
    '谢谢{1}',
  ])
})

it.each([renderMarkdown, markdownToHtml])('turns formulas back into formulas', async (render) => {
  const html = render('面积 $x_{[1]}^2$ 是\n\n$$\\sum_{i=1}^n a_i$$\n\n完[1]')
  expect(await outline(html)).toEqual([
    '面积 {x_{[1]}^2} 是',
    'blockMath: {\\sum_{i=1}^n a_i}',
    '完{1}',
  ])
})

it('takes an answer’s own citations and no other numbers, and the list that they replace', async () => {
  const cited = readCitations('甲[812, 7]，区间[ 2, 5 ]，乙[7]', 'report', (id) => id)
  const html = renderMarkdown(withTempCitations(cited))
  expect(await outline(html + references, true)).toEqual(['甲{1,2}，区间[ 2, 5 ]，乙{2}'])
  const review = `<p>[1]</p>${references}`
  expect(await outline(review, true)).toEqual([
    '[1]',
    'heading: 参考文献',
    'orderedList: A, X, Y, 2019',
  ])
})

it.each([
  ['no list follows', `<p>文</p><h2>参考文献</h2><p>略</p>`, ['文', 'heading: 参考文献', '略'], []],
  ['there is nothing else', references, ['heading: 参考文献', 'orderedList: A, X, Y, 2019'], ['A']],
  [
    'an earlier one is a chapter',
    `<h2>参考文献</h2><p>怎样写</p><h2> 参考文献 </h2><p></p><ol><li>B</li></ol>`,
    ['heading: 参考文献', '怎样写', ''],
    ['B'],
  ],
  ['the text is blank', ' ', [''], []],
])('cuts at the heading only when it should: %s', async (_case, html, texts, titles) => {
  expect(await outline(html)).toEqual(texts)
  const { documentRefs } = await convert(html)
  expect(documentRefs.map(({ title }) => title?.[0])).toEqual(titles)
})

it('reads references by their place', async () => {
  const items = [
    '<a href="https://a.org/1">Deep learning, a survey, X, 2019</a>',
    '',
    '<a>Title, 19a9</a>',
    'Hodi FS, et al. Survival. N Engl J Med. 2010;363(8).',
    '2020',
    ' ',
  ]
  const list = items.map((item) => `<li>${item}</li>`).join('')
  const { documentRefs } = await convert(`<p>文</p><h2>参考文献</h2><ol>${list}</ol>`)
  expect(documentRefs).toMatchObject([
    { title: ['Deep learning'], authors: ['a survey', 'X'], year: 2019, url: 'https://a.org/1' },
    { title: [''] },
    { title: ['Title'], authors: ['19a9'], year: undefined, url: '' },
    { title: ['Hodi FS, et al. Survival. N Engl J Med. 2010;363(8).'] },
    { title: ['2020'] },
  ])
})

it('gives embedded pictures a place on the service, and keeps those that find none', async () => {
  images.uploadImage.mockResolvedValueOnce('https://ai/1.png').mockResolvedValueOnce('')
  images.compressBase64Image.mockImplementation(async (src: string) => {
    if (src.endsWith('C')) throw new Error('broken')
  })
  const pictures = ['A', 'B', 'C'].map((data) => `<img src="data:image/png;base64,${data}">`)
  const { paragraphs } = await convert(
    `<table><tr><td>${pictures[0]}</td></tr></table>${pictures[1]}${pictures[2]}`,
  )
  const sources = paragraphs.map(({ content }) => /"src":"([^"]*)"/.exec(content)![1])
  expect(sources).toEqual([
    'https://ai/1.png',
    'data:image/png;base64,B',
    'data:image/png;base64,C',
  ])
})
