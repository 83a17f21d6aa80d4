import { EventEmitter } from 'node:events'
import type { Protocol } from 'devtools-protocol'
import type { FrameFollower } from './engine/frameEvents'
import type { ProtocolSession } from './engine/protocolClient'
import { NativeImage } from './nativeImage'
import { reportUnsupported } from './platformLog'
import { PreventableEvent } from './preventableEvent'

export interface Rectangle {
  x: number
  y: number
  width: number
  height: number
}

export interface PrintToPdfOptions {
  pageSize: 'A4'
  /** In inches. */
  margins?: { top?: number; bottom?: number; left?: number; right?: number }
  printBackground?: boolean
}

export interface WebPreferences {
  /**
   * The text of a script that runs in each document of the window before the document's own scripts.
   * Write it as a module and import it built: `import pageBridge from './pageBridge?script'`. In such
   * a module `ipcRenderer`, `contextBridge` and `windowStart` come from `platform/page/`; the bridge
   * script of an embedded web view has `hostRenderer` there instead.
   */
  preload?: string
  /** The bridge script finds them as `windowStart.windowArguments`. */
  additionalArguments?: string[]
  /** False shows the page with all its scripts off, the bridge script included. */
  javascript?: boolean
  /** Lets the page use the element `<web-view>`. */
  webviewTag?: boolean
}

export interface WebContentsEvents {
  'did-start-loading': []
  'dom-ready': []
  'did-finish-load': []
  'did-stop-loading': []
  'did-fail-load': [event: PreventableEvent, errorCode: number, description: string, url: string]
  'did-navigate': [event: PreventableEvent, url: string]
  /** The page wants to leave for another document. Listeners may call it off. */
  'will-navigate': [event: PreventableEvent, url: string]
  /** The page attaches an embedded web view. Listeners may set its bridge script or call it off. */
  'will-attach-webview': [
    event: PreventableEvent,
    webPreferences: WebPreferences,
    params: { src: string },
  ]
  /** A right click in a text field of an embedded web view, at this point of the page around it. */
  'field-menu': [place: { x: number; y: number }]
  /** The user wants to close the window, and the page objects to it. */
  'close-prevented': []
  /** The page has painted for the first time. */
  'first-paint': []
  destroyed: []
}

/** Pages never open windows by themselves; the handler decides what else becomes of the address. */
export type WindowOpenHandler = (details: { url: string }) => { action: 'deny' }

const paperSizes = { A4: { paperWidth: 210 / 25.4, paperHeight: 297 / 25.4 } }

const living = new Map<number, WebContents>()
let lastId = 0

/** One page and what can be done with it: that of a window, or an embedded web view. */
export abstract class WebContents extends EventEmitter<WebContentsEvents> implements FrameFollower {
  readonly id = ++lastId
  protected url = ''
  private loading = false
  private openHandler: WindowOpenHandler = () => ({ action: 'deny' })

  constructor() {
    super()
    living.set(this.id, this)
  }

  /** Pushes a message to the page; one that does not listen ignores it. */
  abstract send(channel: string, ...values: unknown[]): void
  /** Settles when the page has loaded; fails when it cannot be loaded. */
  abstract loadURL(url: string): Promise<void>
  abstract executeJavaScript(code: string): Promise<unknown>
  /** What the page shows, or a rectangle of it in page pixels; the image has device pixels. */
  abstract capturePage(area?: Rectangle): Promise<NativeImage>
  protected abstract session(): Promise<ProtocolSession>

  getURL(): string {
    return this.url
  }

  isLoading(): boolean {
    return this.loading
  }

  isDestroyed(): boolean {
    return !living.has(this.id)
  }

  async reload(): Promise<void> {
    await this.executeJavaScript('location.reload()')
  }

  async printToPDF(options: PrintToPdfOptions): Promise<Uint8Array> {
    const { pageSize, margins = {}, printBackground } = options
    const session = await this.session()
    const { data } = await session.send('Page.printToPDF', {
      ...paperSizes[pageSize],
      marginTop: margins.top,
      marginBottom: margins.bottom,
      marginLeft: margins.left,
      marginRight: margins.right,
      printBackground,
    })
    return new Uint8Array(Buffer.from(data, 'base64'))
  }

  /** The engine lets nobody but the user open them, with its usual keys. */
  openDevTools(): void {
    reportUnsupported('Opening the developer tools')
  }

  setWindowOpenHandler(handler: WindowOpenHandler): void {
    this.openHandler = handler
  }

  /** The page, or a frame in it, has asked for a window. */
  askForWindow(url: string): void {
    this.openHandler({ url })
  }

  onStart(): void {
    if (this.loading) return
    this.loading = true
    this.emit('did-start-loading')
  }

  onNavigated(url: string): void {
    this.url = url
    this.emit('did-navigate', new PreventableEvent(), url)
  }

  onMoved(url: string): void {
    this.url = url
  }

  onFailed(url: string, description = 'The page cannot be reached'): void {
    this.emit('did-fail-load', new PreventableEvent(), -2, description, url)
  }

  onStage(stage: string): void {
    if (stage === 'DOMContentLoaded') this.emit('dom-ready')
    if (stage === 'load') this.emit('did-finish-load')
    if (stage === 'firstPaint') this.emit('first-paint')
  }

  onStop(): void {
    if (!this.loading) return
    this.loading = false
    this.emit('did-stop-loading')
  }

  protected destroy(): void {
    if (living.delete(this.id)) this.emit('destroyed')
  }
}

/** How code runs in a page: as if the user had asked for it, until its value has come. */
export const evaluation = { awaitPromise: true, returnByValue: true, userGesture: true }

export async function evaluate(session: ProtocolSession, expression: string): Promise<unknown> {
  return readOutcome(await session.send('Runtime.evaluate', { expression, ...evaluation }))
}

/** The value that code in a page has given, or its error. */
export function readOutcome({
  result,
  exceptionDetails,
}: Protocol.Runtime.EvaluateResponse): unknown {
  if (exceptionDetails) {
    throw new Error(exceptionDetails.exception?.description ?? exceptionDetails.text)
  }
  return result.value as unknown
}

export async function capture(session: ProtocolSession, area?: Rectangle): Promise<NativeImage> {
  const { data } = await session.send('Page.captureScreenshot', {
    format: 'png',
    clip: area && { ...area, scale: 1 },
  })
  return new NativeImage(`data:image/png;base64,${data}`)
}

export const webContents = {
  /** Every living page: those of windows and the embedded web views. */
  getAllWebContents(): WebContents[] {
    return [...living.values()]
  },

  fromId(id: number): WebContents | undefined {
    return living.get(id)
  },
}
