import { pdfDB } from '../../core/database/databaseHolder'
import { importKey, readEmbeddedAnnotations } from './embeddedAnnotations'
import type { StoredAnnotations } from './useStoredAnnotations'

/**
 * Takes annotations of other programs over to the service, once for each file: afterwards they are the
 * user's, to be changed and deleted like any other. Gives their ids in the file, for the reader not to
 * draw them a second time. Needs the list that the service has.
 */
export async function importEmbedded(
  annotations: StoredAnnotations,
  bytes: Uint8Array,
): Promise<string[]> {
  const { id, hash_id } = annotations.file
  const stored = await pdfDB.getPdfDocument(id || hash_id)
  if (stored?.embeddedIds) return stored.embeddedIds

  const embedded = await readEmbeddedAnnotations(bytes)
  const known = annotations.contents()
  const ids = new Set(known.map((annotation) => annotation.id))
  const keys = new Set(known.map(importKey))
  const missing = embedded
    .map(({ annotation }) => annotation)
    .filter((annotation) => !ids.has(annotation.id) && !keys.has(importKey(annotation)))
  await annotations.adopt(missing)
  const embeddedIds = embedded.map(({ fileId }) => fileId)
  await pdfDB.savePdfDocument({ document: { id, hash_id }, embeddedIds })
  return embeddedIds
}
