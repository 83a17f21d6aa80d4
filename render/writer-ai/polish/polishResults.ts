import DOMPurify from 'dompurify'
import { cleanseJsonData } from '../../core/text/jsonFence'

/** One sentence of the polish service's answer. */
export interface PolishResultItem {
  /** As the service quotes it, which may differ in white space. */
  original: string
  /** HTML with the deletions in `del` and the additions in red, or in `ins`. */
  polished: string
  explanation: string
}

const purifier = DOMPurify(window)
purifier.addHook('uponSanitizeAttribute', (_element, attribute) => {
  attribute.keepAttr = /color\s*:\s*red/i.test(attribute.attrValue)
  attribute.attrValue = 'color:red'
})

/** What marks the changes stays, everything else becomes plain text. */
export const sanitizePolishedHtml = (html: string): string =>
  purifier.sanitize(html, {
    ALLOWED_TAGS: ['del', 'ins', 'span', 'strong'],
    ALLOWED_ATTR: ['style'],
    ALLOW_DATA_ATTR: false,
    ALLOW_ARIA_ATTR: false,
  })

/** The sentence as it reads with all changes made. */
export function extractCleanPolishedText(html: string): string {
  const { body } = new DOMParser().parseFromString(`<body>${html}`, 'text/html')
  for (const deleted of body.querySelectorAll('del')) deleted.remove()
  return body.textContent.replaceAll('\u00a0', ' ')
}

/** Reads the service's answer, of which only items with both texts say what to change. */
export function parsePolishResults(content: string | undefined): PolishResultItem[] {
  let answer: unknown
  try {
    answer = JSON.parse(cleanseJsonData(content))
  } catch {
    throw new Error('返回数据格式异常')
  }
  return [answer].flat().flatMap((item) => {
    const { original, polished, explanation, ex } = Object(item) as Record<string, unknown>
    if (typeof original !== 'string' || typeof polished !== 'string') return []
    return { original, polished, explanation: String(explanation || ex || '') }
  })
}
