import { toast } from '../core/feedback/toast'
import { DEFAULT_DOCUMENT_TITLE } from './documentItem'
import type { TitleDraft } from './drafts'

/** Whether an unsaved title goes in place of the one that the service has. */
export function mayReplaceTitle({ typed, replaced }: TitleDraft, title: string): boolean {
  // Whoever has renamed the document since knows better.
  if (replaced) return replaced.includes(title)
  // Drafts of earlier versions don't tell whether somebody has.
  const mayReplace = title === DEFAULT_DOCUMENT_TITLE
  if (!mayReplace && title !== typed) {
    toast.info(`《${title}》上次没有保存的标题`, typed, { autoClose: false })
  }
  return mayReplace
}
