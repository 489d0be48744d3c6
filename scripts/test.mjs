/**
 * `npm test`: sets the machine up as `npm start` does, then runs all checks, the unit tests
 * and the whole-application tests.
 */
import { build } from './build.mjs'
import { run, setUp } from './setup.mjs'

process.env.TAVELIN_BROWSER = setUp()
run('npm', ['run', '-s', 'check'])
run('npx', ['vitest', 'run', '--project', 'unit'])
await build()
run('npx', ['vitest', 'run', '--project', 'application'])
