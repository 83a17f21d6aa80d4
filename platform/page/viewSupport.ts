import { hostRenderer } from './hostRenderer'
import { fieldMenuChannel } from './viewMessages'

/** Runs first in an embedded web view. The window around it has a menu for text fields, these included. */
window.addEventListener('contextmenu', ({ target, clientX, clientY }) => {
  const isField = target instanceof Element && target.matches('input, textarea')
  if (!isField || window === parent) return
  hostRenderer.sendToHost(fieldMenuChannel, clientX, clientY)
  // The window hears neither keys nor presses that are meant for the view.
  const close = () => hostRenderer.sendToHost(fieldMenuChannel)
  for (const type of ['keydown', 'mousedown']) {
    window.addEventListener(type, close, { capture: true, once: true })
  }
})
