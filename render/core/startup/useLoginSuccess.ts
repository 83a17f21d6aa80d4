import { nextTick } from 'vue'
import type { Router } from 'vue-router'
import { notifyLoginSuccess } from '../bridge/appIpc'
import { useCommon } from '../bridge/useCommon'
import { initializeDatabase } from '../database/databaseHolder'
import { currentSession, type UserInfo } from '../session'
import { atMost } from './atMost'
import { featureHooks } from './featureHooks'
import { whenIdle } from './whenIdle'

interface SignIn {
  token: string
  router: Pick<Router, 'push'>
  /** Keeps the sign-in across restarts. */
  saveToLocal?: boolean
}

/** Milliseconds. A list that a service keeps to itself must not keep the user out. */
const LIST_PATIENCE = 5000

export function useLoginSuccess() {
  const { createUserFolder } = useCommon()

  /** Completes every sign-in, whichever way the token came. Fails with a message for the user. */
  async function handleLoginSuccess({ token, router, saveToLocal = true }: SignIn): Promise<void> {
    const session = currentSession()
    session.setToken(token, saveToLocal)
    const tokenLength = token.length
    console.log('[auth-callback] token已写入，开始刷新用户信息:', { tokenLength, saveToLocal })

    // The service may refuse the sign-in while its data loads, or another one take its place.
    const stillHolds = () => session.token === token
    try {
      await loadUserData(await session.refreshUserInfo(), stillHolds)
      if (stillHolds()) {
        createUserFolder()
        void whenIdle(() => featureHooks().sendUnsentAnnotations())
        await atMost(LIST_PATIENCE, featureHooks().loadCitationStyles())
      }
      if (!stillHolds()) throw new Error('登录已失效，请重新登录')
    } catch (error) {
      // A newer sign-in completes itself; the user need not hear of the older one.
      if (session.isLoggedIn && !stillHolds()) return
      throw error
    }

    await router.push('/')
    await nextTick()
    notifyLoginSuccess()
  }

  return { handleLoginSuccess }
}

async function loadUserData({ id }: UserInfo, stillHolds: () => boolean) {
  try {
    void featureHooks().loadTranslateDictConfig()
    await atMost(LIST_PATIENCE, featureHooks().loadDocuments())
    if (!stillHolds()) return
    await initializeDatabase(id)
    console.log('数据库服务已恢复初始化，用户ID:', id)
  } catch (error) {
    console.error('恢复数据库服务失败:', error)
  }
}
