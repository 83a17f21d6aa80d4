import { buildProgram } from '../scripts/build.mjs'
import { closeBrowser } from '../tests/harness/browser'
import type { Measure } from './measure'

/** Runs every measure and prints its value beside the aim. */
const files = import.meta.glob<Measure | Measure[]>('./*.bench.ts', { import: 'default' })
await buildProgram()
for (const load of Object.values(files)) {
  for (const { name, aim, unit, run } of [await load()].flat()) {
    // What comes next begins in a browser that has done nothing yet.
    const measure = () => run().finally(closeBrowser)
    let value = await measure()
    // The machine may have had something else to do. What is slow is slow again.
    if (value > aim) {
      console.log(`  ${name}: ${value.toFixed(2)} ${unit}, once more …`)
      value = await measure()
    }
    const mark = value <= aim ? '✓' : '✗'
    console.log(`${mark} ${name}: ${value.toFixed(2)} ${unit} (aim: at most ${aim})`)
  }
}
