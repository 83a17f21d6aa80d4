import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { ref } from 'vue'
import FloatingActionButtons from './FloatingActionButtons.vue'
import { usePaperStore } from '../cards/paperStore'

const calls = vi.hoisted(() => ({ add: vi.fn(async () => true), report: vi.fn(), push: vi.fn() }))
vi.mock('../entries/useAddEntry', () => ({
  useAddEntry: () => ({ adding: ref(false), addAcademicPaperToEntry: calls.add }),
}))
vi.mock('../core/behavior/behaviorSessionStore', () => ({
  useBehaviorSessionStore: () => ({ reportReadBehavior: calls.report }),
}))
vi.mock('vue-router', () => ({ useRouter: () => ({ push: calls.push }) }))

const papers = [
  { id: '1', title: 'First', authors: ['A', 'B', 'C'], year: 2021, cited_count: 7, doi: '10.1/a' },
  { id: '2', title: 'Second', authors: null as never, year: 2020, citations: 3 },
]

enableAutoUnmount(afterEach)
beforeEach(() => {
  setActivePinia(createPinia())
  usePaperStore().setBatchGraphList(papers)
})

async function openPanel() {
  const wrapper = mount(FloatingActionButtons, { attachTo: document.body })
  await wrapper.get('.opener').trigger('click')
  return wrapper
}

it('lists the papers with what tells them apart', async () => {
  const wrapper = await openPanel()
  expect(wrapper.findAll('.details').map((line) => line.text())).toEqual([
    'A, B... · 2021 · 引用: 7',
    '2020 · 引用: 3',
  ])
  const graphButtons = wrapper.findAll('[aria-label="查看图谱"]')
  await graphButtons[0].trigger('click')
  await graphButtons[1].trigger('click')
  expect(calls.push).toHaveBeenCalledExactlyOnceWith({
    name: 'GraphSingle',
    params: { doi: '10.1/a' },
  })
})

it('adds all papers at once and keeps them selected until the library has them', async () => {
  const wrapper = await openPanel()
  calls.add.mockResolvedValueOnce(false)
  await wrapper.get('.el-button--primary').trigger('click')
  await flushPromises()
  expect(wrapper.findAll('li')).toHaveLength(2)
  await wrapper.get('.el-button--primary').trigger('click')
  await flushPromises()
  expect(calls.add).toHaveBeenCalledWith(papers)
  expect(calls.report).toHaveBeenCalledWith('scholar', [
    { title: 'First', doi: '10.1/a' },
    { title: 'Second', doi: '' },
  ])
  expect(wrapper.findAll('li')).toHaveLength(0)
})

it('keeps the focus where the user can see it', async () => {
  const wrapper = await openPanel()
  const panel = wrapper.get('.panel').element
  await flushPromises()
  expect(document.activeElement).toBe(panel)
  await wrapper.get('[aria-label="移除"]').trigger('click')
  expect(document.activeElement).toBe(panel)

  await wrapper.get('[aria-label="收缩"]').trigger('click')
  await flushPromises()
  const opener = wrapper.get('.opener')
  expect(document.activeElement).toBe(opener.element)
  await opener.trigger('click')
  await wrapper.get('.panel').trigger('focusout', { relatedTarget: document.body })
  expect(wrapper.find('.backdrop').exists()).toBe(false)
})

it('folds on Escape and goes with the last paper, but stays open for the next', async () => {
  const wrapper = await openPanel()
  window.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape' }))
  await flushPromises()
  expect(wrapper.find('.backdrop').exists()).toBe(false)

  await wrapper.get('.opener').trigger('click')
  for (const { id } of papers) {
    usePaperStore().removeBatchGraph(id)
    await flushPromises()
  }
  expect(wrapper.find('.backdrop, .opener').exists()).toBe(false)
  usePaperStore().addBatchGraph(papers[0])
  await flushPromises()
  expect(wrapper.find('.backdrop').exists()).toBe(true)
})
