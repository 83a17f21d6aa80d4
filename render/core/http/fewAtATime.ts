/** More than a browser carries out together anyway would only keep the page busy, and thousands it refuses. */
const AT_ONCE = 6

/**
 * Sends a request for each item, a few at a time. One that fails is told when the others have ended; where all
 * fail, no more than those few are tried.
 */
export async function fewAtATime<Item>(
  items: Item[],
  send: (item: Item) => Promise<unknown>,
): Promise<void> {
  const waiting = items.values()
  const workOff = async () => {
    for (const item of waiting) await send(item)
  }
  const ends = await Promise.allSettled(Array.from({ length: AT_ONCE }, workOff))
  const failure = ends.find((end) => end.status === 'rejected')
  if (failure) throw failure.reason
}
