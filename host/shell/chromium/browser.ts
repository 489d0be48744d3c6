/** Finds the browser that draws the window, and starts it with a profile and habits of our own. */
import { type ChildProcess, spawn } from 'node:child_process'
import { accessSync, constants, existsSync, mkdirSync, writeFileSync } from 'node:fs'
import path from 'node:path'
import type { Readable, Writable } from 'node:stream'
import { DevTools } from './devtools'
import { PAGE_HOST } from './pageServer'

/** Where a browser usually is. `TAVELIN_BROWSER` names another one. */
const PLACES: Partial<Record<NodeJS.Platform, string[]>> = {
  darwin: [
    '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
    '/Applications/Chromium.app/Contents/MacOS/Chromium',
    '/Applications/Microsoft Edge.app/Contents/MacOS/Microsoft Edge',
  ],
  win32: [
    'C:\\Program Files\\Google\\Chrome\\Application\\chrome.exe',
    'C:\\Program Files (x86)\\Microsoft\\Edge\\Application\\msedge.exe',
  ],
  linux: ['/usr/bin/chromium', '/usr/bin/google-chrome', '/usr/bin/microsoft-edge', '/snap/bin/chromium'],
}

const HABITS = [
  '--test-type', // no bar about the flags below
  '--no-first-run',
  '--no-default-browser-check',
  '--no-pings',
  '--disable-extensions',
  '--disable-sync',
  '--disable-breakpad',
  '--disable-background-networking',
  '--disable-component-update',
  '--disable-domain-reliability',
  '--disable-client-side-phishing-detection',
  '--disable-features=Translate,MediaRouter,OptimizationHints,AutofillServerCommunication,GlobalMediaControls',
  '--password-store=basic', // no password is ever kept: the system's keyring is not asked
  '--use-mock-keychain',
  '--enable-unsafe-swiftshader', // WebGL on machines without a graphics card
]

const PREFERENCES = {
  browser: { enable_spellchecking: false, has_seen_welcome_page: true },
  translate: { enabled: false },
  credentials_enable_service: false,
  profile: { password_manager_enabled: false },
  autofill: { profile_enabled: false, credit_card_enabled: false },
}

export interface BrowserOptions {
  profile: string // folder
  url: string
  pagePort: number
  width: number
  height: number
  language: string
  hidden: boolean
}

export interface Browser {
  process: ChildProcess
  devTools: DevTools
}

export function startBrowser(options: BrowserOptions): Browser {
  const program = findBrowser()
  preparePreferences(options.profile)
  const isRoot = process.getuid?.() === 0
  const args = [
    `--app=${options.url}`,
    `--user-data-dir=${options.profile}`,
    '--remote-debugging-pipe',
    `--host-resolver-rules=MAP ${PAGE_HOST}:80 127.0.0.1:${options.pagePort}`,
    `--window-size=${options.width},${options.height}`,
    '--force-dark-mode', // the window is as dark as the page while there is no page yet
    '--class=Tavelin',
    ...HABITS,
    ...(isRoot ? ['--no-sandbox'] : []), // the browser refuses to start as root with it
    ...(options.hidden
      ? ['--headless=new', '--disable-background-timer-throttling', '--disable-renderer-backgrounding']
      : []),
    ...extraArguments(),
  ]
  const child = spawn(program, args, {
    stdio: ['ignore', 'ignore', 'ignore', 'pipe', 'pipe'],
    env: browserEnvironment(options.language),
    detached: process.platform !== 'win32', // Ctrl+C in the terminal is the host's to answer
  })
  const [, , , toBrowser, fromBrowser] = child.stdio
  return { process: child, devTools: new DevTools(toBrowser as Writable, fromBrowser as Readable) }
}

/** A locale that is set but not installed would keep the browser from files with accents in their names. */
function browserEnvironment(language: string): NodeJS.ProcessEnv {
  return process.platform === 'linux'
    ? { ...process.env, LC_ALL: 'C.UTF-8', LANGUAGE: language }
    : process.env
}

/** For tests that drive the window. The host drops the variable in a packaged build. */
export const extraArguments = () => (process.env.TAVELIN_BROWSER_ARGS ?? '').split(' ').filter(Boolean)

function findBrowser(): string {
  const candidates = [process.env.TAVELIN_BROWSER, ...(PLACES[process.platform] ?? [])]
  const found = candidates.find((place) => place && isProgram(place))
  if (!found) throw new Error('Tavelin opens its window with Chromium, Chrome or Edge, and found none.')
  return found
}

function isProgram(file: string): boolean {
  try {
    accessSync(file, constants.X_OK)
    return true
  } catch {
    return false // not there, or not ours to run: look on
  }
}

function preparePreferences(profile: string) {
  const file = path.join(profile, 'Default', 'Preferences')
  if (existsSync(file)) return
  mkdirSync(path.dirname(file), { recursive: true, mode: 0o700 })
  writeFileSync(file, JSON.stringify(PREFERENCES))
}
