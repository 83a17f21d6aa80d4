import MarkdownIt from 'markdown-it'
import { chineseEmphasis } from './chineseEmphasis'
import { escapeHtml } from './escapeHtml'
import type { PictureStandIn } from './foreignPictures'
import './marks.css'
import { normalizeMalformedTableSeparator } from './markdownTable'
import { sanitizeHtml } from './sanitizeHtml'
import { fillInTex, texMath } from './texMath'

/*
 * The Markdown engine, the formula engine and the sanitiser are large: import this module only from
 * pages and components that are themselves loaded on first use.
 */

const md = new MarkdownIt({ html: true, breaks: true, linkify: true })
  .use(texMath)
  .use(chineseEmphasis)
// "main.py" and "e.g" are no addresses.
md.linkify.set({ fuzzyLink: false })

interface MarkdownOptions {
  /** Adds elements to the safe HTML, while each formula is still one empty element. */
  decorate?: (html: string) => string
  /** For the pictures of other sites; a link by default. */
  standIn?: PictureStandIn
}

/** Markdown with TeX math to HTML that is safe to show. */
export function renderMarkdown(
  markdown: string | null | undefined,
  { decorate = (html) => html, standIn }: MarkdownOptions = {},
): string {
  if (!markdown) return ''
  try {
    return fillInTex(decorate(markdownToHtml(markdown, standIn)))
  } catch (error) {
    console.error('Markdown渲染失败:', error)
    return decorate(escapeHtml(markdown).replaceAll('\n', '<br>'))
  }
}

/** Safe HTML in which each formula is an empty element that holds its TeX as `data-tex`. */
export const markdownToHtml = (markdown: string, standIn?: PictureStandIn): string =>
  sanitizeHtml(md.render(normalizeMalformedTableSeparator(markdown)), standIn)
