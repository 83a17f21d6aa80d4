// @vitest-environment jsdom
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { useCSLStore } from '../../citation/cslStore'
import { toast } from '../../core/feedback/toast'
import type { Entry } from '../../entries/entry'
import ExportWordDialog from './ExportWordDialog.vue'
import { saveAsMarkdown, saveAsPdf, saveAsWord } from './exportFiles'

vi.mock('./exportFiles')

const style = { id: 1, source_id: 5, s3_object_path: '', style_info: { title: '国标' } }

beforeEach(() => {
  document.body.innerHTML = ''
  vi.clearAllMocks()
  vi.spyOn(console, 'error').mockImplementation(() => {})
  setActivePinia(createPinia())
  const store = useCSLStore()
  store.styles = [style as never]
  vi.spyOn(store, 'selectStyle').mockImplementation(async () => {
    store.currentStyle = style as never
    store.citationEngine = {
      generateInTextCitations: (clusters: Entry[][]) =>
        clusters.map((works) => `[${works.map(({ id }) => id)}]`),
      generateBibliography: () => '',
    } as never
  })
})

type Props = InstanceType<typeof ExportWordDialog>['$props']

async function open(props: Props) {
  const dialog = mount(ExportWordDialog, { props: { visible: true, ...props } })
  await flushPromises()
  return dialog
}

const button = (name: string) =>
  Array.from(document.querySelectorAll('button')).find(
    ({ textContent }) => textContent.trim() === name,
  )!

const referenceDocs = [{ id: 'x', title: ['甲'] }, { title: ['乙'] }]

it.each([
  [{ exportType: 'word' }, '题', saveAsWord],
  [{ exportType: 'pdf', docTitle: '另' }, '另', saveAsPdf],
  [{ exportType: 'markdown' }, '题', saveAsMarkdown],
] as const)('saves the text as %j', async (props, title, save) => {
  const reportContent = '## 节\n#  题  \n见[citation:2]'
  const dialog = await open({ reportContent, referenceDocs, ...props })
  button('导出').click()
  await flushPromises()
  expect(save).toHaveBeenCalledExactlyOnceWith(title, expect.stringContaining('[2]'))
  expect(dialog.emitted('update:visible')).toEqual([[false]])
})

it('says when there is no file', async () => {
  const error = vi.spyOn(toast, 'error').mockReturnValue({ close: () => {} })
  vi.mocked(saveAsWord).mockRejectedValue(new Error('disk'))
  const dialog = await open({ reportContent: '文' })
  button('导出').click()
  await flushPromises()
  expect(saveAsWord).toHaveBeenCalledWith('自动综述', expect.anything())
  expect(error).toHaveBeenCalledWith('导出失败', 'disk')
  expect(dialog.emitted('update:visible')).toEqual([[false]])
})

it('has nothing to save before there is a text', async () => {
  const dialog = await open({ reportContent: '文[citation:1]', entries: [], referenceDocs })
  expect(document.querySelector('.exported-text')?.textContent.trim()).toBe('文')
  await dialog.setProps({ reportContent: '' })
  expect(button('导出').disabled).toBe(true)
  button('取消').click()
  expect(Object.keys(dialog.emitted())).toEqual(['cancel', 'update:visible'])
})
