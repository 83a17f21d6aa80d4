import { EventEmitter } from 'node:events'

/** A window, as far as the end of the program needs it. */
interface OpenWindow {
  readonly id: number
  close(): void
}

/** Every window that has not closed, in the order of their making. */
class OpenWindows extends EventEmitter<{ 'all-closed': [] }> {
  readonly windows = new Map<number, OpenWindow>()

  remove(window: OpenWindow): void {
    if (this.windows.delete(window.id) && this.windows.size === 0) this.emit('all-closed')
  }
}

export const openWindows = new OpenWindows()
