// Plain JavaScript: the commands need it before any packages are installed.

/** What keeps the program from starting and whoever starts it can mend, in words for them. */
export class StartFailure extends Error {}

/**
 * Whether a port could not be had because another program listens there, or because Windows keeps it: that
 * reserves whole ranges, others after each start.
 * @param {NodeJS.ErrnoException} error
 */
export function isPortTaken({ code }) {
  return code === 'EADDRINUSE' || code === 'EACCES'
}

/**
 * What to print of an error: its place in the code helps only where nobody has foreseen it.
 * @param {unknown} error
 */
export function startFailureText(error) {
  return error instanceof StartFailure ? error.message : error
}

/**
 * @param {unknown} error
 * @returns {never}
 */
export function endWith(error) {
  console.error(startFailureText(error))
  process.exit(1)
}
