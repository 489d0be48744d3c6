/**
 * `npm start`: sets the machine up, builds what is stale, and opens the application, with the local service
 * beside it when no other is named. Arguments go to the application: `npm start -- house.tavelin`.
 */
import { spawn } from 'node:child_process'
import { join, resolve } from 'node:path'
import { build } from './build.mjs'
import { startService } from './localService.mjs'
import { ROOT, setUp } from './setup.mjs'

const browser = setUp()
await build()

// npm runs scripts in the project's folder; a relative file name means the folder the user stands in.
const launchFolder = process.env.INIT_CWD ?? process.cwd()
const args = process.argv.slice(2).map((arg) => (arg.endsWith('.tavelin') ? resolve(launchFolder, arg) : arg))

const ownService = !process.env.TAVELIN_API_URL?.trim()
const application = spawn(process.execPath, [join(ROOT, 'dist/host/main.js'), ...args], {
  stdio: ownService ? ['inherit', 'inherit', 'inherit', 'ipc'] : 'inherit',
  env: { ...process.env, TAVELIN_BROWSER: browser, ...(ownService && { TAVELIN_API_URL: 'announced' }) },
})

/** @type {(() => void) | undefined} */
let stopService
if (ownService) {
  startService().then(
    ({ address, stop }) => {
      stopService = stop
      if (application.connected) application.send(address, () => {}) // it may be ending just now
    },
    (error) => {
      console.error(error.message)
      application.disconnect() // it then works offline
    },
  )
}

// Ctrl+C and the end of the terminal reach the application too. It asks about unsaved work and ends in its own
// time; told a second time it would end at once.
for (const signal of ['SIGINT', 'SIGHUP']) process.on(signal, () => {})
process.on('SIGTERM', () => application.kill())
application.on('exit', (code) => {
  stopService?.()
  process.exit(code ?? 1)
})
