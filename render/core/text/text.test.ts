import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { formatRelativeTime, parseBackendTime } from './backendTime'
import { dateFormat } from './dateFormat'
import { generateSHA256Hash } from './hash'
import { highlightText } from './highlightText'
import { cleanseJsonData } from './jsonFence'
import { provideLibraryTranslation } from './libraryTranslation'
import { normalizeMalformedTableSeparator } from './markdownTable'
import { doiAddress, safeHttpUrl } from './safeLink'
import { translateTexts } from './translateTexts'

describe('highlightText', () => {
  const marked = (text: string) =>
    text.replaceAll('{', '<span class="text-red-600">').replaceAll('}', '</span>')

  it.each([
    ['The Cell Cycle', 'the cell', 'The {Cell} Cycle'],
    ['cells', 'cell cells', '{cell}s'],
    ['机器学习与学习', '机器学习', '{机器学习}与学习'],
    ['Covid 19 in 2020', '19 + 2020 的 in', 'Covid 19 in 2020'],
    ['<i class="cell">cell</i>', 'cell class i', '<i class="cell">{cell}</i>'],
    ['R&amp;D of AMP &#x41;', 'amp x', 'R&amp;D of {AMP} &#x41;'],
    ['a < b cell > c', 'cell', 'a < b {cell} > c'],
    ['', 'cell', ''],
    ['cell', '', 'cell'],
  ])('%s for the query %s', (text, query, expected) => {
    expect(highlightText(text, query)).toBe(marked(expected))
  })
})

describe('the separator row of a table', () => {
  it.each([
    ['| a | b |\n| --- --- |\n| 1 | 2 |', '| a | b |\n| :--- | :--- |\n| 1 | 2 |'],
    ['a|b|c\n  ---|:--: ---\n1|2|3', 'a|b|c\n  | :--- | :--- | :--- |\n1|2|3'],
    ['| a | b | c |\n| --- --- |\n| 1 | 2 | 3 |', null],
    ['| a | b |\n| :-: | --: |\n| 1 | 2 |', null],
    ['| a | b |\n| --- --- | x |\n| 1 | 2 |', null],
    ['| a | b |\n| --- --- |', null],
    ['text\n--- ---\ntext', null],
  ])('%j', (markdown, repaired) => {
    expect(normalizeMalformedTableSeparator(markdown)).toBe(repaired ?? markdown)
  })
})

describe('times of the services', () => {
  beforeEach(() => void vi.useFakeTimers({ now: Date.UTC(2026, 0, 31, 12) }))
  afterEach(() => void vi.useRealTimers())

  it.each([
    ['2026-01-31 04:00:00', '2026-01-31T04:00:00Z'],
    ['2026-01-31T04:00:00.123456', '2026-01-31T04:00:00.123Z'],
    ['2026-01-31 12:00:00+0800', '2026-01-31T04:00:00Z'],
    ['2026-01-31T04:00z', '2026-01-31T04:00:00Z'],
    ['2026-01-31', '2026-01-31T00:00:00Z'],
  ])('%s is %s', (text, expected) => {
    expect(parseBackendTime(text)).toEqual(new Date(expected))
  })

  it.each(['', null, 'yesterday', 'May 5', '2026-13-01 00:00:00'])('%s is no time', (text) => {
    expect(parseBackendTime(text)).toBeUndefined()
    expect(formatRelativeTime(text)).toBe('')
  })

  it.each([
    ['2026-02-01 00:00:00', '刚刚'],
    ['2026-01-31 11:59:01', '刚刚'],
    ['2026-01-31 11:00:01', '59分钟前'],
    ['2026-01-31 11:00:00', '1小时前'],
    ['2026-01-24 13:00:00', '6天前'],
    ['2026-01-24 12:00:00', new Date('2026-01-24T12:00:00Z').toLocaleDateString()],
  ])('%s reads %s', (text, expected) => {
    expect(formatRelativeTime(text)).toBe(expected)
  })
})

