import { fork, type ChildProcess } from 'node:child_process'
import { on } from 'node:events'
import { existsSync } from 'node:fs'
import { join } from 'node:path'
import { Failure } from '../frame/answer'
import { programFolder } from '../frame/programFolder'
import type { Answer, Fault, News, Order } from './readerProcess'
import { readers, type OnProgress, type Readers } from './readers'
import { Turns } from './turns'

type Kind = keyof Readers
type Values<K extends Kind> = Parameters<Readers[K]['read']>[0]
type Result<K extends Kind> = Awaited<ReturnType<Readers[K]['read']>>

/** So many files of a kind are read at a time: each may fill as much memory as its process is allowed. */
export const MOST_AT_ONCE = 3

/** So much memory may a reader hold between two files. */
const MOST_LEFT = 500 * 1024 ** 2

/** A file that took more time or memory than any honest one does. It would do so again. */
export class TooComplex extends Failure {
  constructor() {
    super(413, '文件过大或过于复杂，读取时超出了时间或内存的限制', 413)
  }
}

class ReaderCrash extends Error {}

/**
 * Reads files from elsewhere, each in a process that it has for itself: whatever a file does to its reader,
 * the services go on answering. One process stays ready for the next small file.
 */
export class ForeignFiles {
  readonly #running = new Set<ChildProcess>()
  readonly #turns = new Map<Kind, Turns>()
  #ready?: ChildProcess
  #isClosed = false

  /** Rejects with a `Failure` where the user shall know the reason. */
  read<K extends Kind>(
    kind: K,
    values: Values<K>,
    onProgress: OnProgress = () => {},
  ): Promise<Result<K>> {
    const turns = this.#turns.get(kind) ?? new Turns(MOST_AT_ONCE)
    this.#turns.set(kind, turns)
    return turns.take(() => this.#readSafely({ kind, values }, onProgress) as Promise<Result<K>>)
  }

  /** Does ahead of time what the first file would wait for. */
  warmUp(): void {
    this.#ready ??= this.#start()
  }

  close(): void {
    this.#isClosed = true
    for (const reader of this.#running) reader.kill('SIGKILL')
  }

  async #readSafely(order: Order, onProgress: OnProgress): Promise<unknown> {
    try {
      return await this.#read(order, onProgress)
    } catch (error) {
      if (!(error instanceof ReaderCrash)) throw error
      console.error('A reader is started anew:', error)
    }
    // Libraries that draw may crash by chance, but twice only when they get no memory for what the file holds.
    return this.#read(order, onProgress).catch((error: unknown) => {
      throw error instanceof ReaderCrash ? new TooComplex() : error
    })
  }

  async #read(order: Order, onProgress: OnProgress): Promise<unknown> {
    if (this.#isClosed) throw new Error('The services are closing')
    const { isHeavy } = readers[order.kind]
    const reader = (!isHeavy && this.#takeReady()) || this.#start()
    try {
      return await ask(reader, order, onProgress)
    } finally {
      const isGone = reader.killed || !this.#running.has(reader)
      if (isHeavy || this.#ready || isGone) reader.kill('SIGKILL')
      else this.#ready = reader
    }
  }

  #takeReady(): ChildProcess | undefined {
    const reader = this.#ready
    this.#ready = undefined
    return reader
  }

  #start(): ChildProcess {
    // Tests run the services from their sources, but have built this process, which starts sooner.
    const built = join(process.env.KELVORA_BUILT ?? programFolder, 'services/readerProcess.js')
    const [program, ...source] = existsSync(built)
      ? [built]
      : [join(programFolder, 'scripts/loadSource.mjs'), 'services/foreign-files/readerProcess.ts']
    const reader = fork(program, source, {
      // Beyond its own limit on all memory, so that it ends by that one.
      execArgv: ['--max-old-space-size=4096'],
      serialization: 'advanced',
    })
    const forget = () => {
      this.#running.delete(reader)
      if (this.#ready === reader) this.#ready = undefined
    }
    this.#running.add(reader)
    return reader.once('exit', forget).once('error', forget)
  }
}

async function ask(reader: ChildProcess, order: Order, onProgress: OnProgress): Promise<unknown> {
  // When it can't be sent, the reader has ended, and that is told below.
  reader.send(order, () => {})
  const answers = on(reader, 'message', { close: ['exit'] }) as AsyncIterable<[News]>
  for await (const [news] of answers) {
    if ('percent' in news) {
      onProgress(news.percent)
      continue
    }
    // What is left of this file shall not count for the next one.
    if (news.memory > MOST_LEFT) reader.kill('SIGKILL')
    return resultOf(news.answer)
  }
  const { exitCode, signalCode } = reader
  // Windows knows no signals.
  const hasEndedItself =
    signalCode === 'SIGKILL' || (process.platform === 'win32' && exitCode === 1)
  throw hasEndedItself
    ? new TooComplex()
    : new ReaderCrash(`The reading process ended with ${signalCode ?? exitCode}`)
}

function resultOf(answer: Answer): unknown {
  if ('result' in answer) return answer.result
  if ('fault' in answer) throw reasonFor(answer.fault)
  const { code, message, status } = answer.refusal
  throw new Failure(code, message, status)
}

/** What lies in the file itself would go wrong again, and is no fault of the services. */
function reasonFor(fault: Fault): Error {
  const error = Object.assign(new Error(), fault)
  // Such as a full disk.
  if (fault.code) return error
  console.error('Reading a file failed:', error)
  return fault.name === 'RangeError'
    ? new TooComplex()
    : new Failure(422, '文件已损坏或格式有误，无法读取')
}
