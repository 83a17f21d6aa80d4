import { mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'

/** What makes a browser of the engine and has no place in a program window. */
const preferences = {
  // The question where to save a file is the engine's, as before a download.
  download: { prompt_for_download: true },
  credentials_enable_service: false,
  profile: { password_manager_enabled: false },
  autofill: { profile_enabled: false, credit_card_enabled: false },
  translate: { enabled: false },
  download_bubble: { partial_view_enabled: false },
  // Its own lines on each sheet: the date, the page's title and its address.
  printing: { print_header_footer: false },
  // A window that waits for its page is light grey, as the page will be, and not white.
  browser: { theme: { user_color2: 0xfff5f5f7 | 0, color_variant2: 2, color_scheme2: 1 } },
  extensions: { theme: { id: 'user_color_theme_id', system_theme: 0 } },
}

type Tree = { [name: string]: unknown }

/** Lays our preferences over those that the engine keeps in the folder; it reads them at its start. */
export function writePreferences(userDataFolder: string): void {
  const folder = join(userDataFolder, 'Default')
  const file = join(folder, 'Preferences')
  let kept: Tree = {}
  try {
    kept = JSON.parse(readFileSync(file, 'utf8')) as Tree
  } catch {
    // None yet, or damaged: the engine would start afresh as well.
  }
  const wanted = JSON.stringify(merge(kept, preferences))
  if (wanted === JSON.stringify(kept)) return
  mkdirSync(folder, { recursive: true })
  writeFileSync(file, wanted)
}

function merge(under: Tree, over: Tree): Tree {
  const merged = { ...under }
  for (const [name, value] of Object.entries(over)) {
    const below = under[name]
    merged[name] = isTree(value) ? merge(isTree(below) ? below : {}, value) : value
  }
  return merged
}

function isTree(value: unknown): value is Tree {
  return typeof value === 'object' && value !== null && !Array.isArray(value)
}
