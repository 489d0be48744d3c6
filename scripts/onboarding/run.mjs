/**
 * `node scripts/onboarding/run.mjs [name…]` takes the pictures of the welcome, of the sample models and of the
 * README anew, from the running application. They are committed: run it when houses, gardens or the photographic view
 * have changed.
 */
import { join } from 'node:path'
import { runnerImport } from 'vite'
import { build } from '../build.mjs'
import { ROOT, setUp } from '../setup.mjs'

process.env.TAVELIN_BROWSER = setUp()
await build()
const { module } = await runnerImport(join(ROOT, 'scripts/onboarding/capture.ts'), {
  root: ROOT,
  configFile: false,
})
await module.capture(ROOT, process.argv.slice(2))
process.exit()
