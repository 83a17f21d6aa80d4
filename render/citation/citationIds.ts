/** A citation node names its works by ids; a merged one by lists of them, joined by commas. */

/** The whole numbers of a list; what is no number is left out. */
export function parseIds(ids: unknown): number[] {
  if (typeof ids !== 'string' && typeof ids !== 'number') return []
  return String(ids)
    .split(',')
    .map((id) => Number.parseInt(id, 10))
    .filter(Number.isFinite)
}

export const parseStringIds = (ids: unknown): string[] =>
  String(ids ?? '')
    .split(',')
    .map((id) => id.trim())
    .filter(Boolean)

export const mergeIds = (ids: (number | string)[]): string => ids.join(',')
