import { onScopeDispose } from 'vue'

/**
 * One reason for all. An error of its own would remember who has cancelled, and with that keep closed pages
 * in memory for as long as the last signal is held.
 */
const REASON = new DOMException('Nobody waits for it any more', 'AbortError')

/**
 * Of several requests only the newest counts:
 *
 *   const latest = useLatest()
 *   async function load() {
 *     const signal = latest.start()
 *     const answer = await request({ signal })
 *     if (signal.aborted) return
 *
 * Starting another, cancelling, and the end of the component or store abort the signal. Handing it to the
 * request as well saves the services the work.
 */
export function useLatest() {
  let running = new AbortController()

  function start(): AbortSignal {
    cancel()
    running = new AbortController()
    return running.signal
  }

  const cancel = () => running.abort(REASON)
  onScopeDispose(cancel, true)

  return { start, cancel }
}
