import type { CitationFileContent, CitationTextRequest } from './citationWorker'

/** Milliseconds for a short text. */
const LEAST_TIME = 5000
/** Many times what a machine needs that has little else to do. */
const TIME_PER_CHARACTER = 0.01

/**
 * Reads the records of a citation file's text; null when no rule recognises it. The work is done off the
 * page and ended when it takes too long: expressions of remote rules may run forever on a text that
 * nobody tried them on. Fails with a reason for the user.
 */
export function readCitationText(
  request: CitationTextRequest,
): Promise<CitationFileContent | null> {
  const worker = new Worker(new URL('./citationWorker.ts', import.meta.url), { type: 'module' })
  return new Promise<CitationFileContent | null>((resolve, reject) => {
    const tooLong = () => reject(new Error('识别用时过长，已停止。可将内容分成几份再导入'))
    setTimeout(tooLong, LEAST_TIME + request.text.length * TIME_PER_CHARACTER)
    worker.onmessage = ({ data }) => resolve(data)
    worker.onerror = ({ message }) => {
      console.error('内容无法识别:', message)
      reject(new Error('内容无法识别，请检查文件是否完整'))
    }
    worker.postMessage(request)
  }).finally(() => worker.terminate())
}
