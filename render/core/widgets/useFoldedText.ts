import { onMounted, onUnmounted, ref, type Ref } from 'vue'
import './foldedText.css'

/** For a long text of which only the first lines show until the user unfolds it. */
export function useFoldedText(text: Readonly<Ref<HTMLElement | null>>, isLong = true) {
  const isExpanded = ref(false)
  /** In a wide window many a long text fits into the lines of a folded one. */
  const isCut = ref(isLong)
  let observer: ResizeObserver | undefined

  function measure() {
    const { scrollHeight, clientHeight } = text.value!
    if (!isExpanded.value) isCut.value = scrollHeight > clientHeight
  }

  onMounted(() => {
    if (!isLong || !text.value) return
    observer = new ResizeObserver(measure)
    observer.observe(text.value)
  })
  onUnmounted(() => observer?.disconnect())

  return { isExpanded, isCut }
}
