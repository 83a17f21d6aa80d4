import { enableAutoUnmount, flushPromises, mount, type VueWrapper } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { toast } from '../../core/feedback/toast'
import {
  deleteDocumentExtractedImage,
  getDocumentExtractedImages,
  refreshDocumentExtractedImages,
  setDocumentImageProps,
} from '../../library/extractionRequests'
import ImageInfoPanel from './ImageInfoPanel.vue'
import { readFigures, type FigureAsset } from './readItems'

vi.mock('../../core/feedback/askToConfirm', () => ({ askToConfirm: async () => true }))
vi.mock('../../core/feedback/toast', () => ({ toast: { error: vi.fn(), success: vi.fn() } }))
vi.mock('../../library/extractionRequests')
vi.mock('./readItems')
enableAutoUnmount(afterEach)
beforeEach(() => void vi.clearAllMocks())

const done = { code: 0, msg: '', data: null }

async function openPanel() {
  vi.mocked(getDocumentExtractedImages).mockResolvedValue({ code: 0, msg: '', data: {} })
  const figure = { paths: ['a', 'b', 'c'], rotation: 0, picture: new Blob() } as FigureAsset
  vi.mocked(readFigures).mockResolvedValue([figure])
  const panel = mount(ImageInfoPanel, {
    props: { hashId: 'hash', locate: async () => {}, visible: true },
    attachTo: document.body,
  })
  const card = () => panel.find('button.content')
  await vi.waitFor(() => expect(card().exists()).toBe(true))
  return { panel, card }
}

const chooseDeletion = (panel: VueWrapper) =>
  panel
    .findAll('button')
    .find((button) => button.text() === '删除')!
    .trigger('click')

it('asks for no other list while a figure is being deleted, and shows the wait', async () => {
  const { panel, card } = await openPanel()
  let answer = () => {}
  vi.mocked(deleteDocumentExtractedImage).mockImplementation(
    () => new Promise((resolve) => (answer = () => resolve(done))),
  )
  await chooseDeletion(panel)
  await flushPromises()
  expect(panel.find('li').attributes()).toHaveProperty('inert')
  await panel.find('[aria-label="刷新图片"]').trigger('click')
  expect(refreshDocumentExtractedImages).not.toHaveBeenCalled()
  for (let deleted = 0; deleted < 3; deleted++) {
    answer()
    await flushPromises()
  }
  expect(card().exists()).toBe(false)
})

it('keeps a figure of which the service deletes a part only', async () => {
  const { panel, card } = await openPanel()
  vi.mocked(deleteDocumentExtractedImage)
    .mockResolvedValueOnce(done)
    .mockResolvedValueOnce({ code: 500, msg: '磁盘已满', data: null })
    .mockResolvedValue(done)
  const remove = () => chooseDeletion(panel)
  await remove()
  await vi.waitFor(() => expect(toast.error).toHaveBeenCalledExactlyOnceWith('磁盘已满'))
  expect(card().exists()).toBe(true)
  await remove()
  await vi.waitFor(() => expect(card().exists()).toBe(false))
  const paths = vi.mocked(deleteDocumentExtractedImage).mock.calls.map(([, path]) => path)
  expect(paths).toEqual(['a', 'b', 'a', 'b', 'c'])
})

it('sends quick turns one after another, and turns the card once the figure is closed', async () => {
  const { card } = await openPanel()
  const answers: (() => void)[] = []
  vi.mocked(setDocumentImageProps).mockImplementation(
    () => new Promise((resolve) => answers.push(() => resolve(done))),
  )
  await card().trigger('click')
  const turn = (label: string) =>
    document.querySelector<HTMLElement>(`.preview-stage [aria-label="${label}"]`)!.click()
  turn('左转')
  turn('右转')
  turn('右转')
  for (const rotation of [270, null, 90]) {
    await vi.waitFor(() =>
      expect(setDocumentImageProps).toHaveBeenLastCalledWith('hash', 'a', rotation),
    )
    answers.pop()!()
  }
  const shownTurn = () => card().find('img').element.style.rotate
  await flushPromises()
  expect(shownTurn()).toBe('0deg')
  await card().trigger('click')
  expect(shownTurn()).toBe('90deg')
})
