import type { NavigationGuardReturn, RouteLocationNormalized } from 'vue-router'
import { currentSession } from '../session'
import { featureHooks } from '../startup/featureHooks'

const defaultHomePath = '/home'

/** Makes the guard that every navigation of a page passes. */
export function createGuard() {
  let isFirstNavigation = true

  return async function beforeEachGuard(
    to: RouteLocationNormalized,
    from: RouteLocationNormalized,
  ): Promise<NavigationGuardReturn> {
    const session = currentSession()

    if (isFirstNavigation) {
      isFirstNavigation = false
      await session.restoreFromLocalStorage()
      if (!session.isLoggedIn) {
        console.warn('用户信息获取失败，token可能已失效')
        // Also from the sign-in page itself: what stands behind its address is out of date.
        if (to.meta.requiresAuth || to.path === '/login') return '/login'
      }
    } else if (to.meta.requiresAuth && !session.isLoggedIn) {
      return '/login'
    }

    if (session.isLoggedIn && ['/login', '/loading'].includes(to.path)) return defaultHomePath
    if (leavesWriter(from.path, to.path)) return confirmLeavingWriter()
    return true
  }
}

/** The writer stands at two addresses; going from one to the other leaves nothing. */
function leavesWriter(from: string, to: string): boolean {
  if (from.startsWith('/write')) return !to.startsWith('/write')
  return from.startsWith('/home') && !to.startsWith('/home') && !to.startsWith('/write')
}

async function confirmLeavingWriter(): Promise<boolean> {
  const features = featureHooks()
  return (
    (await features.confirmLeaveWhenSyncing()) &&
    (await features.confirmLeaveWithPendingSuggestions())
  )
}
