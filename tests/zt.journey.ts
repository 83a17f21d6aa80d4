import { afterEach, it } from 'vitest'
import { writeFileSync } from 'node:fs'
import { openInBrowser, stopPrograms } from './harness/program'
afterEach(stopPrograms)
it('trace', async () => {
  const first = await openInBrowser()
  await first.signIn()
  await stopPrograms()
  const opened = await openInBrowser()
  const { page } = opened
  const url = page.url()
  const browser = page.context().browser()!
  const context = await browser.newContext({ viewport: { width: 1200, height: 800 } })
  const p2 = await context.newPage()
  await browser.startTracing(p2, { categories: ['devtools.timeline','disabled-by-default-devtools.timeline','v8','disabled-by-default-v8.compile','blink','cc','toplevel','fonts','loading'] })
  const resources: string[] = []
  p2.on('response', (r) => { resources.push(`${r.request().resourceType()} ${r.url()}`) })
  await p2.goto(url)
  await p2.waitForTimeout(1500)
  const buf = await browser.stopTracing()
  writeFileSync('/tmp/lead/trace.json', buf)
  writeFileSync('/tmp/lead/resources.txt', resources.join('\n'))
  await context.close()
})
