import { expect, it } from 'vitest'
import { fewAtATime } from './fewAtATime'

it('sends some while others wait, and tells of a failure when nothing is on its way any more', async () => {
  let [running, most, done] = [0, 0, 0]
  const send = async (item: number) => {
    most = Math.max(most, ++running)
    await new Promise((resolve) => setTimeout(resolve, item % 3))
    running--
    if (item === 4) throw new Error('refused')
    done++
  }
  const items = Array.from({ length: 50 }, (_, index) => index)
  await expect(fewAtATime(items, send)).rejects.toThrow('refused')
  expect({ running, most, done }).toEqual({ running: 0, most: 6, done: 49 })
})
