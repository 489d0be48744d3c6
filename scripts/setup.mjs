/**
 * Makes a fresh machine ready: packages and a browser for the window. Uses Node alone, since it runs
 * before anything is installed, and skips at once what is already there.
 */
import { spawnSync } from 'node:child_process'
import { createHash } from 'node:crypto'
import { accessSync, constants, existsSync, readFileSync, writeFileSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { fileURLToPath } from 'node:url'

export const ROOT = fileURLToPath(new URL('..', import.meta.url))

const INSTALL_STAMP = join(ROOT, 'node_modules', '.tavelin-lock')

const COMMANDS = [
  'chromium',
  'chromium-browser',
  'google-chrome',
  'google-chrome-stable',
  'chrome',
  'microsoft-edge',
  'microsoft-edge-stable',
  'msedge',
]

const { ProgramFiles = 'C:\\Program Files', LOCALAPPDATA = '' } = process.env
const { 'ProgramFiles(x86)': ProgramFilesX86 = 'C:\\Program Files (x86)' } = process.env

/** @type {Partial<Record<NodeJS.Platform, string[]>>} */
const KNOWN_PLACES = {
  darwin: [
    '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
    '/Applications/Chromium.app/Contents/MacOS/Chromium',
    '/Applications/Microsoft Edge.app/Contents/MacOS/Microsoft Edge',
  ],
  win32: [ProgramFiles, ProgramFilesX86, LOCALAPPDATA].flatMap((folder) => [
    join(folder, 'Google', 'Chrome', 'Application', 'chrome.exe'),
    join(folder, 'Chromium', 'Application', 'chrome.exe'),
    join(folder, 'Microsoft', 'Edge', 'Application', 'msedge.exe'),
  ]),
}

/** @type {Partial<Record<NodeJS.Platform, string>>} */
const INSTALL_HINTS = {
  darwin: 'brew install --cask chromium',
  win32: 'winget install Google.Chrome',
  linux: 'sudo apt install chromium   (or your distribution’s package of Chromium, Chrome or Edge)',
}

/** Prepares the machine and gives the path of the browser that opens the window. */
export function setUp() {
  const major = Number(process.versions.node.split('.')[0])
  if (major < 20) stop(`Tavelin needs Node 20 or newer; this is ${process.version}.`)
  installPackages()
  // The page's settings share files with the page, whose imports leave extensions out; vite reads both.
  process.env.VITE_CONFIG_NATIVE_IGNORE_WARNING = 'true'
  return findBrowser() ?? installBrowser()
}

function installPackages() {
  const lock = createHash('sha256')
    .update(readFileSync(join(ROOT, 'package-lock.json')))
    .digest('hex')
  if (existsSync(INSTALL_STAMP) && readFileSync(INSTALL_STAMP, 'utf8') === lock) return
  console.log('Installing packages…')
  // A clean install empties the folder first, under whatever runs from it: only where there is none.
  const command = existsSync(join(ROOT, 'node_modules')) ? 'install' : 'ci'
  run('npm', [command, '--no-audit', '--no-fund', '--loglevel=error'])
  writeFileSync(INSTALL_STAMP, lock)
}

function findBrowser() {
  const wanted = process.env.TAVELIN_BROWSER
  if (wanted) return isProgram(wanted) ? wanted : stop(`TAVELIN_BROWSER names no program: ${wanted}`)
  const folders = (process.env.PATH ?? '').split(delimiter).filter(Boolean)
  const onPath =
    process.platform === 'win32'
      ? []
      : COMMANDS.flatMap((name) => folders.map((folder) => join(folder, name)))
  return [...onPath, ...(KNOWN_PLACES[process.platform] ?? [])].find(isProgram) ?? null
}

/** @returns {string} */
function installBrowser() {
  const isRootOnDebian = process.getuid?.() === 0 && existsSync('/etc/debian_version')
  if (isRootOnDebian) {
    console.log('Installing Chromium for the window…')
    run('apt-get', ['update', '-qq'])
    run('apt-get', ['install', '-y', '-qq', 'chromium'])
  }
  return (
    findBrowser() ??
    stop(
      `Tavelin opens its window with Chromium, Chrome or Edge, and found none. Install one:\n  ${
        INSTALL_HINTS[process.platform] ?? INSTALL_HINTS.linux
      }`,
    )
  )
}

/** @param {string} path */
function isProgram(path) {
  try {
    accessSync(path, constants.X_OK)
    return true
  } catch {
    return false // not there, or not ours to run: look on
  }
}

/**
 * Runs a command with its output shown, and ends this program when it fails.
 * @param {string} command
 * @param {string[]} args
 */
export function run(command, args) {
  // npm is a script on Windows, which only a shell can start; all arguments here are our own.
  const { status, error } = spawnSync(command, args, {
    cwd: ROOT,
    stdio: ['ignore', 'inherit', 'inherit'],
    shell: process.platform === 'win32',
  })
  if (status !== 0) stop(`${command} ${args.join(' ')} failed${error ? `: ${error.message}` : '.'}`)
}

/**
 * @param {string} message
 * @returns {never}
 */
function stop(message) {
  console.error(message)
  process.exit(1)
}
