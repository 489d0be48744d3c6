/**
 * Paints the pictures of the materials again: `node scripts/textures/run.mjs [id…]`, all by default.
 * The result goes to `textures/` and is committed, since users of the application do not paint.
 */
import { writeFileSync } from 'node:fs'
import { availableParallelism } from 'node:os'
import { join } from 'node:path'
import { pathToFileURL } from 'node:url'
import { parentPort, Worker } from 'node:worker_threads'
import { ROOT } from '../setup.mjs'

const BUNDLE = pathToFileURL(join(ROOT, '.cache', 'textures', 'paint.mjs')).href

if (parentPort) {
  const { paintByName } = await import(BUNDLE)
  parentPort.on('message', async (name) => {
    await paintByName(name, join(ROOT, 'textures'))
    parentPort?.postMessage(name)
  })
} else {
  const { build } = await import('vite')
  await build({
    configFile: false,
    root: ROOT,
    logLevel: 'warn',
    build: {
      ssr: 'scripts/textures/paint.ts',
      outDir: '.cache/textures',
      target: 'node20',
      minify: false,
      rolldownOptions: { output: { entryFileNames: 'paint.mjs' } },
    },
  })
  /** @type {typeof import('./paint')} */
  const { NAMES, licenceText } = await import(BUNDLE)
  const asked = process.argv.slice(2)
  const unknown = asked.filter((name) => !NAMES.includes(name))
  if (unknown.length) {
    console.error(`No such set: ${unknown.join(', ')}. There are ${NAMES.join(', ')}.`)
    process.exit(1)
  }
  await paintAll(asked.length ? asked : [...NAMES])
  writeFileSync(join(ROOT, 'textures', 'LICENCES.txt'), licenceText())
}

/** @param {string[]} names */
async function paintAll(names) {
  const start = performance.now()
  const total = names.length
  const painters = Array.from({ length: Math.min(total, availableParallelism()) }, async () => {
    const worker = new Worker(new URL(import.meta.url))
    for (let name = names.shift(); name; name = names.shift()) {
      const began = performance.now()
      await new Promise((resolve, reject) => {
        worker.once('message', resolve)
        worker.once('error', reject)
        worker.postMessage(name)
      })
      console.log(`${name}  ${((performance.now() - began) / 1000).toFixed(1)} s`)
    }
    await worker.terminate()
  })
  await Promise.all(painters)
  console.log(`${total} painted in ${((performance.now() - start) / 1000).toFixed(0)} s`)
}
