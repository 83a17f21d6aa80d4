/** Finds any of several patterns, which stand one below the other. */
export const anyOf = ({ raw }: TemplateStringsArray): RegExp =>
  new RegExp(
    raw[0]
      .trim()
      .split(/\s*\n\s*/)
      .join('|'),
    'i',
  )
