import DOMPurify, { type Config } from 'dompurify'
import { linkToPicture, replaceForeignPictures, type PictureStandIn } from './foreignPictures'

/*
 * The sanitiser needs a complete DOM: a test that shows its results begins with the line
 * `// @vitest-environment jsdom`.
 */

const formatting: Config = {
  USE_PROFILES: { html: true },
  FORBID_TAGS: [
    ...['style', 'form', 'input', 'button', 'select', 'option', 'optgroup', 'datalist', 'textarea'],
    ...['fieldset', 'dialog'],
  ],
}

const inlineFormatting: Config = {
  ALLOWED_TAGS: ['b', 'strong', 'i', 'em', 'u', 's', 'sub', 'sup', 'small', 'mark', 'code', 'span'],
  ALLOWED_ATTR: ['class', 'style'],
  ALLOW_DATA_ATTR: false,
  ALLOW_ARIA_ATTR: false,
}

/** Styles that change how text looks and nothing else on the page. */
const textStyle =
  /^(?:text-align|color|background-color|font-weight|font-style|font-variant|text-decoration)\s*:(?!.*url)[\w\s#%,.()-]+$/i

/** What a style says of the looks of text; positions, sizes and layers go. */
export function keepTextStyle(style: string): string {
  const declarations = style.split(';').map((declaration) => declaration.trim())
  return declarations.filter((declaration) => textStyle.test(declaration)).join(';')
}

const pagePurifier = DOMPurify(window)
pagePurifier.addHook('uponSanitizeAttribute', (_element, attribute) => {
  if (attribute.attrName !== 'style') return
  attribute.attrValue = keepTextStyle(attribute.attrValue)
  attribute.keepAttr = attribute.attrValue !== ''
})

/** Small capitals, underlines and what takes such a look back. */
const letterStyle = /^(?:font-(?:variant|style|weight)|text-decoration):[a-z-]+;?$/

const inlinePurifier = DOMPurify(window)
inlinePurifier.addHook('uponSanitizeAttribute', (_element, attribute) => {
  // Any other class could borrow a look from the program, such as a layer over the whole page.
  attribute.keepAttr =
    attribute.attrName === 'style'
      ? letterStyle.test(attribute.attrValue)
      : attribute.attrValue === 'text-red-600'
})

/**
 * The guard through which all text from outside passes before it is HTML on a page. Formatting, tables, links
 * and the program's own pictures stay; scripts, handlers, frames and forms go, and no other site is asked for
 * anything.
 */
export const sanitizeHtml = (html: string, standIn: PictureStandIn = linkToPicture): string =>
  replaceForeignPictures(pagePurifier.sanitize(html, formatting), standIn)

/** For a line of text from a service: only inline formatting and query highlights stay. */
export const sanitizeInlineHtml = (text: string | null | undefined): string =>
  inlinePurifier.sanitize(text ?? '', inlineFormatting)
