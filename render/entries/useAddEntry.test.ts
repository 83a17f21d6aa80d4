import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import type { LiteratureDoc } from '../records/literatureDoc'
import type { Paper } from '../records/paper'
import { toast } from '../core/feedback/toast'
import { useAddEntry } from './useAddEntry'

const notices: string[] = []
const sent: { path: string; body: { entries: { title: string }[] } }[] = []
let answers: Record<string, object>

beforeEach(() => {
  setActivePinia(createPinia())
  notices.length = 0
  sent.length = 0
  vi.spyOn(toast, 'show').mockImplementation(({ type, title }) => {
    notices.push(`${type}: ${title}`)
    return { close: () => {} }
  })
  vi.stubGlobal('fetch', async (url: string, options: RequestInit) => {
    const path = new URL(url).pathname
    sent.push({ path, body: options.body ? JSON.parse(String(options.body)) : null })
    const answer = Object.entries(answers).find(([ending]) => path.endsWith(ending))?.[1]
    if (!answer) throw new Error('Unreachable')
    return Response.json(answer)
  })
})

const created = (data: object, msg = '') => ({ '/entry/v1/create': { code: 0, msg, data } })
const paper = (title: string) => ({ type: 'Journal Article', title }) as Paper

describe('the notice of an outcome', () => {
  it.each([
    [1, created({ success_count: 1, failed_count: 0 }), 'success: 成功添加 1 篇文献'],
    [1, created({ success_count: 0, failures: [{ error: '重复' }] }), 'error: 重复'],
    [1, created({ success_count: 0 }), 'error: 添加失败'],
    [3, created({ entries: [{}, {}, {}] }), 'success: 成功添加 3 篇文献'],
    [3, created({ success_count: 0 }), 'error: 失败 3 篇文献'],
    [3, created({ success_count: 2 }), 'warning: 成功 2 篇，失败 1 篇'],
    [
      4,
      created({
        success_count: 1,
        failures: [{ error: '重复' }, { error: '重复' }, { error: '缺题' }],
      }),
      'warning: 成功 1 篇，失败 3 篇：重复；缺题',
    ],
    [1, { '/entry/v1/create': { code: 7, msg: '已满' } }, 'error: 已满'],
    [1, {}, 'error: 添加文献失败，请稍后再试'],
  ])('of %i papers', async (count, serviceAnswers, notice) => {
    answers = serviceAnswers
    const { adding, addAcademicPaperToEntry } = useAddEntry()
    const action = addAcademicPaperToEntry(Array.from({ length: count }, () => paper('T')))
    expect(adding.value).toBe(true)
    await action
    expect(adding.value).toBe(false)
    expect(notices).toEqual([notice])
  })
})

it('tells nothing to whoever has signed in since', async () => {
  answers = created({ entries: [{ id: 1 }] })
  localStorage.setItem('token', 'first')
  const action = useAddEntry().addDatahubSearchResultsToLibrary({ title: 'T' } as LiteratureDoc)
  localStorage.setItem('token', 'second')
  expect(await action).toEqual([])
  expect(notices).toEqual([])
  localStorage.clear()
})

it('tells of papers that the library does not take', async () => {
  answers = created({ success_count: 1, failed_count: 0 })
  const dataset = { ...paper('D'), type: 'Dataset' }
  await useAddEntry().addAcademicPaperToEntry(dataset)
  await useAddEntry().addAcademicPaperToEntry([dataset, paper('T')])
  expect(sent).toHaveLength(1)
  expect(notices).toEqual([
    'warning: 没有有效的文献可添加',
    'warning: 成功 1 篇，失败 1 篇：类型不支持或缺少标题',
  ])
})

it('sends each cited document once, and all that have no id', async () => {
  answers = created({ success_count: 3 })
  const doc = (id: number | string | undefined, title: string) => ({ id, title: [title] })
  await useAddEntry().addDocumentsToEntry([
    doc(1, 'a'),
    doc('1', 'b'),
    doc(undefined, 'c'),
    doc(undefined, 'd'),
  ])
  expect(sent[0].body.entries.map(({ title }) => title)).toEqual(['a', 'c', 'd'])
})

it('fetches the details of trials and tells of those that have none', async () => {
  answers = {
    '/detail/a%2Fb': { detail: { scientific_title: 'T' } },
    '/detail/gone': { detail: '未找到该试验' },
    ...created({ success_count: 1, failed_count: 0 }),
  }
  const { addClinicalScholarToLibrary } = useAddEntry()
  await addClinicalScholarToLibrary([{ out_id: 'a/b' }, {}])
  await addClinicalScholarToLibrary([{ out_id: 'a/b' }, { id: 'gone' }, { id: 'unreachable' }])
  await addClinicalScholarToLibrary({ trial_id: 'gone' })
  await addClinicalScholarToLibrary({})
  expect(sent.filter(({ path }) => path === '/entry/v1/create')).toHaveLength(2)
  expect(notices).toEqual([
    'success: 成功添加 1 篇文献',
    'warning: 成功 1 篇，失败 2 篇：未能获取试验详情',
    'error: 添加文献失败，请稍后再试',
    'warning: 没有有效的文献可添加',
  ])
})

it('hands back the created entries and says when there was nothing to add', async () => {
  answers = created({ success_count: 1, entries: [{ id: 5 }] })
  const { addDatahubSearchResultsToLibrary, addAcademicPaperToEntry } = useAddEntry()
  expect(await addDatahubSearchResultsToLibrary({ title: 'T' })).toMatchObject([{ id: 5 }])
  expect(await addDatahubSearchResultsToLibrary([])).toEqual([])
  expect(await addDatahubSearchResultsToLibrary({ title: ' ' })).toEqual([])
  await addAcademicPaperToEntry([])
  expect(notices.slice(1)).toEqual(['warning: 暂无可添加的文献', 'warning: 没有有效的文献可添加'])
})

describe('completing an entry from its published record', () => {
  const found = (fields: object) => ({
    '/cross_ref/search': {
      code: 0,
      msg: '',
      data: { items: [{ type: 'Journal Article', title: 'Deep learning', ...fields }] },
    },
  })

  it.each([
    [{ doi: '10.1000/ABC', title: '' }, { doi: '10.1000/abc' }, true],
    [{ doi: '10.1000/abc', title: 'Deep learning' }, { doi: '10.1000/other' }, false],
    [{ doi: '', title: 'Deep  Learning.' }, {}, true],
    [{ doi: '', title: 'Deep learning in medicine' }, {}, false],
    [{ doi: '', title: '' }, {}, false],
  ])('takes only the same work for %j', async (wanted, fields, isTaken) => {
    answers = found(fields)
    expect(Boolean(await useAddEntry().getEntryFromDoiOrTitle(wanted))).toBe(isTaken)
  })
})
