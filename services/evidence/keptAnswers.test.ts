import { afterEach, expect, it, vi } from 'vitest'
import { keptAnswers } from './keptAnswers'

afterEach(() => void vi.useRealTimers())

it('stores an answer while it grows, also after a full disk, and no longer than that', () => {
  vi.useFakeTimers()
  const report = vi.spyOn(console, 'error').mockReturnValue()
  const closing = new AbortController()
  const begin = keptAnswers({ inBackground: (work) => work(closing.signal) })
  const keep = vi.fn().mockImplementationOnce(() => {
    throw new Error('full')
  })
  const end = begin(keep)
  vi.advanceTimersByTime(1200)
  expect(keep).toHaveBeenCalledTimes(2)
  expect(report).toHaveBeenCalledOnce()
  end()
  begin(keep)
  closing.abort()
  vi.advanceTimersByTime(5000)
  expect(keep).toHaveBeenCalledTimes(4)
})
