import { execFile } from 'node:child_process'
import { createHash } from 'node:crypto'
import fs from 'node:fs/promises'
import { createServer, type Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import path from 'node:path'
import { promisify } from 'node:util'
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import type { ApiResult } from '../../../shared/bridge/results'
import type { FakeShell } from '../../shell/fake'
import { startTestHost } from '../testHost'
import type { Updater, UpdaterSystem } from '.'
import { macSwapArguments } from './mac'
import { readManifest } from './manifest'
import { compareVersions, macTooOld } from './versions'

const CONTENT = 'installer '.repeat(50_000)
const SHA = createHash('sha512').update(CONTENT).digest()
const URL = 'https://tavelin.example/Tavelin-Setup.exe'
const manifest = (version = '0.10.0', exeSha512 = SHA.toString('base64')) => ({
  version,
  mac: { zip: 'https://tavelin.example/T.zip', zipSha512: SHA.toString('hex') },
  win: { exe: URL, exeSha512 },
})

let shell: FakeShell
let server: Server
let updater: Updater
let answer: (route: string) => ApiResult | Promise<ApiResult>
let quits: number
let willQuit: () => void
let launched: unknown[][]
let commands: string[][]
let failing: string // a command that ends badly
let signatures: Record<string, string>

/** A packaged Windows build, unless told otherwise. */
async function start(facts: Partial<UpdaterSystem> = {}) {
  const { createUpdater } = await import('.')
  const temp = shell.folder('temp')
  await fs.mkdir(temp, { recursive: true })
  updater = createUpdater({
    packaged: true,
    version: '0.9.3',
    platform: 'win32',
    osVersion: () => '10.0.1',
    execPath: 'C:\\Tavelin.exe',
    tempFolder: temp,
    site: 'tavelin.example',
    requestManifest: async (route) => answer(route),
    // the trusted host, served by a local one
    fetch: (_url, options) => fetch(`http://127.0.0.1:${(server.address() as AddressInfo).port}`, options),
    run: async (command, args) => {
      commands.push([command, ...args])
      if (command === failing) throw new Error(command)
    },
    capture: async (_command, _args, env) => `\r\n${signatures[env?.TAVELIN_SIGNED_FILE ?? ''] ?? ''}\r\n`,
    launch: (...program) => void launched.push(program),
    quit: () => void quits++,
    onWillQuit: (listener) => {
      willQuit = listener
    },
    track: () => {},
    ...facts,
  })
}

beforeEach(async () => {
  shell = await startTestHost()
  answer = () => ({ ok: true, data: manifest() })
  quits = 0
  launched = []
  commands = []
  failing = ''
  signatures = {}
  server = createServer((_request, response) => response.end(CONTENT))
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve))
  await start()
})
afterEach(() => {
  vi.useRealTimers()
  server.close()
})

test('versions are compared by their numbers', () => {
  const signs = [
    ['1.10', '1.9'],
    ['1.2', '1.2.0'],
    ['v0.9.3', '0.10'],
    ['1.x', '1.0'],
  ].map(([a = '', b = '']) => Math.sign(compareVersions(a, b)))
  expect(signs).toEqual([1, 0, -1, 0])
  expect([macTooOld(' 13 ', '12.6'), macTooOld('13', '13.0'), macTooOld('soon', '12')]).toEqual([
    '13',
    null,
    null,
  ])
})

describe('a manifest', () => {
  const windows = { platform: 'win32', osVersion: '10', current: '0.9.3', trustedHosts: ['tavelin.example'] }
  const mac = { ...windows, platform: 'darwin', osVersion: '12.1' }
  const withExe = (exe: string) => ({ ...manifest(), win: { exe, exeSha512: SHA.toString('hex') } })
  test.each([
    ['newer', manifest(), windows, 'available', 'Tavelin 0.10.0 est disponible'],
    ['the same', manifest('v0.9.3'), windows, 'none', 'Tavelin est à jour'],
    ['no record', '<html>', windows, 'error', 'Impossible de vérifier les mises à jour pour le moment'],
    [
      'without encryption',
      withExe(URL.replace('https', 'http')),
      windows,
      'error',
      'Mise à jour indisponible pour cette plateforme',
    ],
    [
      'on another host',
      withExe('https://evil.example/a.exe'),
      windows,
      'error',
      'Mise à jour indisponible pour cette plateforme',
    ],
    ['without a whole digest', manifest('1', 'a'.repeat(127)), windows, 'error', /empreinte manquante/],
    ['for this Mac', manifest(), mac, 'available', 'Tavelin 0.10.0 est disponible'],
    [
      'for a newer macOS',
      { ...manifest(), mac: { minimumSystemVersion: '13' } },
      mac,
      'none',
      /demande macOS 13 ou plus récent/,
    ],
    [
      'on Linux',
      manifest(),
      { ...windows, platform: 'linux' },
      'error',
      'Mise à jour indisponible pour cette plateforme',
    ],
  ] as const)('%s', (_name, data, computer, state, message) => {
    expect(readManifest(data, computer)).toMatchObject({ state, message: expect.stringMatching(message) })
  })
})

