/** What Chinese readers expect of citations and style files cannot say. */
import { isChineseAuthor, languageOf } from '../entries/entryText'
import type { CslItem, CslName } from './cslItem'

/**
 * Chinese standards word works in Western languages in English: "et al." in place of "等". Such a style
 * gets an English layout beside its own; the processor chooses by the item's language.
 */
export function addEnglishLayout(styleContent: string): string {
  if (!isChineseStyle(styleContent) || /<layout\b[^>]*\blocale=/.test(styleContent)) {
    return styleContent
  }
  return styleContent.replace(/<layout\b[^]*?<\/layout>/g, (layout) =>
    hasWords(layout) ? layout.replace('<layout', '<layout locale="en-US"') + layout : layout,
  )
}

/** Numbers read the same in all languages, and the processor joins them without commas when doubled. */
const hasWords = (layout: string): boolean => /\smacro=|<names\b|\sterm=/.test(layout)

const isChineseStyle = (styleContent: string): boolean =>
  /<style\b[^>]*\sdefault-locale=["']zh/.test(styleContent)

/** Entries seldom name their language, and in many spellings; the title shows it. */
export function followChineseUsage(item: CslItem, styleContent: string): CslItem {
  const usual = { ...item }
  for (const role of ['author', 'container-author', 'editor', 'translator'] as const) {
    if (item[role]) usual[role] = item[role].map(keepWhole)
  }
  if (isChineseStyle(styleContent)) {
    usual.language = languageOf(item.title)
    // The standard has the DOI stand alone, not behind an address that only repeats it.
    if (item.DOI && item.URL?.toLowerCase().endsWith(item.DOI.toLowerCase())) delete usual.URL
  }
  return usual
}

/** A Chinese surname alone tells nobody apart: "王小明等" and never "王等". */
function keepWhole(name: CslName): CslName {
  const { family, given } = name
  const isChinese = isChineseAuthor({ last_name: family, first_name: given })
  return isChinese ? { family: family + given, given: '' } : name
}
