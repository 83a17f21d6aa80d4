import type { Editor } from '@tiptap/vue-3'
import type { AppContext, ComponentInternalInstance } from 'vue'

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
  // Menus in the text speak the page's language too. The type leaves out what a component is provided with.
  const { provides } = component as ComponentInternalInstance & Pick<AppContext, 'provides'>
  editor.appContext = { ...component.appContext, provides }
  editor.mount(element)
}
