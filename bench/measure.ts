/**
 * One thing that must stay fast. Each file of this folder that ends in `.bench.ts` exports one or several
 * as its default, and `npm run bench` runs them all, one after the other. A ratio compares two things that were
 * measured side by side in the same run, so that it says the same on every machine.
 */
export interface Measure {
  name: string
  /** What the value should not exceed. */
  aim: number
  unit: 'times' | 'KB'
  run(): Promise<number>
}

export function median(values: number[]): number {
  return values.toSorted((one, other) => one - other)[Math.floor(values.length / 2)]
}
