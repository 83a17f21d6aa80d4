/** Reads a list of words that belong together: "child,children; foot,feet". */
export const wordGroupsIn = (list: string): string[][] =>
  list
    .trim()
    .split(/;\s*|\n/)
    .map((group) => group.split(','))
