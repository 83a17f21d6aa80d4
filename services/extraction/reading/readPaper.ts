import { Failure } from '../../frame/answer'
import type { Reading } from '../extractedItem'
import { readPdf } from './readPdf'

const problems: Record<string, string> = {
  PasswordException: '这份 PDF 有密码保护，无法提取',
  InvalidPDFException: '这份 PDF 已损坏，无法提取',
}

/** Reads a PDF, and tells users what is the matter with one that can't be read. */
export async function readPaper(path: string, folder: string): Promise<Reading> {
  try {
    return await readPdf(path, folder)
  } catch (error) {
    const problem = problems[(error as Error).name]
    throw problem ? new Failure(500, problem) : error
  }
}
