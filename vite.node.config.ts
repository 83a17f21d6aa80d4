import { copyFileSync, mkdirSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { defineConfig, type Plugin } from 'vite'
import manifest from './package.json' with { type: 'json' }
import { pageScripts } from './platform/pageScriptPlugin.ts'
import { buildFlags } from './scripts/buildFlags.mjs'
import { programFolder } from './scripts/programFolder.mjs'

const inRoot = (path: string) => fileURLToPath(new URL(path, import.meta.url))

const entries = {
  main: { index: inRoot('main/index.ts'), servePages: inRoot('platform/servePages.ts') },
  services: {
    run: inRoot('services/run.ts'),
    // What journeys run in a process of their own.
    index: inRoot('services/index.ts'),
    readerProcess: inRoot('services/foreign-files/readerProcess.ts'),
  },
}

/** The built program stands on its own: it carries its settings and says which version it is. */
function programFiles(): Plugin {
  return {
    name: 'program-files',
    apply: 'build',
    closeBundle() {
      const { name, productName, version, type } = manifest
      mkdirSync(programFolder, { recursive: true })
      copyFileSync(inRoot('settings.json'), join(programFolder, 'settings.json'))
      writeFileSync(
        join(programFolder, 'package.json'),
        JSON.stringify({ name, productName, version, type }, null, 2) + '\n',
      )
    },
  }
}

/** Builds what runs in Node: `--mode main` or `--mode services`. */
export default defineConfig(({ mode }) => ({
  root: inRoot('.'),
  plugins: [pageScripts(), programFiles()],
  define: buildFlags,
  publicDir: false,
  // The main process is replaced as a whole by an update, so it brings its packages along.
  ssr: mode === 'main' ? { noExternal: true } : {},
  build: {
    ssr: true,
    outDir: join(programFolder, mode),
    emptyOutDir: true,
    target: 'node20',
    rollupOptions: { input: entries[mode as keyof typeof entries] },
  },
}))
