/** Until it is let go. */
export function followPointer(follow: (move: PointerEvent) => void, end: () => void): void {
  const ending = new AbortController()
  const { signal } = ending
  window.addEventListener('pointermove', follow, { signal })
  for (const letGo of ['pointerup', 'pointercancel']) {
    // The click that follows belongs to the drag.
    window.addEventListener(letGo, () => (ending.abort(), setTimeout(end)), { signal })
  }
}
