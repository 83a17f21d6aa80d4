import { beforeAll, expect, it } from 'vitest'
import { EXAMPLES } from '../../render/deep-research/ask/examples'
import { sampleDatabase } from '../../tests/harness/sampleData'
import { makeSettings } from '../../tests/harness/settings'
import { readConversation } from '../question/conversation'
import { Database } from '../frame/database'
import { Literature } from './literature'
import { noLimits } from './scope'

let literature: Literature
beforeAll(async () => {
  const db = new Database(sampleDatabase())
  literature = new Literature({ db, settings: (await makeSettings()).settings })
})

it('has several works on every question that the page offers', () => {
  const inVain = EXAMPLES.filter(
    (question) => literature.search(readConversation([question]), noLimits).works.length < 3,
  )
  expect(inVain).toEqual([])
})
