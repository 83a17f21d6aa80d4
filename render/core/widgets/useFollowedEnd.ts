import type { Ref } from 'vue'

/**
 * Keeps the end of something that grows in sight, until the user scrolls away from it: further than so many
 * pixels.
 */
export function useFollowedEnd(scroller: Readonly<Ref<HTMLElement | null>>, slack = 80) {
  let isFollowed = true
  let lastTop = 0

  /** For `scroll` and `scrollend`. On the way down to what is new the end may be far for a moment. */
  function onScroll({ target, type }: Event): void {
    const { scrollHeight, scrollTop, clientHeight } = target as HTMLElement
    const left = scrollHeight - scrollTop - clientHeight
    // Only the user scrolls up, and while they do nothing holds them back.
    const isGoingUp = type === 'scroll' && scrollTop < lastTop
    if (left < (isGoingUp ? 1 : slack)) isFollowed = true
    else if (isGoingUp) isFollowed = false
    lastTop = scrollTop
  }

  /** To be called when something new stands at the end. */
  function follow(behavior: ScrollBehavior = 'auto'): void {
    if (!isFollowed || !scroller.value) return
    const { scrollHeight, scrollTop, clientHeight } = scroller.value
    // What comes fast would run away from a slow movement.
    const isFar = scrollHeight - scrollTop > 1.5 * clientHeight
    scroller.value.scrollTo({ top: scrollHeight, behavior: isFar ? 'instant' : behavior })
  }

  /** To be called when it is whole. Whoever has followed it until then begins to read. */
  function showBeginning(): void {
    if (isFollowed) scroller.value?.scrollTo({ top: 0 })
  }

  return { onScroll, follow, showBeginning }
}
