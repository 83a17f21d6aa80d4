import { EventEmitter } from 'node:events'
import { setTimeout as wait } from 'node:timers/promises'
import type { Protocol } from 'devtools-protocol'
import { openWindows } from './openWindows'
import { reportError, reportUnsupported } from './platformLog'
import { PreventableEvent } from './preventableEvent'
import { updateDisplays } from './screen'
import type { WebContents, WebPreferences } from './webContents'
import { WindowContents } from './windowContents'

export interface BrowserWindowOptions {
  width?: number
  height?: number
  minWidth?: number
  minHeight?: number
  maxWidth?: number
  title?: string
  /** False makes the window hidden. */
  show?: boolean
  resizable?: boolean
  maximizable?: boolean
  fullscreenable?: boolean
  fullscreen?: boolean
  kiosk?: boolean
  alwaysOnTop?: boolean
  skipTaskbar?: boolean
  frame?: boolean
  roundedCorners?: boolean
  titleBarStyle?: 'default' | 'hidden'
  titleBarOverlay?: { color: string; symbolColor: string; height: number }
  backgroundColor?: string
  type?: 'panel'
  /**
   * Milliseconds for which a page that objects to its end (`beforeunload`), because it still saves, may
   * keep the window open; that closes as soon as the page lets go. Then the user is asked where the page would
   * lose something (`beforeloss`). Without them no page is waited for.
   */
  closingPatience?: number
  webPreferences?: WebPreferences
}

export interface BrowserWindowEvents {
  /** Somebody closes the window. Listeners may call it off. */
  close: [event: PreventableEvent]
  closed: []
  'ready-to-show': []
  show: []
  hide: []
  focus: []
  blur: []
  'enter-full-screen': []
  'leave-full-screen': []
}

type EngineBounds = Protocol.Browser.Bounds

/** How often a page that keeps its window open is asked again. */
const askAgainMs = 200
/** So long after its last change of size the user has let go of a window's edge. */
const settledAfterMs = 400
/** Long enough for a page that is busy. */
const answerMs = 2000
/** A window that closes sooner needs no explanation. */
const explainAfterMs = 500

/**
 * A window of the program.
 *
 * Pages: `loadURL` takes the file address of a built page (`render/index.html` in `app.getAppPath()`,
 * with any fragment) and serves it from the program's own origin. An http(s) or data address works too.
 * The bridge script goes into `webPreferences.preload`, see there.
 *
 * Hidden windows: one of the program's own pages loads when the window is first shown, and what was
 * sent to it until then arrives. Any other address loads at once, out of sight, to be printed or
 * captured.
 *
 * The window manager of the system draws the frame and decides about the options that concern it.
 */
export class BrowserWindow extends EventEmitter<BrowserWindowEvents> {
  private static lastId = 0

  readonly id = ++BrowserWindow.lastId
  private readonly contents: WindowContents
  private visible: boolean
  private focused = false
  private state: EngineBounds['windowState'] = 'normal'
  private adjusting: Promise<unknown> = Promise.resolve()
  /** What was asked of the window before the engine had opened it. */
  private later: EngineBounds[] = []
  private readonly closingPatience: number
  private resizing?: NodeJS.Timeout
  private closing = false
  private destroyed = false

  constructor(private readonly options: BrowserWindowOptions = {}) {
    super()
    const { width = 800, height = 600, show = true, title, webPreferences = {} } = options
    this.visible = show
    this.closingPatience = options.closingPatience ?? 0
    // The engine heeds the size at its own start only.
    this.later.push({ width, height })
    this.contents = new WindowContents(
      webPreferences,
      { width, height },
      () => this.visible,
      () => this.closedByUser(),
    )
    this.contents.answer('window-state', (focused: boolean) => this.takeFocus(focused))
    this.contents.once('first-paint', () => this.emit('ready-to-show'))
    this.contents.answer('closing-answer', (closes: boolean) => this.takeAnswer(closes))
    this.contents.on('close-prevented', () => this.close())
    if (title) this.contents.on('did-finish-load', () => this.setTitle(title))
    if (options.alwaysOnTop) reportUnsupported('Keeping a window on top')
    openWindows.windows.set(this.id, this)
  }

  static getAllWindows(): BrowserWindow[] {
    // The constructor alone enters windows there.
    return [...openWindows.windows.values()] as BrowserWindow[]
  }

  static getFocusedWindow(): BrowserWindow | null {
    return BrowserWindow.getAllWindows().find((window) => window.focused) ?? null
  }

  static fromWebContents(contents: WebContents): BrowserWindow | null {
    return BrowserWindow.getAllWindows().find((window) => window.contents === contents) ?? null
  }

  get webContents(): WindowContents {
    return this.contents
  }

  /** Settles when the page has loaded; fails when it cannot be loaded. */
  loadURL(url: string): Promise<void> {
    const loaded = this.contents.loadURL(url)
    this.adjustOpened()
    return loaded
  }

  show(): void {
    if (this.destroyed) return
    const wasVisible = this.visible
    this.visible = true
    if (!this.contents.enginePage) this.openPage()
    else if (!wasVisible) this.adjust({ windowState: 'normal' })
    this.focus()
    if (!wasVisible) this.emit('show')
  }

  /** Puts the window away; only a tray or dock brings it back where the user sees nothing of it. */
  hide(): void {
    if (this.destroyed || !this.visible) return
    this.visible = false
    if (this.contents.enginePage) this.adjust({ windowState: 'minimized' })
    this.emit('hide')
  }

  focus(): void {
    this.withPage(({ browser, targetId }) => browser.send('Target.activateTarget', { targetId }))
  }

