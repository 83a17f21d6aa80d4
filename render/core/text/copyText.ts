/** Puts a text on the clipboard; the caller tells the user. With `html`, a word processor takes that. */
export async function copyText(text: string, html?: string): Promise<void> {
  if (!html) return navigator.clipboard.writeText(text)
  const contents = { 'text/plain': text, 'text/html': html }
  await navigator.clipboard.write([new ClipboardItem(contents)])
}
