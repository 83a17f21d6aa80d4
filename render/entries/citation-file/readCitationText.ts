import type { CitationFileContent, CitationTextRequest } from './citationWorker'

const TIME_LIMIT = 5000

/**
 * Reads the records of a citation file's text; null when no rule recognises it. The work is done off the
 * page and ended when it takes too long: expressions of remote rules may run forever on a text that
 * nobody tried them on.
 */
export function readCitationText(
  request: CitationTextRequest,
): Promise<CitationFileContent | null> {
  const worker = new Worker(new URL('./citationWorker.ts', import.meta.url), { type: 'module' })
  return new Promise<CitationFileContent | null>((resolve, reject) => {
    setTimeout(() => reject(new Error('Reading took too long')), TIME_LIMIT)
    worker.onmessage = ({ data }) => resolve(data)
    worker.onerror = (event) => reject(new Error(event.message))
    worker.postMessage(request)
  }).finally(() => worker.terminate())
}
