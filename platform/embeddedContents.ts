import type { Protocol } from 'devtools-protocol'
import { currentDesktop } from './desktop'
import type { EnginePage } from './engine/engine'
import { followFrame, takeFrames, leaveFrame } from './engine/frameEvents'
import type { ProtocolSession } from './engine/protocolClient'
import type { NativeImage } from './nativeImage'
import type { HostMessage, ViewEvent, ViewStart } from './page/viewMessages'
import viewSupport from './page/viewSupport?script'
import {
  capture,
  evaluate,
  evaluation,
  readOutcome,
  WebContents,
  type Rectangle,
} from './webContents'

/** The page around a view, as far as the view needs it. */
export interface ViewHost {
  session: ProtocolSession
  tell(frameName: string, event: ViewEvent): void
}

const ownWindowSize = { width: 900, height: 700 }

/** A page inside another: a frame, or a window of its own when the page refuses to be framed. */
export class EmbeddedContents extends WebContents {
  /** The engine gives a frame whose page comes from another site a session of its own. */
  private frameSession?: ProtocolSession
  private window?: EnginePage
  private bridgeId?: string
  /** The frame's document, by which its scripts are reached. */
  private frameDocument?: Promise<string>

  constructor(
    private readonly host: ViewHost,
    readonly frameId: string,
    private readonly frameName: string,
    private readonly preload: string,
  ) {
    super()
    followFrame(frameId, this)
    this.on('did-start-loading', () => this.tell({ type: 'did-start-loading' }))
    this.on('did-stop-loading', () => this.tell({ type: 'did-stop-loading' }))
    this.on('dom-ready', () => this.tell({ type: 'dom-ready' }))
    this.on('did-navigate', (_event, url) => this.tell({ type: 'did-navigate', url }))
    this.on('did-fail-load', (_event, errorCode, errorDescription, validatedURL) =>
      this.tell({ type: 'did-fail-load', errorCode, errorDescription, validatedURL }),
    )
  }

  /** Views have no channels of their own; what is pushed to every page ends here. */
  send(): void {}

  async loadURL(url: string): Promise<void> {
    const { protocol } = new URL(url)
    if (!['http:', 'https:', 'about:'].includes(protocol)) throw new Error(`Not a page: ${url}`)
    this.url = url
    if (this.window) {
      await this.window.session.send('Page.navigate', { url })
    } else {
      const frame = `document.getElementsByName(${JSON.stringify(this.frameName)})[0]`
      await evaluate(this.host.session, `void (${frame}.src = ${JSON.stringify(url)})`)
    }
  }

  async executeJavaScript(code: string): Promise<unknown> {
    const session = this.window?.session ?? this.frameSession
    if (session) return evaluate(session, code)
    return this.runBesideHost(code)
  }

  async capturePage(area?: Rectangle): Promise<NativeImage> {
    if (this.window) return capture(this.window.session, area)
    const box = (await evaluate(
      this.host.session,
      `document.getElementsByName(${JSON.stringify(this.frameName)})[0].getBoundingClientRect().toJSON()`,
    )) as Rectangle
    const { x, y, width, height } = area ?? { ...box, x: 0, y: 0 }
    return capture(this.host.session, { x: box.x + x, y: box.y + y, width, height })
  }

  /** The frame's page has come from another site, and waits until we are ready. */
  async moveInto(session: ProtocolSession): Promise<void> {
    this.frameSession = session
    await Promise.all([
      takeFrames(session),
      session.send('Page.addScriptToEvaluateOnNewDocument', { source: this.bridgeScript() }),
    ])
  }

  /** The frame's page comes from the host's own site again. */
  moveBack(): void {
    this.frameSession = undefined
  }

  /** Each document of the frame gets the bridge script, for as long as there is the view. */
  async installBridge(): Promise<void> {
    const { identifier } = await this.host.session.send('Page.addScriptToEvaluateOnNewDocument', {
      source: this.bridgeScript(),
    })
    this.bridgeId = identifier
  }

  /** Runs the view's bridge script in its frame and in no other document that shares the session. */
  bridgeScript(isViewsDocument = `window.name === ${JSON.stringify(this.frameName)}`): string {
    const start: ViewStart = { hostOrigin: currentDesktop().pageOrigin }
    return `if (${isViewsDocument}) (() => {
      const __viewStart = ${JSON.stringify(start)};
      ${viewSupport}
      ${this.preload}
    })()`
  }