test('a development build never asks', async () => {
  await start({ packaged: false })
  answer = () => {
    throw new Error('asked')
  }
  for (const ask of [updater.check, updater.download, updater.install]) {
    expect(await ask()).toEqual({ state: 'dev', current: '0.9.3' })
  }
})

test('without network the update waits for it', async () => {
  answer = () => ({ ok: false, error: '', code: 'TIMEOUT' })
  expect(await updater.check()).toMatchObject({ state: 'offline' })
})

describe('downloading', () => {
  test('checks first when needed, and ends with a verified file', async () => {
    expect(await updater.download()).toMatchObject({ state: 'ready', percent: 100, latest: '0.10.0' })
    const [folder = ''] = await fs.readdir(shell.folder('temp'))
    expect(await fs.readFile(path.join(shell.folder('temp'), folder, 'Tavelin-Setup.exe'), 'utf8')).toBe(
      CONTENT,
    )
  })

  const FAULTS: [string, () => unknown, RegExp][] = [
    [
      'another content',
      () => (answer = () => ({ ok: true, data: manifest('1', 'a'.repeat(128)) })),
      /empreinte SHA-512/,
    ],
    [
      'a refusal',
      () => server.removeAllListeners('request').on('request', (_q, r) => r.writeHead(503).end()),
      /serveur indisponible/,
    ],
    [
      'a transfer cut off',
      () =>
        server.removeAllListeners('request').on('request', (_q, response) => {
          response.writeHead(200, { 'content-length': 1000 }).write('half')
          setTimeout(() => response.destroy(), 20)
        }),
      /interrompu/,
    ],
    [
      'no answer',
      () => server.removeAllListeners('request').on('request', (_q, r) => r.destroy()),
      /interrompu/,
    ],
  ]
  test.each(FAULTS)('%s leaves no file behind', async (_name, arrange, message) => {
    arrange()
    expect(await updater.download()).toMatchObject({
      state: 'error',
      message: expect.stringMatching(message),
    })
    expect(await fs.readdir(shell.folder('temp'))).toEqual([])
  })

  test('two requests during a check start one download, which the check does not undo', async () => {
    await updater.check()
    let arrive = (_result: ApiResult) => {}
    answer = () => new Promise((resolve) => (arrive = resolve))
    const all = [updater.check(), updater.download(), updater.download()]
    arrive({ ok: true, data: manifest('0.11.0') })
    await Promise.all(all)
    expect(updater.status()).toMatchObject({ state: 'ready', latest: '0.11.0' })
    expect(await updater.check()).toMatchObject({ state: 'ready' })
    expect(await fs.readdir(shell.folder('temp'))).toHaveLength(1)
  })
})

describe('installing on Windows', () => {
  const installer = async () => {
    const [folder = ''] = await fs.readdir(shell.folder('temp'))
    return path.join(shell.folder('temp'), folder, 'Tavelin-Setup.exe')
  }

  test.each([
    ['signed alike', 'Valid|CN=Tavelin|x', 'Valid|CN=Tavelin|x', 'installing'],
    ['an unsigned build', 'NotSigned|', 'NotSigned|', 'installing'],
    ['another signer', 'Valid|CN=Tavelin', 'Valid|CN=Evil', 'error'],
    ['an unsigned installer', 'Valid|CN=Tavelin', '', 'error'],
  ])('%s', async (_name, own, offered, state) => {
    await updater.download()
    signatures = { 'C:\\Tavelin.exe': own, [await installer()]: offered }
    expect(await updater.install()).toMatchObject({ state })
    expect([quits, updater.isArmed()]).toEqual(state === 'error' ? [0, false] : [1, true])
  })

  test('a quit that the user cancels leaves the update for the next one', async () => {
    await updater.download()
    vi.useFakeTimers({ toFake: ['setTimeout'] })
    for (let attempt = 1; attempt <= 2; attempt++) {
      expect(await updater.install()).toMatchObject({ state: 'installing' })
      expect(quits).toBe(attempt)
      vi.advanceTimersByTime(5000)
      expect(updater.status()).toMatchObject({
        state: 'ready',
        message: expect.stringContaining('fermeture'),
      })
    }
    willQuit()
    willQuit()
    expect(launched).toEqual([[await installer(), ['/S', '--force-run']]])
  })
})

