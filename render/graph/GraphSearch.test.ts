import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { searchAcademic } from '../records/paperRequests'
import GraphSearch from './GraphSearch.vue'
import { isDOI } from './useGraphSearch'

vi.mock('../records/paperRequests')

enableAutoUnmount(afterEach)
beforeEach(() => {
  vi.useFakeTimers()
  vi.clearAllMocks()
  vi.mocked(searchAcademic).mockResolvedValue({
    papers: [
      { id: '1', title: 'Without' },
      { id: '2', title: 'With', doi: '10.1/b' },
    ],
  })
})
afterEach(() => vi.useRealTimers())

async function open(title = '') {
  const wrapper = mount(GraphSearch, { props: { title }, attachTo: document.body })
  await vi.advanceTimersByTimeAsync(100)
  return wrapper
}
const panel = '.suggestions'

it.each([
  [' 10.1038/nature14539 ', true],
  ['10.1038/nature 14539', false],
  ['10.', false],
  ['doi:10.1/a', false],
  ['', false],
])('takes "%s" for a DOI: %s', (text, expected) => {
  expect(isDOI(text)).toBe(expected)
})

it('asks once the user pauses, and for a given title soon', async () => {
  const wrapper = await open(' Soil ')
  expect(searchAcademic).toHaveBeenCalledExactlyOnceWith('Soil', 1, 6, 'title')
  for (const text of ['10.1/', '10.1/a']) {
    await wrapper.get('input').setValue(text)
    await vi.advanceTimersByTimeAsync(200)
  }
  expect(searchAcademic).toHaveBeenCalledTimes(1)
  await vi.advanceTimersByTimeAsync(100)
  expect(searchAcademic).toHaveBeenLastCalledWith('10.1/a', 1, 6, 'doi')

  await wrapper.get('input').setValue(' ')
  await vi.advanceTimersByTimeAsync(500)
  expect(searchAcademic).toHaveBeenCalledTimes(2)
  expect(wrapper.find(panel).exists()).toBe(false)
})

it('says that nothing is found only when it has looked', async () => {
  vi.mocked(searchAcademic).mockResolvedValue({ papers: [] })
  const wrapper = await open()
  await wrapper.get('input').setValue('Soil')
  expect(wrapper.get(panel).text()).toBe('加载中...')
  await vi.advanceTimersByTimeAsync(300)
  expect(wrapper.get(panel).text()).toBe('无搜索结果')
})

it('leads from a suggestion or on Enter to a paper with a DOI', async () => {
  const wrapper = await open('Soil')
  const [without, first] = wrapper.findAll(`${panel} button`)
  await without.trigger('click')
  expect(wrapper.get(panel).text()).toBe('该结果缺失 DOI，无法跳转')
  expect(first.text()).toContain('DOI: 10.1/b')
  await wrapper.get('form').trigger('submit')
  await flushPromises()
  expect(wrapper.emitted('selectDoi')).toEqual([['10.1/b']])

  vi.mocked(searchAcademic).mockResolvedValue({ papers: [{ id: '1' }] })
  await wrapper.get('form').trigger('submit')
  await flushPromises()
  expect(wrapper.get(panel).text()).toBe('未找到可跳转的结果')

  vi.mocked(searchAcademic).mockResolvedValue({ code: 601 })
  await wrapper.get('form').trigger('submit')
  await flushPromises()
  expect(wrapper.get(panel).text()).toBe('搜索失败')

  await wrapper.get('input').setValue(' 10.9/unknown ')
  await wrapper.get('form').trigger('submit')
  expect(wrapper.emitted('selectDoi')).toEqual([['10.1/b'], ['10.9/unknown']])
})

it('lets the arrow keys into the suggestions, and Escape out of them', async () => {
  const wrapper = await open('Soil')
  const field = wrapper.get('input')
  await field.trigger('keydown', { key: 'ArrowDown' })
  const first = wrapper.get(`${panel} button`)
  expect(document.activeElement).toBe(first.element)
  await first.trigger('keydown', { key: 'Escape' })
  expect(document.activeElement).toBe(field.element)
  expect(wrapper.find(panel).exists()).toBe(false)
})
