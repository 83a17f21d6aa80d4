import { ElMessageBox } from 'element-plus'

export interface Question {
  title: string
  text: string
  /** The button that goes ahead. */
  confirm: string
  /** Marks what cannot be taken back. */
  isDanger?: boolean
  /** Comes while the user may be typing: their next key answers nothing. */
  isUnexpected?: boolean
}

/** Asks before something is done; false when the user cancels or closes the question. */
export async function askToConfirm({
  title,
  text,
  confirm,
  isDanger,
  isUnexpected,
}: Question): Promise<boolean> {
  try {
    await ElMessageBox.confirm(text, title, {
      type: 'warning',
      confirmButtonText: confirm,
      cancelButtonText: '取消',
      confirmButtonType: isDanger ? 'danger' : 'primary',
      autofocus: !isUnexpected,
    })
    return true
  } catch {
    return false
  }
}
