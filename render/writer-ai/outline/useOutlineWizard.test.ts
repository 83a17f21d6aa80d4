import { Editor } from '@tiptap/core'
import StarterKit from '@tiptap/starter-kit'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { toast } from '../../core/feedback/toast'
import { useWriterStore } from '../../documents/writerStore'
import * as chat from './outlineChat'
import { useOutlineWizard } from './useOutlineWizard'

const scope = effectScope()
const done = vi.fn()
let editor: Editor
let wizard: ReturnType<typeof useOutlineWizard>

beforeEach(() => {
  setActivePinia(createPinia())
  editor = new Editor({ extensions: [StarterKit] })
  wizard = scope.run(() => useOutlineWizard(editor, done))!
  vi.spyOn(toast, 'show').mockReturnValue({ close: () => {} })
})
afterEach(() => {
  editor.destroy()
  vi.restoreAllMocks()
})

const answer = (content: unknown, code = 0, msg = '') =>
  vi.spyOn(chat, 'outlineChat').mockResolvedValueOnce({
    code,
    msg,
    data: { content: JSON.stringify(content) },
  })
const outline = [{ sub_title: '引言' }, { sub_title: '方法' }]
const warnings = () => vi.mocked(toast.show).mock.calls.map(([{ title }]) => title)

it('writes the headings of a typed title, at the second try too', async () => {
  Object.assign(wizard.form.value, { titleOption: '已有标题', title: '综述' })
  answer(null, 601)
  await wizard.next()
  answer([])
  await wizard.next()
  expect([wizard.step.value, warnings()]).toEqual([
    '选择标题',
    ['生成失败请重试', '生成失败请重试'],
  ])
  answer(outline)
  await wizard.next()
  expect(editor.getHTML()).toBe('<h1>引言</h1><h1>方法</h1><p></p>')
  expect(done).toHaveBeenCalledOnce()
})

it('keeps the suggestions when there are no better ones', async () => {
  answer(['甲', '乙'])
  await wizard.next()
  wizard.form.value.title = '甲'
  answer(null, 3, '额度不足')
  wizard.changeTitles()
  await vi.waitFor(() => expect(wizard.isBusy.value).toBe(false))
  expect([wizard.titles.value, wizard.form.value.title, warnings()]).toEqual([
    ['甲', '乙'],
    '',
    ['额度不足'],
  ])
})

it('writes nothing without its title, or after it was closed', async () => {
  const save = vi.fn(async () => false)
  useWriterStore().openTitle = { save, isBehind: () => false, isSafe: () => true }
  Object.assign(wizard.form.value, { titleOption: '已有标题', title: '综述' })
  answer(outline)
  await wizard.next()
  expect([save.mock.calls.length, wizard.step.value]).toEqual([1, '选择标题'])

  answer(outline)
  const late = wizard.next()
  wizard.reset()
  await late
  expect([save.mock.calls.length, wizard.step.value, editor.isEmpty]).toEqual([1, '填写信息', true])
})
