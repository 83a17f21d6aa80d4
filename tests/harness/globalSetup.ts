import { buildProgram } from '../../scripts/build.mjs'
import { writeSampleData } from './sampleData'

/** Runs once before all journeys. */
export default async function prepare() {
  await buildProgram()
  return writeSampleData()
}
