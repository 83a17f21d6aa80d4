import { afterEach, it } from 'vitest'
import { execSync } from 'node:child_process'
import { openInBrowser, stopPrograms } from './harness/program'
afterEach(stopPrograms)
const kids = () => {
  const out = execSync('ps -eo pid,ppid,cputimes,time,args --no-headers', {encoding:'utf8', maxBuffer: 1e8}).split('\n').map(l => l.trim().split(/\s+/))
  const own = new Set([String(process.pid)])
  const res: Record<string, number> = {}
  for (let i = 0; i < 4; i++) for (const [pid, ppid] of out) if (own.has(ppid)) own.add(pid)
  for (const row of out) if (own.has(row[0])) {
    const type = /--type=(\S+)/.exec(row.join(' '))?.[1] ?? row[4]?.split('/').pop()
    const sub = /--utility-sub-type=(\S+)/.exec(row.join(' '))?.[1] ?? ''
    const stat = (() => { try { return execSync(`cat /proc/${row[0]}/stat`, {encoding:'utf8'}).split(') ')[1].split(' ') } catch { return [] } })()
    const k = type + ' ' + sub
    if (type === 'renderer' || type === 'gpu-process' || type==='chromium') {
      for (const line of execSync(`cat /proc/${row[0]}/task/*/stat 2>/dev/null || true`, {encoding:'utf8'}).split('\n').filter(Boolean)) {
        const name = type + '/' + /\((.*)\)/.exec(line)![1].replace(/\d+$/, '')
        const s = line.split(') ')[1].split(' ')
        res[name+'|u'] = (res[name+'|u'] ?? 0) + Number(s[11]) * 10
        res[name+'|s'] = (res[name+'|s'] ?? 0) + Number(s[12]) * 10
      }
    } else
    res[k] = (res[k] ?? 0) + (Number(stat[11]) + Number(stat[12])) * 10
  }
  return res
}
for (const n of [1,2,3,4]) it('n'+n, async () => {
  const a = kids()
  const { page, signIn } = await openInBrowser()
  const b = kids()
  await signIn()
  const c = kids()
  await page.getByRole('textbox', { name: '正文' }).click()
  await new Promise(r => setTimeout(r, 500))
  const d = kids()
  const diff = (x: any, y: any) => Object.entries(y).map(([k, v]: any) => [k, v - (x[k] ?? 0)]).filter(([, v]) => v > 30).map(x => x.join(':')).join(' ')
  console.log(n, '\nopen', diff(a,b), '\nsign', diff(b,c), '\ntext', diff(c,d))
})
