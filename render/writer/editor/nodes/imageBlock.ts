import { mergeAttributes, Node } from '@tiptap/core'
import { readableImageAddress } from './imageAddress'

const dataAttribute = (name: string, value?: string) => ({
  default: value,
  parseHTML: (element: HTMLElement) => element.getAttribute(`data-${name}`) ?? value,
  renderHTML: (attributes: Record<string, unknown>) => ({ [`data-${name}`]: attributes[name] }),
})

export const ImageBlock = Node.create({
  name: 'imageBlock',
  group: 'block',
  atom: true,
  defining: true,
  isolating: true,
  draggable: true,

  addAttributes() {
    return {
      src: { default: '' },
      width: dataAttribute('width', '100%'),
      align: dataAttribute('align', 'center'),
      alt: { default: undefined, parseHTML: (element) => element.getAttribute('alt') ?? undefined },
      caption: dataAttribute('caption'),
    }
  },

  parseHTML: () => [{ tag: 'img[src]' }],
  renderHTML: ({ HTMLAttributes }) => ['img', mergeAttributes(HTMLAttributes)],

  addNodeView() {
    return ({ node }) => {
      const { src, width, align, caption } = node.attrs
      const dom = document.createElement('figure')
      dom.className = `image-block image-block-${align}`
      dom.style.width = width
      const picture = document.createElement('img')
      picture.src = readableImageAddress(src)
      picture.alt = ''
      dom.append(picture)
      if (caption)
        dom.append(Object.assign(document.createElement('span'), { textContent: caption }))
      return { dom }
    }
  },
})

/** A place in the text that waits for its picture. */
export const ImageUpload = Node.create({
  name: 'imageUpload',
  group: 'block',
  atom: true,
  defining: true,
  isolating: true,
  draggable: true,
  selectable: true,
  parseHTML: () => [{ tag: 'div[data-type="imageUpload"]' }],
  renderHTML: ({ HTMLAttributes }) => [
    'div',
    mergeAttributes(HTMLAttributes, { 'data-type': 'imageUpload' }),
    '图片尚未上传',
  ],
})
