import { ref, watchPostEffect } from 'vue'
import { glide } from './motion'

/** A section counts as reached a little before its heading touches the top of the window. */
const REACHED_BELOW_TOP = 150

/** Which section of a scrolling page is being read. Sections are known by the ids of their elements. */
export function useSectionInView(ids: () => string[], findScroller: () => Element | null) {
  const activeId = ref('')

  function findActive(): void {
    const present = ids().flatMap((id) => {
      const element = document.getElementById(id)
      return element ? [{ id, top: element.getBoundingClientRect().top }] : []
    })
    if (!present.length) return
    const reached = present.findLast(({ top }) => top <= REACHED_BELOW_TOP)
    activeId.value = (reached ?? present[0]).id
  }

  const scrollTo = (id: string) =>
    document.getElementById(id)?.scrollIntoView({ behavior: glide() })

  // Once what is shown is drawn, and again when there are other sections.
  watchPostEffect((onCleanup) => {
    const scroller = findScroller()
    scroller?.addEventListener('scroll', findActive, { passive: true })
    onCleanup(() => scroller?.removeEventListener('scroll', findActive))
    findActive()
  })

  return { activeId, scrollTo }
}