  /** While the document loads is the time to look for the way to its scripts, which takes several questions. */
  onNavigated(url: string): void {
    this.frameDocument = (this.window ?? this.frameSession) ? undefined : this.findDocument()
    this.frameDocument?.catch(() => {}) // Whoever wants it hears of it.
    super.onNavigated(url)
  }

  onFailed(url: string, description?: string): void {
    void refusesFraming(url).then((refuses) => {
      if (refuses && !this.window) return this.openWindow(url)
      super.onFailed(url, description)
    })
  }

  /** Brings the view's own window to the front, opening it again if need be. */
  async showWindow(): Promise<void> {
    if (!this.window) return this.openWindow(this.url)
    const { browser, targetId } = this.window
    await browser.send('Target.activateTarget', { targetId })
  }

  close(): void {
    leaveFrame(this.frameId)
    this.removeBridge()
    this.window?.close()
    this.destroy()
  }

  protected async session(): Promise<ProtocolSession> {
    return this.window?.session ?? this.frameSession ?? this.host.session
  }

  private removeBridge(): void {
    if (!this.bridgeId) return
    const { session } = this.host
    session
      .send('Page.removeScriptToEvaluateOnNewDocument', { identifier: this.bridgeId })
      .catch(() => {}) // The window has closed.
  }

  private async findDocument(): Promise<string> {
    const { session } = this.host
    const { backendNodeId } = await session.send('DOM.getFrameOwner', { frameId: this.frameId })
    const { node } = await session.send('DOM.describeNode', { backendNodeId, pierce: true })
    const { object } = await session.send('DOM.resolveNode', {
      backendNodeId: node.contentDocument?.backendNodeId,
    })
    return object.objectId!
  }

  /** In a frame that shares the host's session. */
  private async runBesideHost(code: string): Promise<unknown> {
    this.frameDocument ??= this.findDocument()
    return readOutcome(
      await this.host.session.send('Runtime.callFunctionOn', {
        objectId: await this.frameDocument,
        functionDeclaration: '(code) => (0, eval)(code)',
        arguments: [{ value: code }],
        ...evaluation,
      }),
    )
  }

  private async openWindow(url: string): Promise<void> {
    const { engine, pages } = currentDesktop()
    const page = await engine.openWindow({
      ...ownWindowSize,
      url: pages.blankAddress,
      prepare: (page) => this.prepareWindow(page),
    })
    await page.session.send('Page.navigate', { url })
    this.tell({ type: 'window-opened' })
  }

  private async prepareWindow(page: EnginePage): Promise<void> {
    const { session, targetId, closed } = page
    this.window = page
    followFrame(targetId, this)
    void closed.then(() => {
      leaveFrame(targetId)
      this.window = undefined
      if (!this.isDestroyed()) this.tell({ type: 'window-closed' })
    })
    session.on('Runtime.bindingCalled', ({ payload }) => {
      const { channel, values } = JSON.parse(payload) as HostMessage
      this.tell({ type: 'ipc-message', channel, args: values })
    })
    await Promise.all([
      takeFrames(session),
      session.send('Runtime.enable'),
      session.send('Runtime.addBinding', { name: 'sendToViewHost' }),
      session.send('Page.addScriptToEvaluateOnNewDocument', {
        source: this.bridgeScript('window === top'),
      }),
    ])
  }

  private tell(event: ViewEvent): void {
    this.host.tell(this.frameName, event)
  }
}

/** A frame that stays empty does not say why; the page's headers do. */
async function refusesFraming(url: string): Promise<boolean> {
  try {
    const { headers, body } = await fetch(url, { signal: AbortSignal.timeout(10_000) })
    await body?.cancel()
    const policy = headers.get('content-security-policy') ?? ''
    return headers.has('x-frame-options') || policy.includes('frame-ancestors')
  } catch {
    return false
  }
}

export function frameNamed(
  name: string,
  tree: Protocol.Page.FrameTree,
): Protocol.Page.Frame | undefined {
  if (tree.frame.name === name) return tree.frame
  for (const child of tree.childFrames ?? []) {
    const frame = frameNamed(name, child)
    if (frame) return frame
  }
}
