import { ElMessageBox } from 'element-plus'
import { useWriterStore } from '../writerStore'

/** Milliseconds for the last save before the user is asked; a service that hangs keeps nobody in. */
const PATIENCE = 3000

/**
 * Saves what the open document still has. True when another page or document may take its place: all is
 * saved, or the user leaves all the same.
 */
export async function confirmLeaveWhenSyncing(): Promise<boolean> {
  const writer = useWriterStore()
  const isSaved = !writer.isSyncing && (await atMost(PATIENCE, writer.saveOpenDocument()))
  return isSaved || askToLeaveUnsynced()
}

const atMost = (milliseconds: number, saving: Promise<boolean>): Promise<boolean> =>
  Promise.race([
    saving,
    new Promise<boolean>((resolve) => setTimeout(resolve, milliseconds, false)),
  ])

async function askToLeaveUnsynced(): Promise<boolean> {
  try {
    await ElMessageBox.confirm('你有未同步的内容，现在离开可能会丢失。', '是否离开当前页面？', {
      confirmButtonText: '离开',
      cancelButtonText: '取消',
      type: 'warning',
    })
    return true
  } catch {
    return false
  }
}
