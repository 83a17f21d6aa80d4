import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { ref } from 'vue'
import { translateTexts } from '../core/text/translateTexts'
import PaperDetail from './PaperDetail.vue'

vi.mock('../core/text/translateTexts')
vi.mock('vue-router', () => ({ useRouter: () => ({}) }))
vi.mock('../entries/useAddEntry', () => ({ useAddEntry: () => ({ adding: ref(false) }) }))

const paper = { id: '1', title: 'Soil', abstract: 'a'.repeat(301), authors: [...'ABCDEF'] }

beforeEach(() => {
  vi.mocked(translateTexts).mockResolvedValue({ title: '土壤' })
})

it('translates when told, and forgets it with the next paper', async () => {
  const wrapper = mount(PaperDetail, { props: { paper, loading: false } })
  await flushPromises()
  expect(translateTexts).not.toHaveBeenCalled()
  await wrapper.setProps({ paper: { ...paper }, autoTranslateKey: 1 })
  await flushPromises()
  expect(wrapper.text()).toContain('土壤')
  await wrapper.setProps({ paper })
  expect(wrapper.text()).not.toContain('土壤')
  expect(translateTexts).toHaveBeenCalledTimes(1)
})

it('folds many authors and a long abstract', async () => {
  const wrapper = mount(PaperDetail, { props: { paper, loading: false } })
  const folds = wrapper.findAll('.fold')
  expect(folds.map((fold) => fold.text())).toEqual(['+1 位作者', '展开全文'])
  await folds[0].trigger('click')
  expect(wrapper.text()).toContain('F收起')

  const short = { ...paper, abstract: 'a'.repeat(300), authors: [...'ABCDE'] }
  await wrapper.setProps({ paper: short })
  expect(wrapper.find('.fold').exists()).toBe(false)
})
