import { defineStore } from 'pinia'
import { computed, effectScope, markRaw, shallowRef, type Ref } from 'vue'
import { onUserChange } from '../core/session'
import { useRunningAnswer } from './useRunningAnswer'

/** An answer on its way, with the conversation to which it belongs. */
interface Writing {
  /** Empty until the first question has made one. */
  session: string
  /** What the conversation shows of it, newest first. */
  rows: object[]
  isRunning: Ref<boolean>
  stop: () => void
}

const useWritings = defineStore('writings', () => {
  // Not reactive: whoever asked a reactive set for a writing would keep that for ever.
  const writings = markRaw(new Set<Writing>())
  onUserChange(() => writings.forEach(({ stop }) => stop()))
  return { writings }
})

/**
 * Like `useRunningAnswer`, for a page that shows one conversation at a time. An answer belongs to its
 * conversation: it goes on while the user looks at another one, or at another page, and whoever comes back
 * finds it as far as it is.
 */
export function useLastingAnswer<Row extends object>() {
  const { writings } = useWritings()
  const shown = shallowRef<Writing>()
  const isRunning = computed(() => shown.value?.isRunning.value ?? false)

  /** `begin` tells the conversation of a first question, as soon as there is one. */
  async function run(
    session: string,
    rows: Row[],
    work: (signal: AbortSignal, begin: (session: string) => void) => Promise<void>,
  ) {
    const answer = effectScope(true).run(useRunningAnswer)!
    const writing: Writing = { session, rows, isRunning: answer.isRunning, stop }
    function stop() {
      answer.stop()
      writings.delete(writing)
    }
    writings.add(writing)
    shown.value = writing
    const end = await answer.run((signal) => work(signal, (begun) => (writing.session = begun)))
    writings.delete(writing)
    return end
  }

  /** Shows another conversation; the result is what is being written in that. */
  function turnTo(session: string): Row[] {
    shown.value = [...writings].find((writing) => session && writing.session === session)
    return (shown.value?.rows ?? []) as Row[]
  }

  const stop = () => shown.value?.stop()

  return { isRunning, run, turnTo, stop }
}
