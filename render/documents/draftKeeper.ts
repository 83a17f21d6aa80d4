import type { Draft, DraftKinds } from './drafts'

/** Milliseconds between a change and its place in the draft, however long the typing goes on. */
const DELAY = 250

interface Kept<Kind extends keyof DraftKinds> {
  draft: Draft<Kind>
  /** What is to be written now; nothing where somebody else does that. */
  content: () => DraftKinds[Kind] | undefined
  /** Another value for each other text. */
  version: () => unknown
  /** Whether the service lacks something. */
  isBehind: () => boolean
}

/** Writes the draft of a text that changes, as often as it takes, and knows whether that was done. */
export function createDraftKeeper<Kind extends keyof DraftKinds>({
  draft,
  content,
  version,
  isBehind,
}: Kept<Kind>) {
  let written: unknown
  let timer: ReturnType<typeof setTimeout> | undefined

  /** False when it was not written, which is then tried again. */
  async function keep(latest = content()): Promise<boolean> {
    stop()
    const kept = version()
    const isWritten = !latest || (await draft.keep(latest))
    if (isWritten && kept === version()) written = kept
    return isWritten || isSafe()
  }

  /** After a change. */
  const keepSoon = (): void => void (timer ??= setTimeout(() => void keep(), DELAY))

  /** Whether all would be there again if the page ended now. If not, the next try is on its way. */
  function isSafe(): boolean {
    if (written === version() || !isBehind()) return true
    keepSoon()
    return false
  }

  /** The service has what was kept up to then. */
  function settle(keptAt = draft.keptAt): void {
    draft.settle(keptAt)
    if (keptAt === draft.keptAt) written = undefined
  }

  function stop(): void {
    clearTimeout(timer)
    timer = undefined
  }

  return { keep, keepSoon, isSafe, settle, stop }
}
