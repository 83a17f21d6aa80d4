import { open } from 'node:fs/promises'

/** Saves come in bursts, such as one for each letter. */
const BURST_MS = 1000

/**
 * The system may keep a written file in memory for half a minute, and lose it when the power fails. This
 * has it on the disk soon after a burst of changes, while everything else goes on.
 */
export class DiskWriter {
  #timer?: NodeJS.Timeout
  #writing = Promise.resolve()

  constructor(private readonly path: string) {}

  noteChange(): void {
    this.#timer ??= setTimeout(() => {
      this.#timer = undefined
      this.#writing = this.#writing.then(() => this.#write())
    }, BURST_MS).unref()
  }

  /** Settles once the file is free. */
  async close(): Promise<void> {
    clearTimeout(this.#timer)
    await this.#writing
  }

  async #write(): Promise<void> {
    try {
      // Windows writes through only what is open for writing.
      const file = await open(this.path, 'r+')
      await file.datasync().finally(() => file.close())
    } catch (error) {
      // A database in memory has no file.
      if ((error as NodeJS.ErrnoException).code === 'ENOENT') return
      console.error(`${this.path} could not be written through to the disk:`, error)
    }
  }
}
