/** Starts the local service, learns its address from the line it prints once it listens, and keeps it running. */
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { join } from 'node:path'
import { createInterface } from 'node:readline'
import { setTimeout as wait } from 'node:timers/promises'
import { ROOT } from './setup.mjs'

/**
 * A service that dies is started again at the same address, which is the one the application knows.
 * @param {NodeJS.ProcessEnv} env
 * @returns {Promise<{ address: string, stop: () => void }>}
 */
export async function startService(env = process.env) {
  let isStopped = false
  let { child, address } = await launch(env)
  const sameAddress = { ...env, TAVELIN_SERVICE_PORT: new URL(address).port }

  async function keepRunning() {
    while (!isStopped) {
      if (child.exitCode === null && child.signalCode === null) await once(child, 'exit')
      await wait(1000)
      // ours ends by itself when another one has its data: as long as that one answers, all is well
      if (isStopped || (await answers(address))) continue
      console.error('The local service has ended and is started again.')
      await launch(sameAddress).then(
        (next) => {
          child = next.child
          if (isStopped) child.kill()
        },
        (error) => console.error(error.message),
      )
    }
  }
  keepRunning()

  const stop = () => {
    isStopped = true
    child.kill()
  }
  return { address, stop }
}

/** @param {string} address */
const answers = (address) =>
  fetch(address, { signal: AbortSignal.timeout(5000) }).then(
    () => true,
    () => false,
  )

/**
 * @param {NodeJS.ProcessEnv} env
 * @returns {Promise<{ child: import('node:child_process').ChildProcess, address: string }>}
 */
function launch(env) {
  /** @type {import('node:child_process').StdioOptions} */
  const stdio = ['ignore', 'pipe', 'inherit', 'ipc'] // the last one tells it when we are gone
  const child = spawn(process.execPath, [join(ROOT, 'dist/localService/main.js')], { stdio, env })
  return new Promise((done, fail) => {
    child.once('error', fail)
    child.once('close', (code) =>
      fail(new Error(`Tavelin works without its local service, which ended at once (code ${code}).`)),
    )
    if (!child.stdout) throw new Error('The local service has no output to read.')
    createInterface({ input: child.stdout }).on('line', (line) => {
      console.log(line)
      const address = /https?:\/\/\S+/.exec(line)?.[0]
      if (address) done({ child, address })
    })
  })
}
