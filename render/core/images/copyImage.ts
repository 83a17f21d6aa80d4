import { toast } from '../feedback/toast'

/** Puts a picture on the clipboard and says so. A failure is the caller's to tell. */
export async function copyImage({
  getBlob,
  mimeType = 'image/png',
  successMessage,
}: {
  getBlob: () => Promise<Blob>
  mimeType?: string
  successMessage: string
}): Promise<void> {
  const image = await getBlob()
  await navigator.clipboard.write([new ClipboardItem({ [mimeType]: image })])
  toast.success(successMessage)
}
