/** Whether the system asks for less motion. */
export const wantsRest = () => matchMedia('(prefers-reduced-motion: reduce)').matches

/** How a jump scrolls: so that the eye can follow, unless it wants rest. */
export const glide = (): ScrollBehavior => (wantsRest() ? 'instant' : 'smooth')
