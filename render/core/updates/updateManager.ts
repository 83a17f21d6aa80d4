import { ElLoading, ElMessageBox } from 'element-plus'
import { ref, shallowRef } from 'vue'
import type { UpdateInfoMessage } from '../../../main/channels'
import { onAppEvent } from '../bridge/appIpc'
import { isPlainBrowser } from '../bridge/browserBridge'
import { getIpcRenderer } from '../bridge/ipcRenderer'
import { checkForUpdates, installUpdate as sendInstallRequest } from '../bridge/updates'
import { toast } from '../feedback/toast'
import { useSettingStore } from '../settings/settingStore'
import './updateMask.css'

/** The dialog may ask for its reports again only after the start-up's own check has gone out. */
const FIRST_CHECK_DELAY = 2000
/** The closing dialog still fades while this runs. */
const DIALOG_CLOSING_TIME = 300

/** The last report of the update client, with the release that an earlier one named. */
export const updateState = shallowRef<UpdateInfoMessage>({ type: 'update-not-available' })
export const dialogVisible = ref(false)

/** A page checks twice as it starts: an offer closed in between must not come back at once. */
let closedOffer: string | undefined
let isManualChecking = false
let subscribed = false
let checkingMask: { close(): void } | undefined

export function initUpdateManager(): void {
  if (subscribed || !getIpcRenderer()) return
  subscribed = true
  onAppEvent('app:update-info', handleMessage)
  setTimeout(checkForUpdates, FIRST_CHECK_DELAY)
}

/** A check that the user asked for: it always ends in a visible answer. */
export function manualCheckForUpdates(): void {
  if (!getIpcRenderer()) {
    toast.error('无法连接到主进程')
    return
  }
  if (isPlainBrowser) {
    toast.success('当前已是最新版本')
    return
  }
  initUpdateManager()
  if (checkingMask) return

  isManualChecking = true
  checkingMask = ElLoading.service({
    fullscreen: true,
    lock: true,
    text: '正在检查更新...',
    background: 'rgba(0, 0, 0, 0.7)',
    customClass: 'update-check-mask',
  })
  checkForUpdates()
}

export function handleMessage(report: UpdateInfoMessage): void {
  updateState.value = {
    ...report,
    userInfo: report.userInfo ?? (keepsRelease(report) ? updateState.value.userInfo : undefined),
  }
  if (isCheckResult(report)) {
    checkingMask?.close()
    checkingMask = undefined
  }

  if (report.type === 'update-available') offerUpdate(report)
  else if (report.type === 'update-not-available') reportNoUpdate()
  else if (report.type === 'error') reportFailure(report.error)
}

/** The download's own reports do not repeat which release is being downloaded. */
const keepsRelease = ({ type }: UpdateInfoMessage) =>
  type === 'download-progress' || type === 'update-downloaded' || type === 'error'

const isCheckResult = ({ type }: UpdateInfoMessage) =>
  type === 'update-available' || type === 'update-not-available' || type === 'error'

function offerUpdate({ userInfo }: UpdateInfoMessage) {
  if (!isManualChecking && userInfo?.version === useSettingStore().skippedVersion) {
    console.log('Skipping version:', userInfo.version)
    return
  }
  if (userInfo && (isManualChecking || userInfo.version !== closedOffer)) dialogVisible.value = true
}

function reportNoUpdate() {
  if (!isManualChecking) return
  isManualChecking = false
  toast.success('当前已是最新版本')
}

function reportFailure(error: unknown) {
  if (!isManualChecking) return
  isManualChecking = false
  const reason = typeof error === 'string' ? error : (error as Error | undefined)?.message
  // Closing the box is an answer too.
  ElMessageBox.alert(`检查更新失败: ${reason || '未知错误'}`, '错误', {
    confirmButtonText: '确定',
    type: 'error',
    closeOnPressEscape: true,
  }).catch(() => {})
}

export function installUpdate(): void {
  localStorage.removeItem('skippedVersion')
  sendInstallRequest()
}

export function closeUpdateDialog(): void {
  dialogVisible.value = false
  closedOffer = updateState.value.userInfo?.version
  setTimeout(() => (isManualChecking = false), DIALOG_CLOSING_TIME)
}

export function skipCurrentVersion(version: string): void {
  useSettingStore().setSkippedVersion(version)
  closeUpdateDialog()
}
