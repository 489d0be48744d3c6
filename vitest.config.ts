import { defineConfig } from 'vitest/config'

/** Newer versions of Node have a `localStorage` of their own, which would hide that of a test's page. */
const WITHOUT_STORAGE = ['--no-experimental-webstorage'].filter((flag) =>
  process.allowedNodeEnvironmentFlags.has(flag),
)

// Unit tests stand beside their file and run in plain Node; a test of components asks for its page
// with a first line `// @vitest-environment jsdom`. The application tests in `tests/` start the built
// programs as a user does, a few at a time, since each opens a browser.
export default defineConfig({
  test: {
    globalSetup: 'tests/temporaryFolder.ts',
    projects: [
      {
        test: {
          name: 'unit',
          include: ['{src,host,localService,shared,scripts}/**/*.test.{ts,tsx}'],
          setupFiles: 'tests/patience.ts',
          execArgv: WITHOUT_STORAGE,
          testTimeout: 120_000,
        },
      },
      {
        test: {
          name: 'application',
          include: ['tests/**/*.test.ts'],
          testTimeout: 180_000,
          hookTimeout: 180_000,
          maxWorkers: 3,
        },
      },
    ],
  },
})
