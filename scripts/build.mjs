import { spawn } from 'node:child_process'
import { mkdirSync, readdirSync, rmSync, statSync, utimesSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { programFolder, projectFolder } from './programFolder.mjs'

const services = {
  name: 'services',
  options: ['--config', 'vite.node.config.ts', '--mode', 'services'],
}
const parts = [
  { name: 'page', options: [] },
  { name: 'main process', options: ['--config', 'vite.node.config.ts', '--mode', 'main'] },
  services,
]

const sources = ['main', 'platform', 'render', 'services', 'package-lock.json']

const stamp = join(programFolder, 'built')

/** Builds the program, unless it is newer than all that it is built from. */
export async function buildProgram() {
  const startedAt = new Date()
  if (newestSource() < timeOf(stamp)) return
  rmSync(stamp, { force: true })
  await Promise.all(parts.map((part) => buildPart(part)))
  mkdirSync(programFolder, { recursive: true })
  writeFileSync(stamp, '')
  // What was changed during the build belongs to the next one.
  utimesSync(stamp, startedAt, startedAt)
}

/**
 * Builds the services alone, apart from the program.
 * @param {string} folder
 */
export const buildServices = (folder) => buildPart(services, { KELVORA_OUT: folder })

/**
 * @param {{ name: string, options: string[] }} part
 * @param {NodeJS.ProcessEnv} [env]
 */
function buildPart({ name, options }, env) {
  const vite = join(projectFolder, 'node_modules/vite/bin/vite.js')
  return /** @type {Promise<void>} */ (
    new Promise((resolve, reject) => {
      let output = ''
      // The lock that is passed by knows nothing of builds that go to different folders.
      const build = spawn(process.execPath, [vite, 'build', '--bypass-lock', ...options], {
        cwd: projectFolder,
        // Tests, which build as well, have another one, with which the page would check itself all the time.
        env: { ...process.env, NODE_ENV: 'production', ...env },
      })
      for (const stream of [build.stdout, build.stderr]) {
        stream.on('data', (text) => (output += text))
      }
      build.on('exit', (code) => {
        if (code === 0) resolve()
        else reject(new Error(`The ${name} does not build:\n${output}`))
      })
    })
  )
}

function newestSource() {
  const rootFiles = readdirSync(projectFolder).filter((name) => /\.(ts|mjs|json)$/.test(name))
  return Math.max(...[...sources, ...rootFiles].map((name) => newestIn(join(projectFolder, name))))
}

/**
 * @param {string} path
 * @returns {number}
 */
function newestIn(path) {
  const facts = statSync(path)
  if (!facts.isDirectory()) return facts.mtimeMs
  return Math.max(facts.mtimeMs, ...readdirSync(path).map((name) => newestIn(join(path, name))))
}

/** @param {string} path */
function timeOf(path) {
  return statSync(path, { throwIfNoEntry: false })?.mtimeMs ?? 0
}

if (process.argv[1] === fileURLToPath(import.meta.url)) await buildProgram()
