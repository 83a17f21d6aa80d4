import { nextTick } from 'vue'
import { wantsRest } from '../core/widgets/motion'
import './morph.css'

/**
 * Changes the page so that the card on it grows into the one that takes its place, and the rest fades.
 * The classes `morph-page`, `morph-card` and `morph-dot` say what is what. Raises what the change raises.
 */
export async function withMorph(change: () => unknown): Promise<void> {
  if (!document.startViewTransition || wantsRest()) {
    await change()
    return
  }
  const transition = document.startViewTransition(async () => {
    await change()
    await nextTick()
  })
  // Without a visible window there is nothing to animate; the change takes place all the same.
  transition.ready.catch(() => {})
  await Promise.all([transition.updateCallbackDone, transition.finished])
}
