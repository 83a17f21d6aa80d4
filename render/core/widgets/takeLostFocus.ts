/** The keyboard goes on here when what had it is gone or out of use. Wherever else it is, it stays. */
export function takeLostFocus(place: { focus(options?: FocusOptions): void } | null): void {
  const holder = document.activeElement
  // The browser takes it from a disabled button only with the next frame.
  const isLost = holder === document.body || holder?.matches(':disabled')
  if (isLost) place?.focus({ preventScroll: true })
}
