import { onMounted, onUnmounted } from 'vue'
import { useUserStore } from './userStore'

/**
 * Fetches the signed-in user for a page that shows them, and again whenever the window is returned to: name,
 * picture and phone are changed in the browser.
 */
export function useFreshUser(): void {
  const user = useUserStore()
  const refresh = () => void user.fetchUserInfo()
  onMounted(() => {
    refresh()
    window.addEventListener('focus', refresh)
  })
  onUnmounted(() => window.removeEventListener('focus', refresh))
}
