import { useBehaviorSessionStore } from '../core/behavior/behaviorSessionStore'
import { toast } from '../core/feedback/toast'
import type { Entry, EntryPdfFile } from '../entries/entry'
import { attachEntryPdf } from '../entries/entryRequests'

/** Lets the user choose a PDF; nothing when none was chosen. */
export async function choosePdf(): Promise<File | undefined> {
  const input = document.createElement('input')
  input.type = 'file'
  input.accept = '.pdf'
  const file = await new Promise<File | undefined>((resolve) => {
    input.addEventListener('change', () => resolve(input.files?.[0]))
    input.addEventListener('cancel', () => resolve(undefined))
    input.click()
  })
  if (!file || file.type.includes('pdf')) return file
  toast.error('只能上传PDF文件')
}

/** Adds the PDF to the entry and tells how it went. */
export async function attachPdf(
  { id, doi }: Pick<Entry, 'id' | 'doi'>,
  file: File,
): Promise<EntryPdfFile | undefined> {
  const answer = await attachEntryPdf(id, file).catch(() => undefined)
  if (answer?.code !== 0) return void toast.error(answer?.msg || 'PDF上传失败')
  toast.success('PDF上传成功')
  void useBehaviorSessionStore().reportReadBehavior('library', { title: file.name, doi: doi ?? '' })
  return answer.data
}
