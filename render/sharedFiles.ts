import { fileURLToPath } from 'node:url'
import { normalizePath } from 'vite'

interface Modules {
  getModuleInfo(id: string): { importedIds: string[]; dynamicallyImportedIds: string[] } | null
}

/** The page of all windows, and the one in its frame that shows PDFs. */
export const pages = ['index.html', 'reader/frame/index.html'].map((name) =>
  normalizePath(fileURLToPath(new URL(name, import.meta.url))),
)

/** What is larger has a file of its own, which only those load who need it. */
const LARGEST_PART = 200_000

/**
 * Puts together in few files what is needed in several places: each file costs a request, and alone most would have
 * a few hundred bytes. What only one of the pages needs lies apart, since neither may get the other's styles, and so
 * does what the window starts with, which waits for nothing else.
 */
export function sharedFiles() {
  let parts: Set<string>[] | undefined
  const nameOf = (isForStart: boolean) => (id: string, modules: Modules) => {
    const [page, frame] = pages
    parts ??= [reachedFrom(page, modules), reachedFrom(frame, modules), neededBy(page, modules)]
    const [isOfPage, isOfFrame, isOfStart] = parts.map((ids) => ids.has(id))
    if (isForStart && !isOfStart) return null
    const name = isOfPage && isOfFrame ? 'common' : isOfFrame ? 'frame' : 'page'
    return isForStart ? `${name}-start` : name
  }
  return [
    // On its own, so that it runs before what it is needed by.
    { name: 'renderer-worker', test: /rendererWorker\.ts$/, priority: 2 },
    // The mark leaves out what a library would bring along unused.
    { name: nameOf(true), tags: ['$initial' as const], priority: 1 },
    { name: nameOf(false), minShareCount: 2, maxModuleSize: LARGEST_PART },
  ]
}

/** All that a page ever loads. */
const reachedFrom = (page: string, modules: Modules) =>
  follow(page, (id) => {
    const module = modules.getModuleInfo(id)
    return [...(module?.importedIds ?? []), ...(module?.dynamicallyImportedIds ?? [])]
  })

/** What it can't begin without. */
const neededBy = (page: string, modules: Modules) =>
  follow(page, (id) => modules.getModuleInfo(id)?.importedIds ?? [])

function follow(first: string, next: (id: string) => string[]): Set<string> {
  const reached = new Set([first])
  for (const id of reached) for (const one of next(id)) reached.add(one)
  return reached
}
