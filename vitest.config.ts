import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { defineConfig, mergeConfig } from 'vitest/config'
import { pageScripts } from './platform/pageScriptPlugin.ts'
import viteConfig from './vite.config.ts'

const root = import.meta.dirname

const pageTests = readdirSync(join(root, 'render'), { recursive: true, encoding: 'utf8' })
  .filter((name) => name.endsWith('.test.ts'))
  .map((name) => `render/${name.replaceAll('\\', '/')}`)
const replacesModules = (file: string) =>
  readFileSync(join(root, file), 'utf8').includes('vi.mock(')

const page = {
  root,
  environment: 'happy-dom',
  setupFiles: ['tests/pageSetup.ts'],
  server: { deps: { inline: ['element-plus'] } },
}

export default mergeConfig(
  viteConfig,
  defineConfig({
    root,
    test: {
      // A busy machine takes some seconds to load a page's parts or to write the sample data.
      testTimeout: 20_000,
      hookTimeout: 20_000,
      projects: [
        // To load the page's parts takes longer than most of its tests, so those that leave them as they are share them.
        {
          extends: true,
          test: {
            ...page,
            name: 'page',
            include: pageTests.filter((file) => !replacesModules(file)),
            isolate: false,
          },
        },
        {
          extends: true,
          test: { ...page, name: 'page alone', include: pageTests.filter(replacesModules) },
        },
        {
          extends: true,
          plugins: [pageScripts()],
          test: {
            name: 'node',
            root,
            // Papers are read by processes of their own, for which a busy machine takes its time.
            testTimeout: 60_000,
            globalSetup: 'tests/builtReader.ts',
            include: ['{main,platform,services,scripts}/**/*.test.ts', '*.test.ts'],
            environment: 'node',
            isolate: false,
          },
        },
      ],
    },
  }),
)
