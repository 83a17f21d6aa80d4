import { flushPromises, mount } from '@vue/test-utils'
import { defineComponent } from 'vue'
import { expect, it, vi } from 'vitest'
import type { StoredAnnotations } from '../annotations/useStoredAnnotations'
import type { ViewerMessage } from '../messages'
import PdfFrame from './PdfFrame.vue'
import PdfViewer from './PdfViewer.vue'

vi.mock('./readingPlace', () => ({
  keepReadingPlace: () => ({ store() {}, moved() {} }),
  openLocalRecord: async () => undefined,
}))

it('lets nobody mark or translate a paper that is only to be read', async () => {
  vi.stubGlobal('fetch', async () => new Response(''))
  const posted: ViewerMessage[] = []
  const frame = defineComponent({
    emits: ['load', 'event', 'failed'],
    setup: () => ({
      post: (message: ViewerMessage) => posted.push(message),
      inject: async () => {},
    }),
    template: '<div />',
  })
  const annotations = {
    ...{ state: { value: 'loaded' }, contents: () => [], onChangedElsewhere: vi.fn() },
    ...{ save: vi.fn(), remove: vi.fn() },
  }
  const viewer = mount(PdfViewer, {
    props: {
      pdf: { id: 1, hash_id: 'abc', file_name: 'a.pdf' },
      bytes: new Uint8Array([1]),
      annotations: annotations as unknown as StoredAnnotations,
      selectedTextMenu: [{ label: '概述', key: 'overview', run: vi.fn() }],
      readonly: true,
    },
    global: { stubs: { PdfFrame: frame } },
  })
  const reader = viewer.findComponent(PdfFrame)
  reader.vm.$emit('load')
  await flushPromises()
  expect(posted).toMatchObject([{ type: 'pdf', readOnly: true, selectedTextMenu: [] }])

  reader.vm.$emit('event', 'onReaderReady')
  reader.vm.$emit('event', 'onSave', { annotation: [{ id: 'a' }] })
  reader.vm.$emit('event', 'onDelete', { ids: ['a'] })
  reader.vm.$emit('event', 'onToggleContextPane')
  expect(annotations.save).not.toHaveBeenCalled()
  expect(annotations.remove).not.toHaveBeenCalled()
  expect(viewer.emitted()).toEqual({})
})
