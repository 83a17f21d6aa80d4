import { rename } from 'node:fs/promises'
import { setTimeout as wait } from 'node:timers/promises'

/** What Windows says of a file that another program holds, such as a virus scanner that looks at every new one. */
const heldCodes = ['EPERM', 'EACCES', 'EBUSY']
const patienceMs = 5000
const tryAgainMs = 100

/** Moves a file or folder on its disk, once no other program holds it. */
export async function moveFile(from: string, to: string): Promise<void> {
  const deadline = Date.now() + patienceMs
  for (;;) {
    try {
      return await rename(from, to)
    } catch (error) {
      const isHeld = heldCodes.includes((error as NodeJS.ErrnoException).code ?? '')
      if (!isHeld || Date.now() > deadline) throw error
    }
    await wait(tryAgainMs)
  }
}
