import 'fake-indexeddb/auto'

/** jsdom lays nothing out, so nothing there ever changes its size. */
globalThis.ResizeObserver ??= class {
  observe() {}
  unobserve() {}
  disconnect() {}
}

/** Nor are there other windows, so that every lock is free. */
Object.defineProperty(navigator, 'locks', {
  configurable: true,
  value: {
    request: async (...values: unknown[]) => (values.at(-1) as (lock: object) => unknown)({}),
  },
})
