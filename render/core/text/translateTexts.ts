import { decodeHTML } from 'entities'
import { libraryTranslation } from './libraryTranslation'

/** Italics, indices and other looks of titles. A translation is shown as text alone. */
const FORMATTING = /<\/?(?:[bisu]|em|strong|su[bp]|small|span|scp?)(?: [^<>]*)?>/gi

/** Whether a text holds a Chinese character. */
export const isChinese = (value: unknown): boolean =>
  typeof value === 'string' && /[\u4e00-\u9fa5]/.test(value)

export type TargetLanguage = 'en' | 'zh'

/** English for a Chinese text, else Chinese. */
export const otherLanguage = (text: string): TargetLanguage => (isChinese(text) ? 'en' : 'zh')

/**
 * Translates short texts in one request, into the other language than that of the first unless told
 * otherwise. Keys that could not be translated are missing in the result.
 */
export async function translateTexts(
  items: { key: string; text: string }[],
  target?: TargetLanguage,
): Promise<Record<string, string>> {
  const translations: Record<string, string> = {}
  const kept = items.filter((item) => typeof item?.text === 'string' && item.text.trim())
  if (!kept.length) return translations

  try {
    const { translateLibraryDocs } = await libraryTranslation()
    const answer = await translateLibraryDocs(
      kept.map(({ text }, index) => ({ index, text: decodeHTML(text.replace(FORMATTING, '')) })),
      { target_language: target ?? otherLanguage(kept[0].text) },
    )
    if (answer.code !== 0) return translations
    for (const { index, translated_text } of answer.data?.content ?? []) {
      const key = kept[index]?.key
      if (key && typeof translated_text === 'string') translations[key] = translated_text
    }
  } catch {
    // Callers show the original where a translation is missing.
  }
  return translations
}
