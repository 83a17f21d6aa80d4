import { randomUUID } from 'node:crypto'
import { constants } from 'node:fs'
import { access, chmod, realpath, rm, stat, writeFile } from 'node:fs/promises'
import { dirname, join } from 'node:path'
import { moveFile } from '../../platform/moveFile'
import { errorText } from '../errorText'

const writing = new Set<Promise<void>>()

/**
 * Writes a file beside its place, or in another folder of the same disk, and moves it there when it is
 * whole. A write that breaks off, for a full disk or a closed program, leaves what was there before.
 */
export async function writeWhole(file: string, bytes: Uint8Array, folder?: string): Promise<void> {
  const work = write(file, bytes, folder)
  writing.add(work)
  await work.finally(() => writing.delete(work))
}

/** A window may close on the heels of its last file. */
export async function allWritten(): Promise<void> {
  await Promise.allSettled(writing)
}

async function write(file: string, bytes: Uint8Array, folder?: string): Promise<void> {
  // A link stays a link.
  const place = await realpath(file).catch(() => file)
  const unfinished = join(folder ?? dirname(place), `.${randomUUID()}.part`)
  try {
    const replaced = await stat(place).catch(() => undefined)
    // Moving would pass over the protection of the old file, and forget who may read it.
    if (replaced) await access(place, constants.W_OK)
    await writeFile(unfinished, bytes, { mode: replaced?.mode })
    if (replaced) await chmod(unfinished, replaced.mode)
    await moveFile(unfinished, place)
  } catch (error) {
    await rm(unfinished, { force: true })
    throw new Error(errorText(error).replaceAll(unfinished, file), { cause: error })
  }
}
