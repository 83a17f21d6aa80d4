import { fileURLToPath } from 'node:url'
import { normalizePath } from 'vite'

interface Modules {
  getModuleInfo(id: string): { importedIds: string[]; dynamicallyImportedIds: string[] } | null
}

/** The page of all windows, and the one in its frame that shows PDFs. */
export const pages = ['index.html', 'reader/frame/index.html'].map((name) =>
  normalizePath(fileURLToPath(new URL(name, import.meta.url))),
)

/**
 * Names the built files for what is needed in several places: each file costs a request, and alone most would
 * have a few hundred bytes. What only one of the pages needs lies apart, since neither may get the other's styles.
 */
export function chunkNames() {
  let reached: Set<string>[] | undefined
  return (id: string, modules: Modules): string => {
    reached ??= pages.map((page) => reachedFrom(page, modules))
    const [isOfPage, isOfFrame] = reached.map((ids) => ids.has(id))
    if (isOfPage && isOfFrame) return 'common'
    return isOfFrame ? 'frame' : 'page'
  }
}

function reachedFrom(page: string, modules: Modules): Set<string> {
  const reached = new Set([page])
  for (const id of reached) {
    const module = modules.getModuleInfo(id)
    for (const next of module?.importedIds ?? []) reached.add(next)
    for (const next of module?.dynamicallyImportedIds ?? []) reached.add(next)
  }
  return reached
}
