/**
 * `npm run talk -- fr garden "peins le banc en bleu" "et la table ?"`: what the local architect answers, and what each
 * request changes in the model. The scenes are plot, house and garden. For many at once it takes a file with a line
 * "id, language, scene, requests" each, parted by tabs and the requests by "⏎", and answers a line of JSON for each.
 */
import { existsSync, readFileSync, rmSync } from 'node:fs'
import { createRequire } from 'node:module'
import { join } from 'node:path'
import { build } from 'vite'
import { ROOT } from './setup.mjs'

const { JSDOM } = createRequire(import.meta.url)('jsdom') // it has no types
const OF_PAGE = ['Event', 'EventTarget', 'CustomEvent', 'MessageEvent'] // Node has others of these names
const { window } = new JSDOM('<!doctype html><body>', { url: 'http://localhost/', pretendToBeVisual: true })
for (const name of Object.getOwnPropertyNames(window)) {
  if (name in globalThis && !OF_PAGE.includes(name)) continue
  Object.defineProperty(globalThis, name, { configurable: true, writable: true, value: window[name] })
}

// In one piece it starts in a third of the time.
const outDir = join(ROOT, 'node_modules/.talk', String(process.pid))
await build({
  root: ROOT,
  configFile: false,
  logLevel: 'error',
  build: { ssr: 'tests/talk/talk.ts', outDir, minify: false, copyPublicDir: false },
})
const module = await import(join(outDir, 'talk.js')).finally(() => rmSync(outDir, { recursive: true }))
const [first = '', scene = 'plot', ...requests] = process.argv.slice(2)

if (existsSync(first)) {
  for (const line of readFileSync(first, 'utf8').split('\n').filter(Boolean)) {
    const [id, language, scene, said = ''] = line.split('\t')
    const result = await module.talk(
      language,
      scene,
      said.split('⏎').map((text) => text.trim()),
    )
    console.log(JSON.stringify({ id, ...result }))
  }
} else {
  const { turns } = await module.talk(first, scene, requests)
  for (const { request, answer, changes, actions } of turns) {
    console.log(
      [`\n> ${request}`, answer, ...changes.map((/** @type {string} */ change) => `  ${change}`)].join('\n'),
    )
    if (process.env.ACTIONS) console.log(JSON.stringify(actions, null, 1))
  }
}
process.exit()
