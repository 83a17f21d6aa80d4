import type { Component } from 'vue'
import type { Rotation } from './rotation'

/** An entry of a list of pictures that can be opened one by one. */
export interface PreviewItem {
  /** Of the picture; an entry without one cannot be opened. */
  url: string
  rotation?: Rotation
  description?: string
  /** Shown in place of the plain text, where there is any. */
  descriptionHtml?: string
  /** The text that is translated. */
  descriptionMarkdown?: string
}

export interface PreviewAction<Item> {
  label: string
  icon: Component
  run: (item: Item) => unknown
  needsPicture?: boolean
  /** It leads to a place that an open picture would cover. */
  closesPicture?: boolean
}
