import { writerDB } from '../../core/database/databaseHolder'
import type { WriterHistoryRecord } from '../../core/database/records'
import { escapeHtml } from '../../core/text/escapeHtml'
import { buildBatchImportDocuments, importDocuments } from './batchImport'
import { convertLegacyHtmlToParagraphs, type ConvertedDocument } from './convertLegacyHtml'
import { runLegacyImport } from './legacyRun'

/**
 * Makes documents of what the user wrote in the previous version; answers how many there are now. It goes
 * on when the user leaves the page: a document that is there already would be made once more the next time.
 */
export async function importLegacyWriterHistory(): Promise<number> {
  let imported = 0
  await runLegacyImport('legacy_import_lock', async ({ signedOut, begin }) => {
    const writings: { record: WriterHistoryRecord; converted: ConvertedDocument }[] = []
    for (const record of await loadWriterHistoryFromLocalDb()) {
      const converted = await convert(record)
      if (signedOut.aborted) return
      if (converted) writings.push({ record, converted })
    }
    if (!writings.length) return

    begin()
    const documents = buildBatchImportDocuments(
      writings.map(({ record, converted }) => ({
        converted,
        description: record.title,
        idx: record.id,
      })),
    )
    try {
      await importDocuments(documents, {
        callbacks: {
          async onProgress({ idx, document_id }) {
            imported++
            await writerDB
              .markDocumentImported(idx, document_id)
              .catch((error) => console.error(`标记写作记录 ${idx} 已导入失败:`, error))
          },
        },
        rawHtmlContents: writings.map(({ record }) => record.content),
        signal: signedOut,
      })
    } catch (error) {
      console.error('批量导入历史写作数据失败:', error)
    }
  })
  return imported
}

async function loadWriterHistoryFromLocalDb(): Promise<WriterHistoryRecord[]> {
  try {
    return await writerDB.getPendingDocuments()
  } catch (error) {
    console.error('读取 writerHistroy 表失败:', error)
    return []
  }
}

async function convert({ id, title, content }: WriterHistoryRecord) {
  try {
    return await convertLegacyHtmlToParagraphs(escapeHtml(title ?? ''), content ?? '')
  } catch (error) {
    console.error(`转换写作记录 ${id} 失败:`, error)
    return undefined
  }
}
