/** Calls back when the process that started us has ended, also where it did so before we could listen. */
export function onParentEnd(end: () => void): void {
  process.once('disconnect', end)
  if (process.send && !process.connected) end()
}
