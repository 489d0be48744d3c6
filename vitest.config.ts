import { defineConfig } from 'vitest/config'
import { BaseSequencer, type TestSpecification } from 'vitest/node'

/** Newer versions of Node have a `localStorage` of their own, which would hide that of a test's page. */
const WITHOUT_STORAGE = ['--no-experimental-webstorage'].filter((flag) =>
  process.allowedNodeEnvironmentFlags.has(flag),
)

/** Beginnings of paths. A file that takes minutes and begins last is waited for alone. */
const LONGEST = [
  'tests/presentation',
  'tests/months',
  'tests/plot',
  'tests/clientScreens',
  'tests/exchange',
  'src/site/siting/',
  'host/services/killedSaves',
  'src/arch/services/services',
  'src/arch/house/build/',
  'src/site/terrain/',
  'src/site/garden/',
  'src/drawings/planSet',
]

/** The longest first, also on a fresh machine, where no earlier run tells which these are. */
class LongestFirst extends BaseSequencer {
  override async sort(files: TestSpecification[]) {
    const rank = ({ moduleId }: TestSpecification) => {
      const place = LONGEST.findIndex((path) => moduleId.startsWith(`${this.ctx.config.root}/${path}`))
      return place < 0 ? LONGEST.length : place
    }
    return (await super.sort(files)).sort((a, b) => rank(a) - rank(b))
  }
}

// Unit tests stand beside their file and run in plain Node; a test of components asks for its page
// with a first line `// @vitest-environment jsdom`. The application tests in `tests/` start the built
// programs as a user does, a few at a time, since each opens a browser.
export default defineConfig({
  test: {
    globalSetup: 'tests/temporaryFolder.ts',
    sequence: { sequencer: LongestFirst },
    projects: [
      {
        test: {
          name: 'unit',
          include: ['{src,host,localService,shared,scripts}/**/*.test.{ts,tsx}'],
          setupFiles: 'tests/patience.ts',
          execArgv: WITHOUT_STORAGE,
          testTimeout: 120_000,
          hookTimeout: 120_000, // they run at low priority beside the application tests
        },
      },
      {
        test: {
          name: 'application',
          include: ['tests/**/*.test.ts'],
          testTimeout: 180_000,
          hookTimeout: 180_000,
          maxWorkers: '60%', // of the cores
        },
      },
    ],
  },
})
