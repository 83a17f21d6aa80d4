/**
 * A document is open in two windows, and the robot writes now in one and now in the other. A long run is
 *
 *   ROBOT_MINUTES=10 npx vitest run --config vitest.journeys.ts tests/writer-windows.journey.ts
 *
 * `ROBOT_DICE=7` gives it other dice, `ROBOT_DRAFTS=none` a browser without a database, and
 * `ROBOT_DRAFTS=failing` one whose database often fails.
 */
import type { Page, Route } from 'playwright-core'
import { afterAll, expect, it } from 'vitest'
import { diceFrom, pick, type Dice } from './dice'
import { openInBrowser, stopPrograms } from './harness/program'
import {
  closePage,
  textOf,
  waitUntilSafe,
  withFailingDatabase,
  withoutDatabase,
} from './robot/hands'
import { shownText } from './robot/readText'
import { Robot } from './robot/robot'

afterAll(stopPrograms)

const minutes = Number(process.env.ROBOT_MINUTES ?? 0)
const seed = Number(process.env.ROBOT_DICE ?? 36)
const drafts = process.env.ROBOT_DRAFTS
const hasDrafts = drafts !== 'none'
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
  const wordsBefore = wordsOf(before)
  const lost = wordsFromElsewhere.filter((word) => !words.includes(word))
  // Half a word that was taken back, now or earlier, may read like another one.
  const halves = wordsBefore.filter((word) => !words.includes(word))
  const doubled = words.filter(
    (word, place) =>
      words.indexOf(word) !== place &&
      wordsBefore.indexOf(word) === wordsBefore.lastIndexOf(word) &&
      !halves.some((whole) => whole.startsWith(word)),
  )
  const report = [...robot.log.slice(-15), before, written.text].join('\n')
  expect({ lost, doubled }, report).toEqual({ lost: [], doubled: [] })
  robot.log.push('undo')
}

/** The service reads the document at once, and its answer comes late. */
async function slowDown(page: Page, dice: Dice) {
  async function answerLate(route: Route) {
    const response = await route.fetch()
    await page.waitForTimeout(dice(8000))
    await route.fulfill({ response })
  }
  // The services may have stopped, or the page is gone.
  await page.route(/\/api\/documents\/\d+$/, (route) =>
    answerLate(route).catch(() => route.abort().catch(() => {})),
  )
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
        isCareful: drafts === 'failing',
        /** One of the two ends without warning, and the user opens it again. */
        async reopen() {
          await windows[current].close()
          windows[current] = await openWindow()
          return windows[current]
        },
      },
      seed,
    )
    const context = opened.page.context()
    if (!hasDrafts) await context.addInitScript(withoutDatabase)
    if (drafts === 'failing') {
      await context.addInitScript(withFailingDatabase, { failing: 0.1, slow: 0.05 })
    }
    await robot.begin()
    const dice = diceFrom(seed)
    const address = opened.page.url()
    async function openWindow(isSlow = false) {
      const page = await context.newPage()
      if (isSlow) await slowDown(page, dice)
      await page.goto(address)
      return page
    }
    windows.push(opened.page, await openWindow())
    await textOf(windows[1]).waitFor()
    current = 1
    await robot.openWritten()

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
      const fate = dice(12)
      if (fate < 3) {
        robot.log.push('ends')
        await robot.reopen()
      } else if (fate === 3) {
        robot.log.push('both end, and the other one opens slowly')
        // Nothing else keeps what is not saved yet.
        if (!hasDrafts) await robot.check()
        for (const window of windows) {
          if (drafts === 'failing') await waitUntilSafe(window)
          await closePage(window)
        }
        windows[1 - current] = await openWindow(true)
        await robot.reopen()
      }
      await robot.page.bringToFront()
      await robot.waitForScreen()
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
