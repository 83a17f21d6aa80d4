import { defineStore } from 'pinia'
import { computed, effectScope, markRaw, ref, shallowRef, type Ref } from 'vue'
import { onUserChange } from '../core/session'
import { useBeginnings } from './beginnings'
import { useRunningAnswer } from './useRunningAnswer'

/** An answer on its way, with the conversation to which it belongs. */
interface Writing {
  /** Empty until the first question has made one. */
  session: Ref<string>
  /** Where that was asked. */
  place?: string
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
  const beginnings = useBeginnings()
  const shown = shallowRef<Writing>()
  const isRunning = computed(() => shown.value?.isRunning.value ?? false)

  /** The conversation whose answer is shown, as soon as its first question has made one. */
  const session = computed(() => shown.value?.session.value ?? '')

  /**
   * `begin` tells the conversation of a first question, as soon as there is one. Whoever comes back to the place of
   * the question finds it.
   */
  async function run(
    session: string,
    rows: Row[],
    work: (signal: AbortSignal, begin: (session: string) => void) => Promise<void>,
    first?: { place: string; question: string },
  ) {
    const answer = effectScope(true).run(useRunningAnswer)!
    const { isRunning } = answer
    const writing: Writing = { session: ref(session), place: first?.place, rows, isRunning, stop }
    function stop() {
      answer.stop()
      writings.delete(writing)
      if (first) beginnings.forget(first.place)
    }
    function begin(begun: string) {
      writing.session.value = begun
      if (first) beginnings.name(first.place, begun)
    }
    writings.add(writing)
    if (first) beginnings.add(first.place, first.question)
    shown.value = writing
    const end = await answer.run((signal) => work(signal, begin))
    if (writings.delete(writing) && first) beginnings.end(first.place)
    return end
  }

  /** Shows another conversation, or what was begun at a place; the result is what is being written there. */
  function turnTo(session: string, place = ''): Row[] {
    shown.value = [...writings].find((writing) =>
      session ? writing.session.value === session : place && writing.place === place,
    )
    return (shown.value?.rows ?? []) as Row[]
  }

  const stop = () => shown.value?.stop()

  return { isRunning, session, run, turnTo, stop }
}
