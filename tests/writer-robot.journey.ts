/**
 * A robot writes without a pause on a slowed page while everything around it fails, and knows at any time
 * what the document must hold. This short run meets every disturbance once; a long one is
 *
 *   ROBOT_MINUTES=10 npx vitest run --config vitest.journeys.ts tests/writer-robot.journey.ts
 *
 * in a browser and in the program's window at the same time. `ROBOT_DICE=7` gives it other dice. The same
 * dice bring the same steps, though not at the same moments.
 */
import { afterAll, it } from 'vitest'
import { diceFrom } from './dice'
import { openInBrowser, startProgram, stopPrograms } from './harness/program'
import { disturb, shuffledDisturbances } from './robot/disturbances'
import { closePage } from './robot/hands'
import { Robot, type Stage } from './robot/robot'

afterAll(stopPrograms)

const minutes = Number(process.env.ROBOT_MINUTES ?? 0)
const seed = Number(process.env.ROBOT_DICE ?? 22)

async function openBrowser(): Promise<Stage> {
  const opened = await openInBrowser({ isSignedIn: true })
  return {
    settings: opened.settings,
    services: opened.services,
    get page() {
      return opened.page
    },
    signIn: opened.signIn,
    async reopen() {
      await closePage(opened.page)
      return opened.reopen()
    },
  }
}

/** The window takes the program along when it closes. */
async function openWindow(): Promise<Stage> {
  let program = await startProgram()
  await program.signIn()
  return {
    settings: program.settings,
    get page() {
      return program.page
    },
    get services() {
      return program.services
    },
    signIn: () => program.signIn(),
    async reopen() {
      // Leaves the page's question to the program.
      program.page.on('dialog', () => {})
      await closePage(program.page)
      await program.exited
      await program.stop()
      program = await startProgram({ home: program.home })
      return program.page
    },
  }
}

const disturbances = shuffledDisturbances(diceFrom(seed))
const half = disturbances.length / 2
/** The program has one window, so it takes a browser to write in two pages at once. */
const takesBrowser = ([name]: (typeof disturbances)[number]) => name === 'written elsewhere'
const anywhere = disturbances.filter((disturbance) => !takesBrowser(disturbance))
const [met, unmet] = [anywhere.slice(0, half - 1), anywhere.slice(half - 1)]

it.concurrent.each([
  ['a browser', openBrowser, seed, [...disturbances.filter(takesBrowser), ...met, ...unmet]],
  ["the program's window", openWindow, seed + half, [...unmet, ...met]],
] as const)(
  'finds every word once and in its place, in %s',
  async (_place, open, dice, disturbances) => {
    const robot = new Robot(await open(), dice)
    await robot.begin()
    const end = Date.now() + minutes * 60_000
    for (let round = 0; round < half || Date.now() < end; round++) {
      await robot.write(1 + robot.dice(5))
      await disturb(robot, disturbances[round % disturbances.length])
      await robot.check()
    }
  },
  (minutes + 5) * 60_000,
)
