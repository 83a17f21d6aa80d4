import { mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { readSettings } from './settings'
import { StartFailure } from './startFailure.mjs'

let folder: string

beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'broken-start-'))
})
afterEach(() => {
  vi.unstubAllEnvs()
  rmSync(folder, { recursive: true })
})

it.each([
  ['{ "pagePort": 1, ', 'FILE'],
  ['{ "hosts": { "ai": "nowhere" } }', '"ai" under "hosts"'],
  ['{ "hosts": { "ai": "http://127.0.0.1:port" } }', '"ai" under "hosts"'],
  ['{ "pagePort": "4310a" }', '"pagePort" in the settings is no port: 4310a'],
  ['{ "pagePort": 65536 }', '"pagePort"'],
])('settings such as %s are named to the user', (text, named) => {
  const file = join(folder, 'mine.json')
  writeFileSync(file, text)
  vi.stubEnv('KELVORA_SETTINGS', file)
  const read = () => readSettings(join(import.meta.dirname, 'settings.json'))
  expect(read).toThrow(StartFailure)
  expect(read).toThrow(named.replace('FILE', file))
})
