import { beforeAll, beforeEach, expect, it } from 'vitest'
import { installDocumentHandlers } from './documentHandlers'
import { fakeBridge } from './fakePage'

let bridge: ReturnType<typeof fakeBridge>

beforeAll(installDocumentHandlers)
beforeEach(() => {
  bridge = fakeBridge()
})

function fire(html: string, type: string) {
  document.body.innerHTML = html
  const event = new MouseEvent(type, { bubbles: true, cancelable: true, clientX: 3, clientY: 4 })
  document.getElementById('target')?.dispatchEvent(event)
  return event
}

it.each([
  ['<a href="https://doi.org/x"><b id="target"></b></a>', 'https://doi.org/x'],
  ['<a class="link" href="https://doi.org/x" id="target"></a>', undefined],
  ['<a href="/settings" id="target"></a>', undefined],
  ['<a href="mailto:a@b.cn" id="target"></a>', undefined],
  ['<p id="target"></p>', undefined],
])('a click in %s opens %s in the system browser', (html, address) => {
  const event = fire(html, 'click')
  expect(bridge.messages).toEqual(address ? [['new-window', address]] : [])
  expect(event.defaultPrevented).toBe(Boolean(address))
})

it.each([
  ['<div class="no-context-menu"><input id="target"></div>', 'edit'],
  ['<div class="editable"><p id="target"></p></div>', 'edit'],
  ['<div class="editable"><p class="selectable-text"><i id="target"></i></p></div>', 'copy'],
  ['<div class="selectable-text"><p class="no-context-menu" id="target"></p></div>', undefined],
  ['<p id="target"></p>', undefined],
])('a right-click in %s asks for the menu: %s', (html, menu) => {
  fire(html, 'contextmenu')
  const request = menu === 'edit' ? { x: 3, y: 4, type: 'edit' } : { x: 3, y: 4 }
  expect(bridge.messages).toEqual(menu ? [['show-context-menu', request]] : [])
})

it.each([
  ['Files', true],
  ['text/plain', false],
])('keeps the page when %s are dropped beside their place: %s', (type, isRefused) => {
  const event = new Event('drop', { bubbles: true, cancelable: true })
  Object.assign(event, { dataTransfer: { types: [type] } })
  document.body.dispatchEvent(event)
  expect(event.defaultPrevented).toBe(isRefused)
})
