import { flushPromises } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope, ref } from 'vue'
import * as translation from '../../core/text/translateTexts'
import * as requests from '../../entries/entryRequests'
import { openAccessOf } from './openAccess'
import { useResultDetail } from './useResultDetail'

vi.mock('../../entries/entryRequests', { spy: true })
const thisYear = new Date().getFullYear()
const ranks = [{ category: '医学', zone: '1' }]
const doc = (title: string, year: number) => ({
  ...{ title, origin: 'Nature', out_id: `https://doi.org/10.1000/${title}` },
  ext: JSON.stringify({ pub_year: year }),
})

beforeEach(() => {
  vi.mocked(requests.getCrossRefInfo).mockImplementation(async (doi) => {
    return { code: 0, msg: '', data: { cited_count: doi.length } }
  })
  vi.mocked(requests.getImpactFactor).mockReset()
  vi.mocked(requests.getImpactFactor).mockImplementation(async ([{ year }]) => {
    const cas_small_class = year === thisYear ? ranks : []
    const journal = { impact_factor: year!, jcr_zone: 'Q1', cas_big_class: ranks, cas_small_class }
    return { code: 0, msg: '', data: [journal] }
  })
})

it("asks for this year's ranks where those of the article's year are incomplete", async () => {
  const shown = ref(doc('Old', 2019))
  const { journal } = effectScope().run(() => useResultDetail(() => shown.value))!
  await flushPromises()
  expect(journal.value?.impact_factor).toBe(thisYear)
  expect(requests.getImpactFactor).toHaveBeenCalledTimes(2)
  shown.value = doc('New', thisYear)
  await flushPromises()
  expect(requests.getImpactFactor).toHaveBeenCalledTimes(3)
})

it('drops what comes late for a result that is no longer shown', async () => {
  const answers: (() => void)[] = []
  vi.spyOn(translation, 'translateTexts').mockImplementation(
    ([{ text }]) => new Promise((resolve) => answers.push(() => resolve({ title: `译 ${text}` }))),
  )
  const shown = ref(doc('First', 2020))
  const { translatedTitle, citedCount } = effectScope().run(() =>
    useResultDetail(() => shown.value),
  )!
  shown.value = doc('Second', 2020)
  await flushPromises()
  answers[1]()
  answers[0]()
  await flushPromises()
  expect([translatedTitle.value, citedCount.value]).toEqual(['译 Second', '10.1000/Second'.length])
})

it.each([
  [{ open_access: { is_oa: true, oa_url: 'https://a.org/' } }, [], 'https://a.org/'],
  [{ open_access_url: 'https://b.org/' }, [], 'https://b.org/'],
  [{ openAccess: 1 }, [], ''],
  [{}, ['Gold OA'], ''],
  [{ open_access: { is_oa: false, oa_url: '', oa_status: 'closed' } }, ['coastal road'], undefined],
])('reads open access from %j and %j', (ext, tags, address) => {
  expect(openAccessOf({ ext: JSON.stringify(ext), tags })?.oa_url).toBe(address)
})
