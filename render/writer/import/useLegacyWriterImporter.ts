import { onScopeDispose, ref } from 'vue'
import {
  buildBatchImportDocuments,
  importDocuments,
  type BatchImportDocument,
  type ImportCallbacks,
} from './batchImport'
import type { convertLegacyHtmlToParagraphs as Convert } from './convertLegacyHtml'

/**
 * Saves generated text as writer documents:
 *
 *   const importer = useLegacyWriterImporter()
 *   const converted = await importer.convertLegacyHtmlToParagraphs(escapeHtml(title), html)
 *   const documents = importer.buildBatchImportDocuments([{ converted, description: title }])
 *   await importer.startBatchImport(documents, { onCompleted }, [html])
 *
 * A component has one import at a time; it ends with the component.
 */
export function useLegacyWriterImporter() {
  const isBatchImporting = ref(false)
  let running: AbortController | undefined

  /** Fails with a message for the user; an import that was called off does not fail. */
  async function startBatchImport(
    documents: BatchImportDocument[],
    callbacks: ImportCallbacks = {},
    rawHtmlContents: string[] = [],
  ): Promise<void> {
    if (!documents.length) throw new Error('没有可导入的文档')
    const empty = documents.findIndex(({ paragraphs }) => !paragraphs.length)
    if (empty >= 0) throw new Error(`第 ${empty + 1} 篇文档没有内容，无法导入`)

    cancelBatchImport()
    const mine = (running = new AbortController())
    isBatchImporting.value = true
    try {
      await importDocuments(documents, { callbacks, rawHtmlContents, signal: mine.signal })
    } finally {
      if (running === mine) cancelBatchImport()
    }
  }

  function cancelBatchImport(): void {
    running?.abort()
    running = undefined
    isBatchImporting.value = false
  }

  onScopeDispose(cancelBatchImport)
  return {
    isBatchImporting,
    convertLegacyHtmlToParagraphs,
    buildBatchImportDocuments,
    startBatchImport,
    cancelBatchImport,
  }
}

/** The editor's schema comes with the first text that is converted. */
const convertLegacyHtmlToParagraphs: typeof Convert = async (...text) =>
  (await import('./convertLegacyHtml')).convertLegacyHtmlToParagraphs(...text)
