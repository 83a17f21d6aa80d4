/** A list without the lines above it, which say where it comes from. */
export const listIn = (file: string): string => file.slice(file.indexOf('\n\n')).trim()
