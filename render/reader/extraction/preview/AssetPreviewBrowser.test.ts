import { enableAutoUnmount, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import { translateTexts } from '../../../core/text/translateTexts'
import AssetPreviewBrowser from './AssetPreviewBrowser.vue'
import type { PreviewItem } from './previewItem'

vi.mock('../../../core/text/renderMarkdown', () => ({ renderMarkdown: (text: string) => text }))
vi.mock('../../../core/text/translateTexts', () => ({
  translateTexts: vi.fn(async ([{ text }]) => ({ caption: `译：${text}` })),
}))
enableAutoUnmount(afterEach)
beforeEach(() => void vi.clearAllMocks())

const icon = { render: () => null }

const item = (name: string): PreviewItem => ({
  url: `blob:${name}`,
  description: name,
  descriptionMarkdown: name,
})

function openBrowser(items: PreviewItem[]) {
  const run = vi.fn()
  const actions = [
    { label: '定位', icon, run, closesPicture: true },
    { label: '复制', icon, run, needsPicture: true },
  ]
  const browser = mount(AssetPreviewBrowser, {
    props: { items, leaving: new Set<PreviewItem>(), actions, visible: true },
    attachTo: document.body,
  })
  const stage = () => document.querySelector('.preview-stage')
  const press = async (key: string, target: EventTarget = document.activeElement!) => {
    const event = new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true })
    target.dispatchEvent(event)
    await nextTick()
    return event.defaultPrevented
  }
  return {
    browser,
    run,
    press,
    stage,
    shown: () => stage()?.querySelector('img')?.alt,
    click: async (label: string) => {
      stage()!.querySelector<HTMLElement>(`[aria-label="${label}"]`)!.click()
      await nextTick()
    },
    choose: (index: number) => browser.findAll('button.content')[index].trigger('click'),
  }
}

it('moves through the pictures by keys, and gives the focus back to the card', async () => {
  const { browser, press, shown, stage, choose } = openBrowser([item('a'), item('b')])
  expect(await press('ArrowDown', document.body)).toBe(false)
  await choose(0)
  expect(document.activeElement).toBe(stage())
  expect([await press('ArrowUp'), shown()]).toEqual([false, 'a'])
  expect([await press('ArrowDown'), shown()]).toEqual([true, 'b'])
  expect([await press('ArrowDown'), shown()]).toEqual([false, 'b'])

  const question = document.body.appendChild(document.createElement('div'))
  question.role = 'dialog'
  await press('Escape', question)
  question.remove()
  expect(shown()).toBe('b')
  await press('Escape')
  expect(stage()).toBe(null)
  expect(document.activeElement).toBe(browser.findAll('button.content')[1].element)
})

it('stops at an entry without a picture, which offers less', async () => {
  const { browser, press, shown, choose } = openBrowser([item('a'), { url: '' }, item('c')])
  await choose(0)
  await press('ArrowDown')
  expect(shown()).toBe('a')
  const actions = browser.findAll('li').map((card) => card.findAll('.card-tool').length)
  expect(actions).toEqual([2, 1, 2])
})

it('shows the next figure afresh when the open one is deleted', async () => {
  const [first, second] = [item('First figure'), item('Second figure')]
  const { browser, stage, click, choose } = openBrowser([first, second])
  await choose(0)
  await vi.waitFor(() => expect(stage()!.textContent).toContain('译：First figure'))
  await click('放大')
  await click('右转')
  expect(browser.emitted('rotate')).toEqual([[first, 90]])
  const transform = () => stage()!.querySelector('img')!.style.transform
  expect(transform()).toMatch(/scale\(1\.2\) rotate\(90deg\)/)

  await browser.setProps({ items: [second] })
  await vi.waitFor(() => expect(stage()!.textContent).toContain('译：Second figure'))
  expect(transform()).toMatch(/scale\(1\) rotate\(0deg\)/)
  await choose(0)
  await choose(0)
  expect(translateTexts).toHaveBeenCalledTimes(2)
  await browser.setProps({ items: [] })
  expect(stage()).toBe(null)
})

it('closes for an action that leads elsewhere, also from another card, and with its panel', async () => {
  const { browser, run, stage, choose } = openBrowser([item('a'), item('b')])
  await choose(0)
  await browser.findAll('.card-tool')[2].trigger('click')
  expect(run).toHaveBeenCalledExactlyOnceWith(browser.props('items')[1])
  expect(stage()).toBe(null)
  await choose(0)
  await browser.setProps({ visible: false })
  expect(stage()).toBe(null)
})
