import type { Services } from '../frame/services'

const STEP_MS = 500

/**
 * For streamed answers that are stored while they grow, since services may end without notice: takes what
 * stores one, and gives what its stream calls at its end, whether it was read through or the client left. The
 * end of the services stores it too.
 */
export function keptAnswers({ inBackground }: Pick<Services, 'inBackground'>) {
  let closing: AbortSignal | undefined
  inBackground((signal) => (closing = signal))
  return (keep: () => void) => {
    const growing = setInterval(() => {
      try {
        keep()
      } catch (error) {
        console.error('An answer could not be kept while it grows:', error)
      }
    }, STEP_MS)
    const keepAtClosing = () => {
      clearInterval(growing)
      keep()
    }
    closing?.addEventListener('abort', keepAtClosing)
    return () => {
      clearInterval(growing)
      closing?.removeEventListener('abort', keepAtClosing)
      // The closing has kept it, and has closed the database since.
      if (!closing?.aborted) keep()
    }
  }
}
