/** Bundled and run in the page: an editor that only edits, to compare the writer's with. */
import { Editor } from '@tiptap/core'
import StarterKit from '@tiptap/starter-kit'

declare global {
  interface Window {
    openBareEditor: (texts: string[]) => Editor
  }
}

window.openBareEditor = (texts) => {
  const element = document.createElement('div')
  element.style.cssText =
    'position: fixed; inset: 0; z-index: 9999; overflow: auto; background: white'
  document.body.append(element)
  const content = texts.map((text) => ({ type: 'paragraph', content: [{ type: 'text', text }] }))
  return new Editor({ element, extensions: [StarterKit], content: { type: 'doc', content } })
}
