import { computed, reactive, ref } from 'vue'
import type { AnnotationType } from '../../annotation'

export type Tool = AnnotationType | 'eraser'

/** For highlights and notes: light, so that the text under them can be read. */
const markerColors = {
  yellow: '#ffd400',
  orange: '#ffab4a',
  red: '#f4837a',
  green: '#74c98a',
  blue: '#6cb4ee',
  purple: '#b497ec',
}

/** For underlines, texts and ink: dark, so that they can be seen on white paper. */
const penColors = {
  red: '#c8372d',
  orange: '#b8610b',
  green: '#23784a',
  blue: '#1d62a8',
  purple: '#7044ad',
  black: '#222b35',
}

export interface NamedColor {
  /** By it the reader's texts name the colour. */
  name: string
  color: string
}

const named = (colors: Record<string, string>): NamedColor[] =>
  Object.entries(colors).map(([name, color]) => ({ name, color }))

const palettes = { marker: named(markerColors), pen: named(penColors) }

const paletteOf = (type: AnnotationType) =>
  ['underline', 'text', 'ink'].includes(type) ? 'pen' : 'marker'

export const colorsFor = (type: AnnotationType): NamedColor[] => palettes[paletteOf(type)]

export const colorName = (color: string): string | undefined =>
  [...palettes.marker, ...palettes.pen].find((known) => known.color === color)?.name

/** The widths of drawn lines, in page units. */
export const inkWidths = [1, 2, 4, 8]

/** What the pointer does on the pages, and with which colour. */
export function useTools() {
  /** Without a tool, the pointer selects text and annotations. */
  const tool = ref<Tool>()
  const chosen = reactive({ marker: markerColors.yellow, pen: penColors.red })

  return {
    tool,
    inkWidth: ref(inkWidths[1]),
    /** Highlights and underlines are made by selecting text; the other tools draw on the page. */
    isForText: computed(() => tool.value === 'highlight' || tool.value === 'underline'),
    toggle: (wanted: Tool) => (tool.value = tool.value === wanted ? undefined : wanted),
    colorFor: (type: AnnotationType) => chosen[paletteOf(type)],
    chooseColor: (type: AnnotationType, color: string) => (chosen[paletteOf(type)] = color),
  }
}
