/** The keyboard goes on here when what had it is gone. Wherever else it is, it stays. */
export function takeLostFocus(place: { focus(options?: FocusOptions): void } | null): void {
  if (document.activeElement === document.body) place?.focus({ preventScroll: true })
}
