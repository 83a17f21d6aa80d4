import { spawn } from 'node:child_process'
import { randomUUID } from 'node:crypto'
import { once } from 'node:events'
import { join } from 'node:path'
import { pathToFileURL } from 'node:url'
import { expect, it } from 'vitest'
import { takeTurn } from './takeTurn.mjs'

it('waits for another process, also when that is killed', async () => {
  const name = randomUUID()
  const file = pathToFileURL(join(import.meta.dirname, 'takeTurn.mjs')).href
  const script = `import(${JSON.stringify(file)})
    .then(({ takeTurn }) => takeTurn('${name}'))
    .then(() => { console.log('mine'); setInterval(() => {}, 1000) })`
  const other = spawn(process.execPath, ['-e', script])
  await once(other.stdout, 'data')

  const turn = takeTurn(name, () => 'in the test').then(() => other.killed)
  await new Promise((resolve) => setTimeout(resolve, 100))
  other.kill('SIGKILL')
  await once(other, 'exit')
  expect(await turn).toBe(true)
  expect(await takeTurn(name)).toBe('in the test')
})
