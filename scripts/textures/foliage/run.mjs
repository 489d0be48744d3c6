/**
 * Paints the pictures of leaves again: `node scripts/textures/foliage/run.mjs [folder…]`, all by default.
 * The result goes to `textures/vegetation/` and is committed.
 */
import { join } from 'node:path'
import { pathToFileURL } from 'node:url'
import { build } from 'vite'
import { ROOT } from '../../setup.mjs'

const CACHE = join(ROOT, '.cache', 'foliage')

await build({
  configFile: false,
  root: ROOT,
  logLevel: 'warn',
  build: {
    ssr: 'scripts/textures/foliage/paint.ts',
    outDir: CACHE,
    target: 'node20',
    minify: false,
    rolldownOptions: { output: { entryFileNames: 'paint.mjs' } },
  },
})
const { FOLDERS, paintFolder } = await import(pathToFileURL(join(CACHE, 'paint.mjs')).href)
const asked = process.argv.slice(2)
const unknown = asked.filter((name) => !FOLDERS.includes(name))
if (unknown.length) {
  console.error(`No such folder: ${unknown.join(', ')}. There are ${FOLDERS.join(', ')}.`)
  process.exit(1)
}
for (const name of asked.length ? asked : FOLDERS) {
  const start = performance.now()
  await paintFolder(name, join(ROOT, 'textures', 'vegetation', name))
  console.log(`${name}  ${((performance.now() - start) / 1000).toFixed(1)} s`)
}
