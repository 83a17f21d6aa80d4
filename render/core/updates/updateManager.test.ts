import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import type { UpdateInfoMessage } from '../../../main/channels'

const box = vi.hoisted(() => ({
  success: vi.fn(),
  alert: vi.fn(async () => {}),
  openMask: vi.fn(),
  closeMask: vi.fn(),
}))
vi.mock('../feedback/toast', () => ({ toast: { success: box.success } }))
vi.mock('element-plus', () => ({
  ElLoading: { service: box.openMask },
  ElMessageBox: { alert: box.alert },
}))

const send = vi.fn()
let report: (message: UpdateInfoMessage) => void
let manager: typeof import('./updateManager')

const release = (version: string) => ({ type: 'update-available' as const, userInfo: { version } })

beforeEach(async () => {
  vi.useFakeTimers()
  vi.resetModules()
  vi.clearAllMocks()
  localStorage.clear()
  box.openMask.mockReturnValue({ close: box.closeMask })
  window.kelvora = {
    process: { platform: 'linux', arch: 'x64' },
    ipcRenderer: {
      send,
      invoke: vi.fn(),
      on: (_, listener) => (report = (m) => listener({}, m as never)),
    },
  }
  setActivePinia(createPinia())
  manager = await import('./updateManager')
})

it('offers a new version, but not one that the user has skipped', () => {
  manager.initUpdateManager()
  report(release('4.1.0'))
  expect(manager.dialogVisible.value).toBe(true)

  manager.skipCurrentVersion('4.1.0')
  vi.runAllTimers()
  report(release('4.1.0'))
  expect(manager.dialogVisible.value).toBe(false)
  report(release('4.2.0'))
  expect(manager.dialogVisible.value).toBe(true)
})

it('offers a closed version again only to a user who asks', () => {
  manager.initUpdateManager()
  report(release('4.1.0'))
  manager.closeUpdateDialog()
  report(release('4.1.0'))
  expect(manager.dialogVisible.value).toBe(false)
  manager.manualCheckForUpdates()
  report(release('4.1.0'))
  expect(manager.dialogVisible.value).toBe(true)
})

it('offers a skipped version to a user who asks', () => {
  localStorage.setItem('skippedVersion', '4.1.0')
  manager.manualCheckForUpdates()
  manager.manualCheckForUpdates()
  expect(box.openMask).toHaveBeenCalledOnce()

  report(release('4.1.0'))
  expect(box.closeMask).toHaveBeenCalledOnce()
  expect(manager.dialogVisible.value).toBe(true)
})

it('tells the outcome only of a check that the user asked for', () => {
  manager.initUpdateManager()
  report({ type: 'update-not-available' })
  report({ type: 'error', error: 'offline' })
  expect(box.success).not.toHaveBeenCalled()
  expect(box.alert).not.toHaveBeenCalled()

  manager.manualCheckForUpdates()
  report({ type: 'update-not-available' })
  expect(box.success).toHaveBeenCalledWith('当前已是最新版本')
  manager.manualCheckForUpdates()
  report({ type: 'error', error: {} as string })
  expect(box.alert).toHaveBeenCalledWith('检查更新失败: 未知错误', '错误', expect.anything())
})

it('remembers which release is being downloaded', () => {
  manager.initUpdateManager()
  report(release('4.1.0'))
  report({ type: 'download-progress' })
  report({ type: 'update-downloaded' })
  expect(manager.updateState.value.userInfo?.version).toBe('4.1.0')
  report({ type: 'update-not-available' })
  expect(manager.updateState.value.userInfo).toBeUndefined()
})

it('forgets the skipped version before it installs', () => {
  localStorage.setItem('skippedVersion', '4.0.9')
  send.mockImplementation(() => expect(localStorage.getItem('skippedVersion')).toBeNull())
  manager.installUpdate()
  expect(send).toHaveBeenCalledWith('app:update-install')
})
