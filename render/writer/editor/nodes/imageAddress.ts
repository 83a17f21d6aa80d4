import { globalConfig } from '../../../core/config/globalConfig'
import { currentToken } from '../../../core/session'

/**
 * The address at which a picture can be read: those on the AI service ask for the sign-in, which no other
 * site may get. It is for showing only and never stored.
 */
export function readableImageAddress(src: string): string {
  const token = currentToken()
  const isOwn = src.startsWith(`${globalConfig.host}/api/images/`)
  if (!isOwn || !token || src.includes('token=')) return src
  return `${src}${src.includes('?') ? '&' : '?'}token=${encodeURIComponent(token)}`
}
