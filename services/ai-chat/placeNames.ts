const LETTERS = 'ABCDEFGHIJKLMNOPQRSTUVWXYZ'

/** The countries in both languages, as the system knows them. */
const countries = ['en', 'zh'].flatMap((language) => {
  const names = new Intl.DisplayNames(language, { type: 'region', fallback: 'none' })
  return Array.from(LETTERS, (first) =>
    Array.from(LETTERS, (second) => names.of(first + second) ?? []).flat(),
  ).flat()
})

/** Finds a country in a sentence. */
export const countryPattern = countries
  .filter((name) => /^[\p{L} ]{2,}$/u.test(name))
  .map((name) => (/^[A-Z]/.test(name) ? String.raw`\b${name}\b` : name))
  .join('|')
