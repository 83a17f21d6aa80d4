import { fork } from 'node:child_process'
import { existsSync } from 'node:fs'
import { join } from 'node:path'
import { programFolder } from '../frame/programFolder'
import type { Reading } from './extractedItem'
import type { Answer } from './reading/readPaper'

/** Its message is for the user. */
export class UnreadablePdf extends Error {}

/** Some files are made to keep us busy. */
const MAX_READING_MS = 5 * 60_000

class ReaderCrash extends Error {}

/**
 * Reads a PDF in a process of its own: drawing its pages takes seconds and much memory, and nobody else
 * shall wait for it. The drawing library crashes now and then, hardly ever twice.
 */
export async function readInProcess(
  pdf: string,
  folder: string,
  closing: AbortSignal,
): Promise<Reading> {
  try {
    return await readOnce(pdf, folder, closing)
  } catch (error) {
    if (!(error instanceof ReaderCrash)) throw error
    return readOnce(pdf, folder, closing)
  }
}

function readOnce(pdf: string, folder: string, closing: AbortSignal): Promise<Reading> {
  const built = join(programFolder, 'services/readPaper.js')
  const [program, ...source] = existsSync(built)
    ? [built]
    : [join(programFolder, 'scripts/loadSource.mjs'), 'services/extraction/reading/readPaper.ts']
  return new Promise((resolve, reject) => {
    const reader = fork(program, [...source, pdf, folder], {
      execArgv: [],
      signal: closing,
      timeout: MAX_READING_MS,
    })
    reader.once('message', (answer: Answer) => {
      if ('reading' in answer) resolve(answer.reading)
      else reject(new UnreadablePdf(answer.problem))
    })
    reader.once('error', reject)
    reader.once('exit', (code, signal) => {
      reject(
        signal === 'SIGTERM'
          ? new UnreadablePdf('这份 PDF 过于复杂，无法提取')
          : new ReaderCrash(`The reading process ended with ${code ?? signal}`),
      )
    })
  })
}
