/**
 * A document is open in two windows, and the robot writes now in one and now in the other. A long run is
 *
 *   ROBOT_MINUTES=10 npx vitest run --config vitest.journeys.ts tests/writer-windows.journey.ts
 */
import type { Page } from 'playwright-core'
import { afterAll, expect, it } from 'vitest'
import { diceFrom, pick } from './dice'
import { openInBrowser, stopPrograms } from './harness/program'
import { textOf } from './robot/hands'
import { shownText } from './robot/readText'
import { Robot } from './robot/robot'

afterAll(stopPrograms)

const minutes = Number(process.env.ROBOT_MINUTES ?? 0)
const seed = Number(process.env.ROBOT_DICE ?? 36)
const ROUNDS = 12

/** Undo takes back only what was written in this window, whatever the other one has added since. */
async function undo(robot: Robot, wordsFromElsewhere: string[]) {
  const { page, written, dice } = robot
  if (!written.words.length) return
  await textOf(page).focus()
  for (let count = 1 + dice(4); count; count--) await page.keyboard.press('Control+Z')
  const before = written.text
  written.reopen(await shownText(page))
  const words = wordsOf(written.text)
  const lost = wordsFromElsewhere.filter((word) => !words.includes(word))
  // Half a word that was taken back may read like another one.
  const halves = wordsOf(before).filter((word) => !words.includes(word))
  const doubled = words.filter(
    (word, place) =>
      words.indexOf(word) !== place && !halves.some((whole) => whole.startsWith(word)),
  )
  const report = [...robot.log.slice(-15), before, written.text].join('\n')
  expect({ lost, doubled }, report).toEqual({ lost: [], doubled: [] })
  robot.log.push('undo')
}

/** Also those that were joined. */
const wordsOf = (text: string): string[] => text.match(/[A-Z][a-z]+/g) ?? []

it(
  'keeps every word once while two windows take turns',
  async () => {
    const opened = await openInBrowser()
    await opened.signIn()
    const windows: Page[] = []
    let current = 0
    const robot = new Robot(
      {
        settings: opened.settings,
        services: opened.services,
        get page() {
          return windows[current] ?? opened.page
        },
        signIn: opened.signIn,
        /** One of the two ends without warning, and the user opens it again. */
        async reopen() {
          const address = windows[current].url()
          await windows[current].close()
          windows[current] = await opened.page.context().newPage()
          await windows[current].goto(address)
          return windows[current]
        },
      },
      seed,
    )
    await robot.begin()
    windows.push(opened.page, await opened.page.context().newPage())
    await windows[1].goto(opened.page.url())
    await textOf(windows[1]).waitFor()
    current = 1
    await robot.openWritten()

    const dice = diceFrom(seed)
    /** The words that came into the document while each window was not written in. */
    const foreign: string[][] = [[], []]
    const end = Date.now() + minutes * 60_000
    for (let round = 0; round < ROUNDS || Date.now() < end; round++) {
      const before = robot.written.text
      robot.isDisturbed = !dice(4)
      if (robot.isDisturbed) await opened.services.stop()
      await robot.write(1 + dice(4))
      await opened.services.start()
      robot.isDisturbed = false
      foreign[1 - current] = wordsOf(robot.written.text).filter((word) => !before.includes(word))

      current = 1 - current
      robot.log.push(`--- window ${current}`)
      if (!dice(5)) {
        robot.log.push('ends')
        await robot.reopen()
      }
      await robot.page.bringToFront()
      const turnedAt = Date.now()
      await robot.waitForScreen()
      console.log('LATENCY', Date.now() - turnedAt)
      robot.written.reopen()
      if (!dice(3)) await undo(robot, foreign[current])
      // Each window has a past of its own.
      robot.written.canUndo = false
      if (!dice(3)) await robot.check()
    }
    for (const window of pick(dice, [
      [0, 1],
      [1, 0],
    ])) {
      current = window
      await robot.waitForScreen()
      await robot.check()
    }
  },
  (minutes + 3) * 60_000,
)
