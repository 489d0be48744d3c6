/**
 * `npm test`: sets the machine up as `npm start` does, then checks types, style and import directions,
 * and runs the unit tests and the whole-application tests.
 */
import { build } from './build.mjs'
import { run, setUp } from './setup.mjs'

process.env.TAVELIN_BROWSER = setUp()
run('npx', ['tsc', '--noEmit'])
run('npx', ['biome', 'check', '--error-on-warnings', '.'])
run('node', ['scripts/rooms.mjs'])
run('npx', ['vitest', 'run', '--project', 'unit'])
await build()
run('npx', ['vitest', 'run', '--project', 'application'])