describe('translateTexts', () => {
  const translateLibraryDocs = vi.fn()

  beforeEach(() => {
    translateLibraryDocs.mockReset()
    provideLibraryTranslation(async () => ({
      translateLibraryDocs,
      translateLibraryTextStream: vi.fn(),
    }))
  })

  it('sends the texts that say something and returns them by key', async () => {
    translateLibraryDocs.mockResolvedValue({
      code: 0,
      data: {
        content: [
          { index: 1, translated_text: 'B' },
          { index: 0 },
          { index: 7, translated_text: 'x' },
        ],
      },
    })
    const items = [
      { key: 'blank', text: ' ' },
      { key: 'title', text: '标题 ' },
      { key: 'abstract', text: 'English' },
    ]
    expect(await translateTexts(items)).toEqual({ abstract: 'B' })
    expect(translateLibraryDocs).toHaveBeenCalledExactlyOnceWith(
      [
        { index: 0, text: '标题 ' },
        { index: 1, text: 'English' },
      ],
      { target_language: 'en' },
    )
    await translateTexts(items, 'zh')
    expect(translateLibraryDocs.mock.lastCall?.[1]).toEqual({ target_language: 'zh' })
  })

  it('sends no italics and indices, which a translation would show as tags', async () => {
    const texts = ['<i class="a">E. coli</i> &amp; CO<sub>2</sub>, p<0.05', 'For $a<b$ and $b>c$']
    await translateTexts(texts.map((text) => ({ key: text, text })))
    const [docs] = translateLibraryDocs.mock.lastCall!
    expect(docs.map(({ text }: { text: string }) => text)).toEqual([
      'E. coli & CO2, p<0.05',
      'For $a<b$ and $b>c$',
    ])
  })

  it('gives nothing, and no error, when there is nothing to send or the service fails', async () => {
    expect(await translateTexts([{ key: 'a', text: '' }])).toEqual({})
    expect(translateLibraryDocs).not.toHaveBeenCalled()

    translateLibraryDocs.mockResolvedValueOnce({ code: 500, data: null })
    expect(await translateTexts([{ key: 'a', text: 'a' }])).toEqual({})
    translateLibraryDocs.mockRejectedValueOnce(new Error())
    expect(await translateTexts([{ key: 'a', text: 'a' }])).toEqual({})
  })
})

it.each([
  [' ```json\n{"a":1}\n``` ', '\n{"a":1}\n'],
  ['{"a":"```"}', '{"a":"```"}'],
  [undefined, ''],
])('cleanseJsonData takes the fence off %j', (text, expected) => {
  expect(cleanseJsonData(text)).toBe(expected)
})

it.each([
  ['https://a.org/x', 'https://a.org/x'],
  ['javascript:alert(1)//https://a.org', ''],
  ['//a.org', ''],
  [null, ''],
])('safeHttpUrl(%j)', (text, expected) => {
  expect(safeHttpUrl(text)).toBe(expected)
})

it('formats dates in local time', () => {
  const date = new Date(2026, 2, 4, 5, 6, 7)
  expect(dateFormat(date)).toBe('2026-03-04')
  expect(dateFormat(date.getTime(), 'YYYY-MM-DD HH:mm:ss')).toBe('2026-03-04 05:06:07')
})

it('hashes the bytes of a text', async () => {
  expect(await generateSHA256Hash('1')).toBe(
    '6b86b273ff34fce19d6b804eff5a3f5747ada4eaa22f1d49c01e52ddb7875b4b',
  )
})

it('leads to a work whatever characters its DOI holds', () => {
  expect(doiAddress(' 10.1002/(SICI)1/49:8<693::A>3#O?')).toBe(
    'https://doi.org/10.1002/(SICI)1/49%3A8%3C693%3A%3AA%3E3%23O%3F',
  )
})
