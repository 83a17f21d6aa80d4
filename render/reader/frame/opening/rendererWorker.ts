import workerUrl from 'pdfjs-dist/build/pdf.worker.min.mjs?url'

/** Starts before all other scripts of the page: it takes longest to get ready. */
export const rendererWorker = new Worker(workerUrl, { type: 'module' })
