const STEPS = 6

/**
 * Calls `end` when the time is up; the result calls it off. A machine that slept finds every timer at its end
 * when it wakes, before any answer: so the time passes in steps, of which a sleep costs no more than one.
 */
export function afterAwake(milliseconds: number, end: () => void): () => void {
  const step = milliseconds / STEPS
  let timer: ReturnType<typeof setTimeout>
  const wait = (left: number) => {
    timer = setTimeout(() => (left > step ? wait(left - step) : end()), step)
  }
  wait(milliseconds)
  return () => clearTimeout(timer)
}

/** Ends the waiting when the time is up, not the work: what comes later still counts. */
export function atMost<T>(milliseconds: number, work: Promise<T>): Promise<T | undefined> {
  return Promise.race([
    work,
    new Promise<undefined>((resolve) => afterAwake(milliseconds, () => resolve(undefined))),
  ])
}

/** As `atMost`, for work whose answer is needed: it fails when the time is up. */
export function inTime<T>(milliseconds: number, work: Promise<T>): Promise<T> {
  return Promise.race([
    work,
    new Promise<never>((_resolve, reject) => {
      afterAwake(milliseconds, () => reject(new Error(`No answer in ${milliseconds} ms`)))
    }),
  ])
}
