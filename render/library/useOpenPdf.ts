import { useRouter } from 'vue-router'
import type { Entry } from '../entries/entry'

/** Opens an entry's PDF in the reader, the first one unless told otherwise. */
export function useOpenPdf() {
  const router = useRouter()
  return ({ id, pdf_files }: Entry, pdf = pdf_files[0]) =>
    router.push({
      path: `/pdf-reader/${pdf.id}`,
      query: { entryId: id, fileName: pdf.filename, fileHash: pdf.hash_id },
    })
}
