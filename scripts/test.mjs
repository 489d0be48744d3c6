/**
 * `npm test`: sets the machine up as `npm start` does, then runs all checks, the unit tests
 * and the whole-application tests.
 */
import { build } from './build.mjs'
import { npm, setUp } from './setup.mjs'

process.env.TAVELIN_BROWSER = setUp()
npm('run', '-s', 'check')
npm('exec', '--', 'vitest', 'run', '--project', 'unit')
await build()
npm('exec', '--', 'vitest', 'run', '--project', 'application')
