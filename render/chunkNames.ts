import { fileURLToPath } from 'node:url'

interface Modules {
  getModuleInfo(id: string): { importedIds: string[]; dynamicallyImportedIds: string[] } | null
}

export const pages = ['index.html', 'reader/frame/index.html'].map((name) =>
  fileURLToPath(new URL(name, import.meta.url)),
)

/**
 * Names the file in which a part comes that is needed in several places. Each file costs a request, and most
 * would have a few hundred bytes. The reader's frame gets nothing of the page around it, nor that anything of
 * the frame: each has styles for all that stands on it.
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
