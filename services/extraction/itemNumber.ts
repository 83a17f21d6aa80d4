import type { CaptionSpan, ExtractedItem } from './extractedItem'

export type ItemKind = 'figure' | 'table' | 'formula'

/** The words by which captions and texts call the items of a paper, as a pattern. */
export const itemNames: Record<ItemKind, string> = {
  figure: String.raw`Fig(?:ure|\.)?s?\.?|Scheme|Chart|图`,
  table: String.raw`Tab(?:le|\.)s?|表格?`,
  formula: String.raw`Eq(?:uation|n|\.)?s?\.?|Formula|公?式|方程`,
}

const captions: Partial<Record<ItemKind, RegExp>> = {
  figure: captionPattern('figure'),
  table: captionPattern('table'),
}

function captionPattern(kind: ItemKind): RegExp {
  return new RegExp(String.raw`^(?:${itemNames[kind]})\s*([A-Z]?\.?\d+(?:[.-]\d+)*|[IVXL]+)`, 'i')
}

/** As printed; empty when it has none. */
export function numberOfItem(kind: ItemKind, item: ExtractedItem): string {
  const found =
    captions[kind]?.exec(plainCaption(item)) ??
    /\\tag\{(.+?)\}/.exec(item.content.math_content ?? '')
  return found?.[1] ?? ''
}

export const captionOf = ({ content }: ExtractedItem): CaptionSpan[] =>
  content.image_caption ?? content.table_caption ?? []

export const plainCaption = (item: ExtractedItem): string =>
  captionOf(item)
    .map(({ content }) => content)
    .join('')
    .trim()
