import { onMounted, onUpdated, type Ref } from 'vue'

export const controlsIn = (element: Element | null): HTMLElement[] => [
  ...(element?.querySelectorAll<HTMLElement>('button, input') ?? []),
]
const usableIn = (element: Element | null) =>
  controlsIn(element).filter((control) => !control.matches(':disabled'))

/**
 * Makes a toolbar or a list one stop for the Tab key, at the control that was used last; the arrow keys walk
 * along it. `isInSight` tells where to begin without one.
 */
export function useRovingFocus(
  bar: Readonly<Ref<HTMLElement | null>>,
  isInSight: (control: HTMLElement) => boolean = () => true,
) {
  let lastUsed: HTMLElement | undefined

  function placeStop() {
    const stops = usableIn(bar.value)
    const stop = stops.find((control) => control === lastUsed) ?? stops.find(isInSight) ?? stops[0]
    for (const control of controlsIn(bar.value)) control.tabIndex = control === stop ? 0 : -1
  }
  onMounted(placeStop)
  onUpdated(placeStop)

  function handleFocusIn({ target }: FocusEvent) {
    lastUsed = target as HTMLElement
    placeStop()
  }

  function handleArrow({ key, target }: KeyboardEvent) {
    const stops = usableIn(bar.value)
    stops[stops.indexOf(target as HTMLElement) + (key === 'ArrowLeft' ? -1 : 1)]?.focus()
  }

  return { handleFocusIn, handleArrow }
}
