import { ref, shallowRef, watchEffect } from 'vue'
import { useLatest } from '../../core/useLatest'

/**
 * A record, read again whenever the props change by which `read` finds it. What is shown stays until the
 * next one is there.
 *
 *   const { record, isLoading, failure, load } = useRecord(() => getWriteRecordById(id))
 */
export function useRecord<Found>(read: () => Promise<Found>) {
  const record = shallowRef<Found>()
  const isLoading = ref(false)
  const failure = ref('')
  const latest = useLatest()

  async function load(): Promise<void> {
    const signal = latest.start()
    isLoading.value = true
    failure.value = ''
    try {
      const found = await read()
      if (!signal.aborted) record.value = found
    } catch (error) {
      if (signal.aborted) return
      console.error('读取历史记录失败:', error)
      failure.value = (error as Error).message
    }
    if (!signal.aborted) isLoading.value = false
  }
  watchEffect(load)

  return { record, isLoading, failure, load }
}
