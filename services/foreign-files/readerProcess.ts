/**
 * A process of its own, which reads files that others have made, one at a time. Such a file may be made to
 * take all time and memory: a second thread watches the reading, and ends the process when it goes too far.
 * It has the ordinary priority: somebody waits for the file, and on a busy machine a lower one gets no time.
 */
import { Worker } from 'node:worker_threads'
import { onParentEnd } from '../../base/parentProcess'
import { Failure } from '../frame/answer'
import { readers, type Readers } from './readers'

export interface Order {
  kind: keyof Readers
  values: unknown[]
}

export type Fault = Pick<NodeJS.ErrnoException, 'name' | 'message' | 'stack' | 'code'>

export type Answer =
  { result: unknown } | { refusal: Pick<Failure, 'code' | 'message' | 'status'> } | { fault: Fault }

export type News = { percent: number } | { answer: Answer; memory: number }

const MAX_BYTES = 2 * 1024 ** 3

/**
 * Counts all memory of the process: what a file unpacks to lies mostly outside the scripts' own. Time counts
 * while the process works, so that a busy machine fails no file; one that only waits has ten times as much.
 * A reader that is busy doesn't notice either that the services have ended.
 */
const watcher = new Worker(
  `let maxMs = Infinity, work, start
   require('node:worker_threads').parentPort.on('message', (allowed) => {
     maxMs = allowed
     work = process.cpuUsage()
     start = performance.now()
   })
   const hasEnded = (id) => {
     try {
       return !process.kill(id, 0)
     } catch {
       return true
     }
   }
   setInterval(() => {
     const { user, system } = process.cpuUsage(work)
     const isTooLong = (user + system) / 1000 > maxMs || performance.now() - start > 10 * maxMs
     const isTooMuch = process.memoryUsage.rss() > ${MAX_BYTES}
     if (isTooLong || isTooMuch || hasEnded(${process.ppid})) process.kill(process.pid, 'SIGKILL')
   }, 50)`,
  { eval: true },
)

const tell = (news: News) => process.send!(news)

onParentEnd(() => process.exit())
// A terminal that is closed tells us as well, but the services end us when they need us no more.
for (const signal of ['SIGINT', 'SIGHUP']) process.on(signal, () => {})
process.on('message', async ({ kind, values }: Order) => {
  const { read, maxMs } = readers[kind]
  watcher.postMessage(maxMs)
  const answer = await read(values as never, (percent) => {
    watcher.postMessage(maxMs)
    tell({ percent })
  }).then((result): Answer => ({ result }), explained)
  watcher.postMessage(Infinity)
  tell({ answer, memory: process.memoryUsage.rss() })
})

function explained(error: unknown): Answer {
  if (error instanceof Failure) {
    const { code, message, status } = error
    return { refusal: { code, message, status } }
  }
  const { name, message, stack, code } = error as NodeJS.ErrnoException
  return { fault: { name, message, stack, code } }
}
