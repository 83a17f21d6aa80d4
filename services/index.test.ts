import {
  existsSync,
  mkdirSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  rmSync,
  writeFileSync,
} from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, it } from 'vitest'
import { Database } from './frame/database'
import { PortTakenError } from './frame/listeners'
import { startServices } from './index'
import { onFreePorts, startTestServices } from './testServices'

it('a second start takes nothing away from the running services', async () => {
  const services = await startTestServices()
  const arriving = join(services.dataFolder, 'incoming/paper.pdf')
  mkdirSync(join(services.dataFolder, 'incoming'), { recursive: true })
  writeFileSync(arriving, '%PDF-1.7')
  const second = startServices(services.settings, services.dataFolder)
  await expect(second).rejects.toThrow(PortTakenError)
  expect(existsSync(arriving)).toBe(true)
  await services.close()
})

it.each([
  ['that is none', () => Buffer.from('no database'.repeat(1000))],
  ['that is empty', () => Buffer.alloc(0)],
  ['with a damaged page', (sound: Buffer) => sound.fill(7, sound.length / 2)],
])('keeps a database %s under its date, begins anew and says so', async (_case, damage) => {
  const folder = mkdtempSync(join(tmpdir(), 'damaged-'))
  const file = join(folder, 'services.db')
  const start = () => onFreePorts((settings) => startServices(settings, folder))
  await (await start()).started.close()
  const db = new Database(file)
  db.get('PRAGMA wal_checkpoint(TRUNCATE)')
  await db.close()
  const damaged = damage(readFileSync(file))
  writeFileSync(file, damaged)

  const { settings, started } = await start()
  const kept = readdirSync(folder).find((name) => /^services damaged \d{4}-\d\d-\d\d/.test(name))!
  expect(readFileSync(join(folder, kept))).toEqual(damaged)
  const { name: username, password } = settings.demoAccount
  const answer = await fetch(`${settings.hosts.ai}/user/login`, {
    method: 'POST',
    body: JSON.stringify({ username, password }),
  })
  const msg = expect.stringContaining(join(folder, kept))
  expect(await answer.json()).toMatchObject({ code: 0, msg })
  await started.close()
  rmSync(folder, { recursive: true })
})
