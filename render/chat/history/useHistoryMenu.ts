import { computed, ref, shallowRef, watch } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import { activeKey, groupsAround, readHistoryMenu, type HistoryMenuItem } from './historyMenu'

const SETTINGS = '/settings/history-v3'

/** The records as a tree, and the way to each. They never change, so they are read once. */
export function useHistoryMenu() {
  const route = useRoute()
  const router = useRouter()

  const menuData = shallowRef<HistoryMenuItem[]>()
  const openGroups = ref(new Set(['ai-chat', 'outline-report', 'writer-assist']))
  const activeMenu = computed(() => activeKey(route))
  /** No conversation is chosen yet. */
  const isAtEntrance = computed(() => route.meta.mode === 'free' && !route.params.id)

  watch([menuData, activeMenu], ([items = [], key]) => {
    for (const group of groupsAround(key, items)) openGroups.value.add(group)
  })

  function toggle({ key }: HistoryMenuItem): void {
    if (!openGroups.value.delete(key)) openGroups.value.add(key)
  }

  const isInSettings = () => route.path.startsWith(SETTINGS)

  /** In the settings the page behind them stays one step back. */
  function open(item: HistoryMenuItem, replace = isInSettings()): void {
    if (!item.route) return
    const name = `${isInSettings() ? 'settings-' : ''}${item.route.name}`
    void router.push({ ...item.route, name, replace })
  }

  // The entrance leads on to the newest conversation, where there is one.
  watch([menuData, isAtEntrance], ([items, isThere]) => {
    const newestChat = items?.[0].children?.[0].children?.[0]
    if (isThere && newestChat) open(newestChat, true)
  })

  void readHistoryMenu().then((items) => (menuData.value = items))

  return { menuData, openGroups, activeMenu, isAtEntrance, toggle, open }
}
