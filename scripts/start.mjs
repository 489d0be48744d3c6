/**
 * `npm start`: sets the machine up, builds what is stale, starts the local service when no other is
 * named, and opens the application. Arguments go to the application: `npm start -- house.tavelin`.
 */
import { spawn } from 'node:child_process'
import { join, resolve } from 'node:path'
import { build } from './build.mjs'
import { startService } from './localService.mjs'
import { ROOT, setUp } from './setup.mjs'

const browser = setUp()
await build()

const service = process.env.TAVELIN_API_URL?.trim() ? null : await startService()

// npm runs scripts in the project's folder; a relative file name means the folder the user stands in.
const launchFolder = process.env.INIT_CWD ?? process.cwd()
const args = process.argv.slice(2).map((arg) => (arg.endsWith('.tavelin') ? resolve(launchFolder, arg) : arg))

const application = spawn(process.execPath, [join(ROOT, 'dist/host/main.js'), ...args], {
  stdio: 'inherit',
  env: {
    ...process.env,
    TAVELIN_BROWSER: browser,
    ...(service && { TAVELIN_API_URL: service.address }),
  },
})

// Ctrl+C reaches the whole group; the application asks about unsaved work and ends in its own time.
for (const signal of /** @type {const} */ (['SIGINT', 'SIGTERM', 'SIGHUP'])) {
  process.on(signal, () => application.kill(signal))
}
application.on('exit', (code) => {
  service?.stop()
  process.exit(code ?? 1)
})
