/** Ends the waiting when the time is up, not the work: what comes later still counts. */
export function atMost<T>(milliseconds: number, work: Promise<T>): Promise<T | undefined> {
  return Promise.race([
    work,
    new Promise<undefined>((resolve) => setTimeout(resolve, milliseconds, undefined)),
  ])
}

/** As `atMost`, for work whose answer is needed: it fails when the time is up. */
export function inTime<T>(milliseconds: number, work: Promise<T>): Promise<T> {
  return Promise.race([
    work,
    new Promise<never>((_resolve, reject) => {
      setTimeout(() => reject(new Error(`No answer in ${milliseconds} ms`)), milliseconds)
    }),
  ])
}
