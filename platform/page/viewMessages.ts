/** From the bridge script of an embedded web view to the element that shows it. */
export interface HostMessage {
  webView: true
  channel: string
  values: unknown[]
}

/** From the layer's own script in a view: the point of a right click in a text field; none ends the menu. */
export const fieldMenuChannel = 'platform:field-menu'

/** What the bridge script of an embedded web view is given. */
export interface ViewStart {
  /** The page that embeds the view, and the only one to hear of it. */
  hostOrigin: string
}

/** What happens to an embedded web view, told to its element. */
export type ViewEvent =
  | { type: 'did-start-loading' | 'did-stop-loading' | 'dom-ready' }
  | { type: 'did-navigate'; url: string }
  | {
      type: 'did-fail-load'
      errorCode: number
      errorDescription: string
      validatedURL: string
    }
  | { type: 'ipc-message'; channel: string; args: unknown[] }
  /** The page refuses to be framed: it has, or had, a window of its own. */
  | { type: 'window-opened' | 'window-closed' }

/** What an element learns of its view once this exists. */
export interface AttachedView {
  id: number
  /** Where its first page comes from; empty where there is none yet. */
  address: string
}
