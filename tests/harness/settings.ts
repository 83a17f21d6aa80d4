import { randomInt } from 'node:crypto'
import { createServer } from 'node:net'
import { join } from 'node:path'
import { readSettings, type Hosts, type Settings } from '../../settings'

const defaults = readSettings(join(import.meta.dirname, '../../settings.json'))
const roles = Object.keys(defaults.hosts) as (keyof Hosts)[]

export interface TestSettings {
  settings: Settings
  /** A port on which the browser engine takes test commands. */
  enginePort: number
}

/** The usual settings, with ports that no other run on this machine uses. */
export async function makeSettings(changes: Partial<Settings> = {}): Promise<TestSettings> {
  const first = await freeRange()
  const hosts = roles.map((role, index) => [role, `http://127.0.0.1:${first + 2 + index}`])
  return {
    settings: {
      ...defaults,
      pagePort: first,
      hosts: Object.fromEntries(hosts) as Hosts,
      samplePaper: false,
      ...changes,
    },
    enginePort: first + 1,
  }
}

/** Below the ports that the system hands out by itself, and beside those that browsers refuse. */
const [FIRST_PORT, END_OF_PORTS] = [12_000, 32_000]
const WORKERS = 16
const PORTS_OF_A_WORKER = (END_OF_PORTS - FIRST_PORT) / WORKERS

const worker = Number(process.env.VITEST_POOL_ID ?? 0) % WORKERS
const rangeLength = roles.length + 2
const rangeCount = Math.floor(PORTS_OF_A_WORKER / rangeLength)
let range = randomInt(rangeCount)

/**
 * Each worker has ports of its own and takes them in turn: one that is free may be about to be used, or belong
 * to a program that is just starting anew. Where in its ports it begins differs from run to run, as several may
 * go on at a time.
 */
async function freeRange(): Promise<number> {
  for (;;) {
    range = (range + 1) % rangeCount
    const first = FIRST_PORT + worker * PORTS_OF_A_WORKER + range * rangeLength
    const ports = Array.from({ length: rangeLength }, (_, index) => first + index)
    if ((await Promise.all(ports.map(isFree))).every(Boolean)) return first
  }
}

function isFree(port: number): Promise<boolean> {
  return new Promise((resolve) => {
    const server = createServer()
    server.once('error', () => resolve(false))
    server.listen(port, '127.0.0.1', () => server.close(() => resolve(true)))
  })
}
