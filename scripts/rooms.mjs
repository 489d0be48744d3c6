/**
 * Which room may import which. Each row lists what a room may reach besides itself and what stands
 * beside it in the same row; `import type` may point anywhere, since it leaves nothing behind at run time.
 */
import { readdirSync, readFileSync } from 'node:fs'
import { dirname, join, relative, resolve, sep } from 'node:path'
import { ROOT } from './setup.mjs'

/** Version and name of the product, and dictionaries, which import nothing but the way to register them. */
const LEAVES = ['package.json', 'shared']

/** The page from the ground up: a room may import those above it in this list. */
const PAGE_ROOMS = [
  'i18n',
  'geometry',
  'paint',
  'bridge',
  'kit',
  'store',
  'model',
  'arch',
  'site',
  'editor',
  'ai',
  'sketch',
  'drawings',
  'exchange',
  'presentation',
  'workspace',
  'app',
].map((room) => `src/${room}`)

/** What each room may reach besides itself; a file belongs to the first one that its path begins with. */
/** @type {Record<string, string[]>} */
const ROOMS = {
  shared: [],
  localService: [],
  host: [],
  ...Object.fromEntries(PAGE_ROOMS.map((room, i) => [room, PAGE_ROOMS.slice(0, i)])),
}

const IMPORT = /^\s*(?:import|export)\s+(?!type\b)(?:[^'";]*?\sfrom\s+)?['"](\.[^'"]+)['"]/gm

/** @param {string} path @param {string} room */
const isInside = (path, room) => path === room || path.startsWith(`${room}/`) || path.startsWith(`${room}.`)

/** @returns {string[]} one line for each import that points the wrong way */
function wrongImports() {
  const wrong = []
  for (const file of sourceFiles()) {
    const room = Object.entries(ROOMS).find(([name]) => isInside(file, name))
    if (!room || /\.test\.tsx?$/.test(file)) continue
    const [name, allowed] = room
    for (const [, specifier = ''] of readFileSync(join(ROOT, file), 'utf8').matchAll(IMPORT)) {
      const target = relative(ROOT, resolve(ROOT, dirname(file), specifier))
        .split(sep)
        .join('/')
      if ([name, ...allowed, ...LEAVES].some((reachable) => isInside(target, reachable))) continue
      wrong.push(`${file} imports ${target}: ${name} may use ${[...allowed, 'shared'].join(', ')}.`)
    }
  }
  return wrong
}

function sourceFiles() {
  return ['shared', 'localService', 'host', 'src'].flatMap((folder) =>
    readdirSync(join(ROOT, folder), { recursive: true, encoding: 'utf8' })
      .filter((name) => /\.tsx?$/.test(name))
      .map((name) => `${folder}/${name.split(sep).join('/')}`),
  )
}

if (process.argv[1] === join(ROOT, 'scripts', 'rooms.mjs')) {
  const wrong = wrongImports()
  for (const line of wrong) console.error(line)
  process.exit(wrong.length ? 1 : 0)
}
