/**
 * The robot writes in a browser of whose database every tenth writing fails and every twentieth takes five
 * seconds. It leaves a page only when that says that nothing would be lost. A long run is
 *
 *   ROBOT_MINUTES=10 npx vitest run --config vitest.journeys.ts tests/writer-storage-robot.journey.ts
 */
import { afterAll, it } from 'vitest'
import { diceFrom } from './dice'
import { stopPrograms } from './harness/program'
import { shuffledDisturbances } from './robot/disturbances'
import { openBrowser } from './robot/stages'
import { robotTimeout, seed, writeThrough } from './robot/writeThrough'

afterAll(stopPrograms)

/** Those that take the page away, or what it saves to. */
const isEnding = ([name]: [string, unknown]) => /ends|crashes|stop|suffer/.test(name)

it(
  'loses no word where the page has said that it is safe',
  async () => {
    const endings = shuffledDisturbances(diceFrom(seed)).filter(isEnding)
    await writeThrough(await openBrowser(true), seed, endings, endings.length)
  },
  robotTimeout,
)
