import { flushPromises } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { getJob, getPlan } from '../researchRequests'
import { usePlan } from './usePlan'

vi.mock('../researchRequests')
const replace = vi.hoisted(() => vi.fn())
vi.mock('vue-router', () => ({ useRouter: () => ({ replace }) }))

const draft = { code: 0, data: { scope: {}, subQuestions: [] } }
const workspace = { name: 'deep-research-workspace', params: { jobNo: 'J' } }

beforeEach(() => {
  vi.useFakeTimers()
  replace.mockClear()
})
afterEach(() => vi.useRealTimers())

/** Opens the page of a job; a function that is given as answer is called for it. */
function open(status: string, ...plans: unknown[]) {
  vi.mocked(getJob).mockResolvedValue({ data: { status, template: 't' } } as never)
  vi.mocked(getPlan).mockReset()
  for (const plan of plans) vi.mocked(getPlan).mockResolvedValueOnce(plan as never)
  const scope = effectScope()
  return { scope, ...scope.run(() => usePlan('J'))! }
}

it('asks again until the plan is drafted', async () => {
  const { plan } = open('PLANNING', { code: 404 }, draft)
  await vi.advanceTimersByTimeAsync(2400)
  expect(plan.value).toBeUndefined()
  await vi.advanceTimersByTimeAsync(100)
  expect(plan.value).toEqual(draft.data)
  await vi.advanceTimersByTimeAsync(9000)
  expect(getPlan).toHaveBeenCalledTimes(2)
})

it.each([
  ['a job that has ended', 'FAILED', undefined],
  ['a confirmed plan', 'RUNNING', { code: 0, data: { ...draft.data, confirmed: true } }],
])('leads on from %s to the workspace', async (_, status, answer) => {
  open(status, answer)
  await flushPromises()
  expect(replace).toHaveBeenCalledWith(workspace)
})

it.each([
  [{ code: 5, msg: '' }, '请求失败'],
  [{ code: 0, data: null }, '服务返回的研究计划不完整'],
  [{ code: 0, data: { scope: {} } }, '服务返回的研究计划不完整'],
])('tells that %j is no plan', async (answer, message) => {
  const { error } = open('WAITING_CONFIRM', answer)
  await flushPromises()
  expect(error.value).toBe(message)
})

it('asks again when the user wants it after a failure', async () => {
  const { plan, error, retry } = open('PLANNING', { code: 5, msg: '忙' }, draft)
  await flushPromises()
  void retry()
  await flushPromises()
  expect([error.value, plan.value]).toEqual(['', draft.data])
})

it('takes nobody to the workspace who has left', async () => {
  const { scope } = open('FAILED')
  scope.stop()
  await flushPromises()
  expect(replace).not.toHaveBeenCalled()
})
