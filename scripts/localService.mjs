/** Starts the local service and learns its address from the line it prints once it listens. */
import { spawn } from 'node:child_process'
import { join } from 'node:path'
import { createInterface } from 'node:readline'
import { ROOT } from './setup.mjs'

/** @returns {Promise<{ address: string, stop: () => void }>} */
export function startService() {
  /** @type {import('node:child_process').StdioOptions} */
  const stdio = ['ignore', 'pipe', 'inherit', 'ipc'] // the last one tells it when we are gone
  const child = spawn(process.execPath, [join(ROOT, 'dist/localService/main.js')], { stdio })
  return new Promise((done, fail) => {
    child.once('error', fail)
    child.once('close', (code) => fail(new Error(`The local service ended at once (code ${code}).`)))
    if (!child.stdout) throw new Error('The local service has no output to read.')
    createInterface({ input: child.stdout }).on('line', (line) => {
      console.log(line)
      const address = /https?:\/\/\S+/.exec(line)?.[0]
      if (address) done({ address, stop: () => child.kill() })
    })
  })
}
