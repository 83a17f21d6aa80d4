import { dialog } from '../../platform/dialog'
import { errorText } from '../errorText'
import { handle } from '../messages'
import { writeWhole } from './writeWhole'

/** Lets pages save a file where the user wants it. */
export function handleSavedFiles(): void {
  handle('show-save-dialog', async (_event, options) => {
    const { canceled, filePath } = await dialog.showSaveDialog(options)
    return canceled ? '' : filePath
  })

  handle('save-arraybuffer-to-file', async (_event, { filePath, data }) => {
    try {
      await writeWhole(filePath, data)
      return { success: true, message: '文件保存成功' }
    } catch (error) {
      return { success: false, message: errorText(error) }
    }
  })
}
