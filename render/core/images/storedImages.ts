import { globalConfig } from '../config/globalConfig'
import { currentToken } from '../session'

/**
 * The address of a stored picture with the sign-in token, for readers that cannot send headers. Other
 * addresses stay as they are: the token is for our own service alone.
 */
export function withImageToken(address: string): string {
  const token = currentToken()
  const isOurs = address.startsWith(`${globalConfig.host}/api/images/`)
  if (!token || !isOurs || address.includes('token=')) return address
  return `${address}${address.includes('?') ? '&' : '?'}token=${token}`
}