describe('installing on macOS', () => {
  const bundle = () => path.join(shell.folder('home'), 'Apps', 'Tavelin.app')

  async function startMac(details = 'TeamIdentifier=TAVELIN000') {
    const execPath = path.join(bundle(), 'Contents', 'MacOS', 'Tavelin')
    await fs.mkdir(path.dirname(execPath), { recursive: true })
    await start({
      platform: 'darwin',
      osVersion: () => '14.0',
      execPath,
      run: async (command, args) => {
        commands.push([command, ...args])
        if (command === failing) throw new Error(command)
        if (command === 'ditto')
          await fs.mkdir(path.join(args.at(-1) ?? '', 'in', 'Tavelin.app'), { recursive: true })
      },
      capture: async () => `Identifier=x\n${details}\n`,
    })
    await updater.download()
  }

  test('unpacks, verifies, then replaces at the end', async () => {
    await startMac()
    expect(await updater.install()).toMatchObject({ state: 'installing' })
    expect(commands.map(([command]) => command)).toEqual(['ditto', 'codesign', 'spctl'])
    willQuit()
    expect(launched[0]?.[1]).toEqual(
      macSwapArguments(process.pid, expect.stringMatching(/in[\\/]Tavelin\.app$/), bundle()),
    )
  })

  test.each([
    ['ditto', /Impossible de préparer/],
    ['codesign', /signature Apple/],
    ['spctl', /notarisation/],
  ])('goes no further when %s fails', async (command, message) => {
    await startMac()
    failing = command
    expect(await updater.install()).toMatchObject({ state: 'error', message: expect.stringMatching(message) })
    expect([quits, updater.isArmed()]).toEqual([0, false])
  })

  test('refuses another team', async () => {
    await startMac('TeamIdentifier=TAVELIN0001')
    expect(await updater.install()).toMatchObject({ state: 'error' })
  })
})

describe.skipIf(process.platform === 'win32')('the replacement on macOS', () => {
  /** Runs the script with small commands in the place of the system's. */
  async function swap(commandTexts: Record<string, string>) {
    const root = shell.folder('home')
    const bin = path.join(root, 'bin')
    const [next, target] = [path.join(root, 'new', 'Tavelin.app'), path.join(root, 'My Apps', 'Tavelin.app')]
    for (const [folder, version] of [
      [next, 'new'],
      [target, 'old'],
      [bin, ''],
    ] as const) {
      await fs.mkdir(folder, { recursive: true })
      await fs.writeFile(path.join(folder, 'version'), version)
    }
    const texts = {
      ditto: 'cp -R "$1" "$2"',
      xattr: 'exit 1',
      open: `echo "$1" >> "${root}/opened"`,
      ...commandTexts,
    }
    for (const [name, text] of Object.entries(texts)) {
      await fs.writeFile(path.join(bin, name), `#!/bin/sh\n${text}\n`, { mode: 0o755 })
    }
    const ended = 2 ** 22 + 1 // no such process
    await promisify(execFile)('/bin/sh', macSwapArguments(ended, next, target), {
      env: { ...process.env, PATH: `${bin}:${process.env.PATH}` },
    }).catch(() => {})
    const opened = (await fs.readFile(path.join(root, 'opened'), 'utf8')).trim()
    return { opened: path.basename(opened), version: await fs.readFile(path.join(opened, 'version'), 'utf8') }
  }

  test.each([
    ['succeeds', {}, { opened: 'Tavelin.app', version: 'new' }],
    ['cannot copy', { ditto: 'mkdir "$2"; exit 1' }, { opened: 'Tavelin.app', version: 'old' }],
    ['cannot move', { mv: 'exit 1' }, { opened: 'Tavelin.app', version: 'old' }],
    [
      'cannot copy or move back',
      { ditto: 'exit 1', mv: 'case "$1" in *.old) exit 1;; esac; /bin/mv "$1" "$2"' },
      { opened: 'Tavelin.app.old', version: 'old' },
    ],
  ])('that %s opens an application again', async (_name, commandTexts, result) => {
    expect(await swap(commandTexts)).toEqual(result)
  })
})
