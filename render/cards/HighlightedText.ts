import { h, type FunctionalComponent } from 'vue'
import { languageOf } from '../entries/entryText'
import { highlightText } from '../core/text/highlightText'
import { sanitizeInlineHtml } from '../core/text/sanitizeHtml'

/** A line of text from a service, with its inline formatting and with the words of the query marked. */
export const HighlightedText: FunctionalComponent<{ text?: string; query?: string }> = ({
  text,
  query,
}) =>
  h('span', {
    lang: text && languageOf(text),
    innerHTML: highlightText(sanitizeInlineHtml(text), query),
  })

HighlightedText.props = ['text', 'query']
