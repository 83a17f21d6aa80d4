import { nextTick, ref, shallowRef, watchEffect } from 'vue'
import { useLatest } from './useLatest'

/**
 * A computed value that takes time. It is worked out anew whenever something changes that `compute` reads
 * before it first waits; until then the one before stands.
 */
export function computedLater<Value>(
  compute: (signal: AbortSignal) => Promise<Value>,
  first: Value,
) {
  const value = shallowRef(first)
  const isPending = ref(false)
  const latest = useLatest()
  let computing: Promise<void>

  watchEffect(() => {
    computing = update(latest.start())
  })

  async function update(signal: AbortSignal) {
    isPending.value = true
    const computed = await compute(signal)
    if (signal.aborted) return
    value.value = computed
    isPending.value = false
  }

  /** The value in which all changes count that were made until now. */
  async function settled(): Promise<Value> {
    await nextTick()
    while (isPending.value) await computing
    return value.value
  }

  return { value, isPending, settled }
}
