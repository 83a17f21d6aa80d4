import { mount } from '@vue/test-utils'
import { createPinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { createEmptyEntry, type Entry } from '../../entries/entry'
import { updateEntry } from '../../entries/entryRequests'
import LiteratureDetailEdit from '../../entries/form/LiteratureDetailEdit.vue'
import LiteratureDetailView from '../../library/LiteratureDetailView.vue'
import LiteratureInfoPanel from './LiteratureInfoPanel.vue'

vi.mock('../../entries/entryRequests')
vi.mock('../../library/sourcesStore', () => ({
  useSourcesStore: () => ({ handleLiteratureUpdated: vi.fn() }),
}))

const entryWith = (title: string): Entry => ({ ...createEmptyEntry(), id: 4, title })
const shallow = { LiteratureDetailEdit: true, LiteratureDetailView: true }

function open() {
  const panel = mount(LiteratureInfoPanel, {
    props: { originalData: entryWith('旧') },
    global: { plugins: [createPinia()], stubs: shallow },
  })
  const press = (label: string) =>
    panel
      .findAll('button')
      .find((button) => button.text() === label)!
      .trigger('click')
  const type = (title: string) =>
    panel.findComponent(LiteratureDetailEdit).vm.$emit('update:modelValue', entryWith(title))
  const shownTitle = () => panel.findComponent(LiteratureDetailView).props('data').title
  return { panel, press, type, shownTitle }
}

beforeEach(() => vi.resetAllMocks())

it('leaves the form alone when the entry changes elsewhere, and shows the change afterwards', async () => {
  const { panel, press, type, shownTitle } = open()
  await press('编辑')
  type('我的')
  await panel.setProps({ originalData: entryWith('别处改过') })
  expect(panel.findComponent(LiteratureDetailEdit).props('modelValue').title).toBe('我的')
  await press('取消')
  expect(shownTitle()).toBe('别处改过')
})

it('stays in the form when the service refuses, and hands over what it saved', async () => {
  const { panel, press, type, shownTitle } = open()
  await press('编辑')
  type('新')
  vi.mocked(updateEntry).mockResolvedValueOnce({ code: 500, msg: '忙', data: null as never })
  await press('保存')
  await vi.waitFor(() => expect(updateEntry).toHaveBeenCalled())
  expect(panel.findComponent(LiteratureDetailEdit).exists()).toBe(true)

  vi.mocked(updateEntry).mockResolvedValueOnce({ code: 0, msg: '', data: entryWith('新') })
  await press('保存')
  await vi.waitFor(() => expect(shownTitle()).toBe('新'))
  expect(panel.emitted('updated')).toMatchObject([[{ id: 4, title: '新' }]])
})
