import { h, type FunctionalComponent } from 'vue'
import { plainText } from '../core/text/plainText'
import { sanitizeInlineHtml } from '../core/text/sanitizeHtml'
import type { Entry } from './entry'
import { getTitleString, languageOf } from './entryText'

/** The title to show; a record may have no more than a short one. */
export const shownTitle = (entry: Partial<Entry>): string =>
  getTitleString(entry).trim() || (entry.short_title?.trim() ?? '')

/** A title for places that show text alone. */
export const plainTitle = (entry: Partial<Entry>): string => plainText(shownTitle(entry))

/** An entry's title with its italics and indices. */
export const EntryTitle: FunctionalComponent<{ entry: Partial<Entry> }> = ({ entry }) => {
  const title = shownTitle(entry)
  const lang = languageOf(title)
  return /[<&]/.test(title)
    ? h('span', { lang, innerHTML: sanitizeInlineHtml(title) })
    : h('span', { lang }, title)
}

EntryTitle.props = ['entry']
