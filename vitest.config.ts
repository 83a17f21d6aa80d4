import { defineConfig, mergeConfig } from 'vitest/config'
import { pageScripts } from './platform/pageScriptPlugin.ts'
import viteConfig from './vite.config.ts'

const root = import.meta.dirname

export default mergeConfig(
  viteConfig,
  defineConfig({
    root,
    test: {
      // A busy machine takes some seconds to load a page's parts or to write the sample data.
      testTimeout: 20_000,
      hookTimeout: 20_000,
      projects: [
        {
          extends: true,
          test: {
            name: 'page',
            root,
            include: ['render/**/*.test.ts'],
            environment: 'happy-dom',
            setupFiles: ['tests/pageSetup.ts'],
            server: { deps: { inline: ['element-plus'] } },
          },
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
          },
        },
      ],
    },
  }),
)
