import { createReadStream } from 'node:fs'
import { readFile, stat } from 'node:fs/promises'
import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http'
import type { AddressInfo } from 'node:net'
import { extname, join, normalize, sep } from 'node:path'
import { writePageSettings, type Settings } from '../../base/settings'
import { isPortTaken, StartFailure } from '../../base/startFailure.mjs'

const contentTypes: Record<string, string> = {
  // The script that the reader's page is given.
  '': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.ftl': 'text/plain; charset=utf-8',
  '.gif': 'image/gif',
  '.html': 'text/html; charset=utf-8',
  '.ico': 'image/x-icon',
  '.jpg': 'image/jpeg',
  '.js': 'text/javascript; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.mjs': 'text/javascript; charset=utf-8',
  '.pdf': 'application/pdf',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.wasm': 'application/wasm',
  '.webp': 'image/webp',
  '.woff2': 'font/woff2',
  '.xml': 'text/xml; charset=utf-8',
}

const blankPath = '/blank'

type Answer = (request: IncomingMessage, response: ServerResponse) => void

/** The origin of the pages in our windows. The engine keeps their storage by it, so it never changes. */
export function pageOrigin({ pagePort }: Settings): string {
  return `http://app.localhost:${pagePort}`
}

/**
 * Where embedded views get the program's own pages: from `pageOrigin` they could use its channels. It
 * belongs to the same site, so that the engine starts no process for a view and hands large files over
 * without copying them.
 */
export function viewOrigin({ pagePort }: Settings): string {
  return `http://views.app.localhost:${pagePort}`
}

/** Serves the built pages on this machine alone. */
export class PageServer {
  readonly server: Server
  private gate: Promise<unknown> = Promise.resolve()
  private readonly others = new Map<string, Answer>()

  constructor(
    private readonly folder: string,
    private readonly settings: Settings,
  ) {
    this.server = createServer((request, response) => {
      this.answer(request, response).catch(() => response.destroy())
    })
  }

  /** Takes any free port, unless one is named. */
  listen(port = 0): Promise<void> {
    return new Promise((resolve, reject) => {
      this.server.once('error', (error: NodeJS.ErrnoException) => {
        if (!isPortTaken(error)) return reject(error)
        reject(
          new StartFailure(`Port ${port} is not free; "pagePort" in settings.json names another`),
        )
      })
      this.server.listen(port, '127.0.0.1', resolve)
    })
  }

  /** Host and port at which the server listens. */
  get host(): string {
    const { address, port } = this.server.address() as AddressInfo
    return `${address}:${port}`
  }

  /** Gives no document: a window that opens there shows nothing before its page, which comes from elsewhere. */
  get blankAddress(): string {
    return `http://${this.host}${blankPath}`
  }

  close(): void {
    this.server.close()
    this.server.closeAllConnections()
  }

  /** Leaves a path to somebody who gives something else than files. */
  answerAt(path: string, answer: Answer): void {
    this.others.set(path, answer)
  }

  /** Keeps page documents waiting until the window that asked for one has been made ready. */
  holdDocuments(until: Promise<unknown>): void {
    this.gate = until.catch(() => {})
  }

  /** A request under another name is another site's that points its own name at this machine. */
  isOwnHost(request: IncomingMessage): boolean {
    const { port } = new URL(this.blankAddress)
    const ownHosts = [pageOrigin, viewOrigin].map((origin) => new URL(origin(this.settings)).host)
    const hosts = [this.host, `localhost:${port}`, ...ownHosts]
    return hosts.includes(request.headers.host ?? '')
  }

  private async answer(request: IncomingMessage, response: ServerResponse): Promise<void> {
    if (!this.isOwnHost(request)) return void response.writeHead(421).end()
    if (request.method !== 'GET' && request.method !== 'HEAD') {
      return void response.writeHead(405, { Allow: 'GET, HEAD' }).end()
    }
    if (request.url === blankPath) return void response.writeHead(204).end()
    const other = this.others.get((request.url ?? '').split('?')[0])
    if (other) return other(request, response)
    const file = this.fileOf(request.url ?? '/')
    const facts = file ? await stat(file).catch(() => undefined) : undefined
    if (!file || !facts?.isFile()) return void response.writeHead(404).end()

    response.setHeader('Content-Type', contentTypes[extname(file)] ?? 'application/octet-stream')
    response.setHeader('X-Content-Type-Options', 'nosniff')
    response.setHeader('Content-Security-Policy', this.policy)
    if (extname(file) === '.html') return this.sendDocument(file, response)

    // The build names its assets after their content, so they never change.
    const isLasting = file.startsWith(join(this.folder, 'assets') + sep)
    const tag = `"${facts.size}-${facts.mtimeMs}"`
    response.setHeader('Cache-Control', isLasting ? 'max-age=31536000, immutable' : 'no-cache')
    response.setHeader('ETag', tag)
    if (request.headers['if-none-match'] === tag) return void response.writeHead(304).end()
    response.setHeader('Content-Length', facts.size)
    if (request.method === 'HEAD') return void response.end()
    createReadStream(file)
      .on('error', () => response.destroy())
      .pipe(response)
  }

  /** Our pages run their own scripts alone, and stand in no other site's frame. */
  private get policy(): string {
    return [
      "script-src 'self' 'wasm-unsafe-eval'",
      `frame-ancestors 'self' ${pageOrigin(this.settings)}`,
    ].join('; ')
  }

  private async sendDocument(file: string, response: ServerResponse): Promise<void> {
    const [html] = await Promise.all([readFile(file, 'utf8'), this.gate])
    response.setHeader('Cache-Control', 'no-store')
    response.end(writePageSettings(html, this.settings))
  }

  private fileOf(url: string): string | undefined {
    try {
      const path = decodeURIComponent(new URL(url, this.blankAddress).pathname)
      if (path.includes('\0')) return
      const file = join(this.folder, normalize(path))
      if (!file.startsWith(this.folder + sep)) return
      return path.endsWith('/') ? join(file, 'index.html') : file
    } catch {
      return
    }
  }
}
