import { buildProgram } from '../scripts/build.mjs'
import { closeBrowser } from '../tests/harness/browser'
import type { Measure } from './measure'

/** Runs every measure and prints its value beside the aim. */
const files = import.meta.glob<Measure | Measure[]>('./*.bench.ts', { import: 'default' })
await buildProgram()
for (const load of Object.values(files)) {
  for (const { name, aim, unit, run } of [await load()].flat()) {
    const value = await run()
    // The next one begins in a browser that has done nothing yet.
    await closeBrowser()
    const mark = value <= aim ? '✓' : '✗'
    console.log(`${mark} ${name}: ${value.toFixed(2)} ${unit} (aim: at most ${aim})`)
  }
}
