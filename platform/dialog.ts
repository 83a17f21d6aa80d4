import { basename } from 'node:path'
import { BrowserWindow } from './browserWindow'

export interface SaveDialogOptions {
  /** Its name is suggested; the folder is that of the last file. */
  defaultPath?: string
  filters?: { name: string; extensions: string[] }[]
}

export const dialog = {
  /**
   * Asks the user where to save a file, with the system's own dialog. Fails with a text for the user when
   * nobody may write there.
   */
  async showSaveDialog({
    defaultPath = '',
    filters = [],
  }: SaveDialogOptions): Promise<{ canceled: boolean; filePath: string }> {
    const window = BrowserWindow.getFocusedWindow() ?? BrowserWindow.getAllWindows()[0]
    if (!window) throw new Error('Saving needs an open window')
    const name = basename(defaultPath)
    const endings = filters[0]?.extensions.map((extension) => `.${extension}`) ?? []
    const isComplete = !endings[0] || endings.some((ending) => name.endsWith(ending))
    const filePath = await window.webContents.askForSavePath(isComplete ? name : name + endings[0])
    return { canceled: !filePath, filePath }
  },
}
