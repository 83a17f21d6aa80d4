/** Stands in the entry list for a PDF that is still being sent. */
export interface UploadPlaceholder {
  /** The upload task's id. */
  id: string
  fileName: string
  progress: number
  status: 'uploading' | 'error'
  tagId: number | null
  message?: string
}

/** What uploads and imports tell the lists of the library panel. */
export interface LibraryLists {
  addUploadPlaceholder(id: string, file: File, tagId: number | null): void
  updateUploadPlaceholder(
    id: string,
    progress: number,
    status?: UploadPlaceholder['status'],
    message?: string,
  ): void
  removeUploadPlaceholder(id: string): void
  /** Reloads the list on screen. */
  refreshSources(): Promise<void>
}

let lists: LibraryLists | undefined

/** Called by the panel's store when it is made; before that there is no list to tell. */
export function provideLibraryLists(store: LibraryLists): void {
  lists = store
}

export const libraryLists = (): LibraryLists | undefined => lists
