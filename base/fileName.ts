/** In Windows the names of devices, whatever their ending. */
const deviceName = /^(con|prn|aux|nul|com\d|lpt\d)(?=\s*(\.|$))/i

/**
 * The nearest name that every system takes for a file. Windows refuses the most: some characters, names of
 * devices, and a dot or blank at the end.
 */
export function fileNameOf(text: string): string {
  const name = text.replace(/[\\/:*?"<>|\p{Cc}]/gu, '_').replace(/[. ]+$/, '')
  return name.replace(deviceName, '$1_') || '_'
}

/** The name under which this system keeps a file that is called so. */
export function storedFileName(name: string): string {
  return process.platform === 'win32' ? fileNameOf(name) : name
}