  /** Asks the `close` listeners, then closes, if need be once the page has saved. */
  close(): void {
    if (this.destroyed || this.closing || !this.mayClose()) return
    if (this.closingPatience && this.contents.enginePage) void this.closeWhenSaved()
    else this.destroy()
  }

  /** Closes without asking. */
  destroy(): void {
    if (this.destroyed) return
    this.destroyed = true
    clearTimeout(this.resizing)
    this.visible = this.focused = false
    this.contents.close()
    this.emit('closed')
    openWindows.remove(this)
  }

  restore(): void {
    this.adjust({ windowState: 'normal' })
  }

  maximize(): void {
    this.adjust({ windowState: 'maximized' })
  }

  unmaximize(): void {
    this.adjust({ windowState: 'normal' })
  }

  setFullScreen(fullScreen: boolean): void {
    this.adjust({ windowState: fullScreen ? 'fullscreen' : 'normal' })
  }

  setPosition(x: number, y: number): void {
    this.adjust({ left: x, top: y })
  }

  setSkipTaskbar(skip: boolean): void {
    if (skip) reportUnsupported('Windows outside of the task bar')
  }

  setTitle(title: string): void {
    this.contents.executeJavaScript(`document.title = ${JSON.stringify(title)}`).catch(() => {}) // The window has closed meanwhile.
  }

  isDestroyed(): boolean {
    return this.destroyed
  }

  isVisible(): boolean {
    return this.visible
  }

  isMinimized(): boolean {
    return this.state === 'minimized'
  }

  isMaximized(): boolean {
    return this.state === 'maximized'
  }

  isFullScreen(): boolean {
    return this.state === 'fullscreen'
  }

  private openPage(): void {
    this.contents.open().catch((error: unknown) => reportError('A window did not open:', error))
    this.adjustOpened()
  }

  private adjustOpened(): void {
    if (this.contents.opening) this.later.splice(0).forEach((change) => this.adjust(change))
  }

  /** Waits while the page saves, but not for ever; the user decides where something would be lost then. */
  private async closeWhenSaved(): Promise<void> {
    this.closing = true
    const explaining = setTimeout(() => this.contents.send('platform:show-closing'), explainAfterMs)
    const isLate = wait(this.closingPatience).then(() => false)
    while (await Promise.race([this.contents.objectsToClosing(), isLate])) await wait(askAgainMs)
    clearTimeout(explaining)
    if (await this.losesText()) this.contents.send('platform:ask-closing')
    while (await this.losesText()) await wait(askAgainMs)
    if (this.closing) this.destroy()
  }

  /** A page that hangs can't tell. */
  private async losesText(): Promise<boolean> {
    if (this.destroyed || !this.closing) return false
    return Promise.race([this.contents.losesText(), wait(answerMs).then(() => false)])
  }

  private takeAnswer(closes: boolean): void {
    if (closes) this.destroy()
    this.closing = false
  }

  private mayClose(): boolean {
    const event = new PreventableEvent()
    this.emit('close', event)
    return !event.defaultPrevented
  }

  /** The window is gone from the screen already; when that was not to be, it counts as hidden. */
  private closedByUser(): void {
    if (this.destroyed) return
    if (this.mayClose()) return this.destroy()
    this.focused = false
    this.hide()
  }

  private takeFocus(focused: boolean): void {
    if (focused !== this.focused) {
      this.focused = focused
      this.emit(focused ? 'focus' : 'blur')
    }
    this.withPage(() => this.readState())
  }

  /** Changes follow one another, and wait for the window to be there. */
  private adjust(change: EngineBounds): void {
    if (!this.contents.enginePage && !this.contents.opening) return void this.later.push(change)
    const { windowState } = change
    // The engine knows no way from one special state into another.
    const viaNormal = windowState && windowState !== 'normal' && this.state !== 'normal'
    if (windowState) this.takeState(windowState)
    this.withPage(async ({ browser, targetId }) => {
      const { windowId } = await browser.send('Browser.getWindowForTarget', { targetId })
      if (viaNormal) {
        await browser.send('Browser.setWindowBounds', {
          windowId,
          bounds: { windowState: 'normal' },
        })
      }
      await browser.send('Browser.setWindowBounds', { windowId, bounds: change })
    })
  }

  private withPage(
    action: (page: NonNullable<WindowContents['enginePage']>) => Promise<unknown>,
  ): void {
    this.adjusting = this.adjusting.then(async () => {
      await this.contents.opening?.catch(() => {})
      const page = this.contents.enginePage
      // A window that closes in the middle of it needs no more adjusting.
      if (page) await action(page).catch(() => {})
    })
  }

  private async readState(): Promise<void> {
    const page = this.contents.enginePage
    if (!page) return
    const [{ bounds }] = await Promise.all([
      page.browser.send('Browser.getWindowForTarget', { targetId: page.targetId }),
      updateDisplays(page.session),
    ])
    this.takeState(bounds.windowState)
    clearTimeout(this.resizing)
    this.resizing = setTimeout(() => this.keepLimits(bounds), settledAfterMs)
  }

  /** The engine knows no limits of size, so a window goes back to them. */
  private keepLimits({ width = 0, height = 0, windowState }: EngineBounds): void {
    const { minWidth = 0, minHeight = 0, maxWidth = Infinity } = this.options
    const wanted = {
      width: Math.min(Math.max(width, minWidth), maxWidth),
      height: Math.max(height, minHeight),
    }
    const isWithin = wanted.width === width && wanted.height === height
    if (windowState === 'normal' && !isWithin) this.adjust(wanted)
  }

  private takeState(state: EngineBounds['windowState']): void {
    const wasFullScreen = this.isFullScreen()
    this.state = state
    if (wasFullScreen !== this.isFullScreen()) {
      this.emit(wasFullScreen ? 'leave-full-screen' : 'enter-full-screen')
    }
  }
}
