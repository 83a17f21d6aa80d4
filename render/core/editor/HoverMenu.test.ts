import { enableAutoUnmount, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { h } from 'vue'
import HoverMenu from './HoverMenu.vue'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())
enableAutoUnmount(afterEach)

const button = (name: string) => h('button', { id: name }, name)
const submenu = () =>
  h(
    HoverMenu,
    { placement: 'right-start' },
    { button: () => button('改写'), default: () => button('学术') },
  )

function open() {
  const menu = () =>
    h(HoverMenu, null, { button: () => button('AI'), default: () => [submenu(), button('润色')] })
  mount(menu, { attachTo: document.body, global: { stubs: { transition: false } } })
}
const find = (name: string) => document.getElementById(name)
async function act(event: Event, name: string) {
  find(name)!.dispatchEvent(event)
  await vi.advanceTimersByTimeAsync(300)
}
const press = (code: string) =>
  act(new KeyboardEvent('keydown', { code, key: code, bubbles: true }), document.activeElement!.id)

it('leaves the keyboard where it is while the pointer rests on a menu', async () => {
  open()
  find('AI')!.focus()
  await press('ArrowDown')
  expect(document.activeElement).toBe(find('改写'))
  await act(new MouseEvent('mouseenter'), '改写')
  expect(find('学术')).toBeNull()
  await act(new MouseEvent('mouseleave'), 'AI')
  await press('ArrowRight')
  expect(document.activeElement).toBe(find('学术'))
})

it('lets keys into a menu that the pointer has opened', async () => {
  open()
  await act(new MouseEvent('mouseenter'), 'AI')
  await act(new MouseEvent('mouseenter'), '改写')
  find('改写')!.focus()
  await press('Enter')
  expect(document.activeElement).toBe(find('学术'))
})
