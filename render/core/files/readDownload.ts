/** The file that a service answers. The engine's own words for a broken connection tell a user nothing. */
export const readDownload = (answer: Response): Promise<Blob> =>
  answer.blob().catch(() => {
    throw new Error('文件下载中断，请稍后重试')
  })
