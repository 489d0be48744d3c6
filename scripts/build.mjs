/**
 * Builds the four programs below `dist/`. A target whose sources have not changed since its last build
 * is left as it is, so that starting the application again takes seconds.
 */
import { createHash } from 'node:crypto'
import { existsSync, mkdirSync, readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { ROOT } from './setup.mjs'

/** @typedef {import('vite').InlineConfig} InlineConfig */

/**
 * @typedef {object} Target
 * @property {string} output the file that must exist, below `dist/`
 * @property {string[]} sources files and folders that it is made from
 * @property {InlineConfig} config
 */

const SHARED_SOURCES = ['package.json', 'package-lock.json', 'shared', 'scripts/build.mjs']

/** @type {Record<string, Target>} */
const TARGETS = {
  page: {
    output: 'page/index.html',
    sources: ['index.html', 'vite.config.ts', 'src', 'textures', 'onboarding'],
    config: {},
  },
  host: {
    output: 'host/main.js',
    sources: ['host'],
    config: nodeProgram('host/main/index.ts', 'dist/host', 'main.js'),
  },
  bridge: {
    output: 'bridge/bridge.js',
    sources: ['host/shell'],
    config: {
      configFile: false,
      build: {
        outDir: 'dist/bridge',
        lib: {
          entry: 'host/shell/chromium/page/index.ts',
          formats: ['iife'],
          name: 'tavelinBridge',
          fileName: () => 'bridge.js',
        },
      },
    },
  },
  localService: {
    output: 'localService/main.js',
    sources: ['localService'],
    config: nodeProgram('localService/index.ts', 'dist/localService', 'main.js'),
  },
}

/**
 * A program for Node: our own files in one bundle, packages left to `node_modules`.
 * @param {string} entry
 * @param {string} outDir
 * @param {string} name
 * @returns {InlineConfig}
 */
function nodeProgram(entry, outDir, name) {
  return {
    configFile: false,
    build: {
      ssr: entry,
      outDir,
      target: 'node20',
      minify: false,
      sourcemap: true,
      rolldownOptions: { output: { entryFileNames: name } },
    },
  }
}

/** @param {string[]} names the targets to bring up to date; all by default */
export async function build(names = Object.keys(TARGETS)) {
  const { NODE_ENV } = process.env
  process.env.NODE_ENV = 'production' // a developer's own value would put the libraries' checks into the page
  for (const name of names) {
    const target = TARGETS[name]
    if (!target) throw new Error(`No such target: ${name}. There are ${Object.keys(TARGETS).join(', ')}.`)
    const stamp = join(ROOT, 'dist', `${name}.stamp`)
    const state = sourceState([...target.sources, ...SHARED_SOURCES])
    const isFresh =
      existsSync(join(ROOT, 'dist', target.output)) &&
      existsSync(stamp) &&
      readFileSync(stamp, 'utf8') === state
    if (isFresh) continue
    console.log(`Building ${name}…`)
    const vite = await import('vite') // not installed yet when this file is first read
    await vite.build({ root: ROOT, logLevel: 'warn', ...target.config })
    mkdirSync(join(ROOT, 'dist'), { recursive: true })
    writeFileSync(stamp, state)
  }
  if (NODE_ENV === undefined) delete process.env.NODE_ENV
  else process.env.NODE_ENV = NODE_ENV
}

/**
 * One text that changes whenever a source file does. Times and sizes are enough and quick to read.
 * @param {string[]} sources
 */
function sourceState(sources) {
  const hash = createHash('sha256')
  /** @param {string} path */
  const add = (path) => {
    const stats = statSync(join(ROOT, path), { throwIfNoEntry: false })
    if (stats?.isDirectory()) for (const name of readdirSync(join(ROOT, path)).sort()) add(join(path, name))
    else if (stats && !/\.test\.tsx?$/.test(path)) hash.update(`${path}|${stats.size}|${stats.mtimeMs}\n`)
  }
  for (const source of sources) add(source)
  return hash.digest('hex')
}

if (process.argv[1] === join(ROOT, 'scripts', 'build.mjs')) {
  await build(process.argv.length > 2 ? process.argv.slice(2) : undefined)
}
