import type { Editor } from '@tiptap/vue-3'
import type { ComponentInternalInstance } from 'vue'

/**
 * Draws the text in an element of a component. The library's own component draws every block twice, which
 * long documents feel.
 */
export function placeEditor(
  editor: Editor,
  element: HTMLElement,
  component: ComponentInternalInstance,
): void {
  // Blocks that are components themselves join the page's tree here.
  editor.contentComponent = component as Editor['contentComponent']
  editor.appContext = component.appContext
  editor.mount(element)
}
