import { createRequire } from 'node:module'
import { dirname } from 'node:path'

/** Holds the style of the shipped Chinese face, and in "files" its slices, each with a range of characters. */
export const faceFolder = dirname(
  createRequire(import.meta.url).resolve('@fontsource-variable/noto-sans-sc/index.css'),
)
