/**
 * Keeps a packaged application up to date: finds a newer version, downloads it, checks its digest and its
 * signature, and replaces the application when it quits. One status record tells the page where we are.
 */
import type { ApiResult } from '../../../shared/bridge/results'
import type { UpdateState, UpdateStatus } from '../../../shared/updates'
import { shell } from '../../shell'
import { api } from '../api'
import { SITE_URL } from '../apiBase'
import { sendToPage } from '../appWindow'
import { tUpdater } from '../locales/updater'
import { trackTelemetry } from '../telemetry'
import { type Capture, capture, launchDetached, type Run, reportLaunch, run } from './commands'
import { downloadAsset } from './download'
import { friendlyUpdateError, UpdateError } from './errors'
import { macInstallProblem, macSwapArguments, macTarget, unpackMac, verifyMacSignature } from './mac'
import { readManifest, type UpdateAsset } from './manifest'
import { authenticode, verifyWindowsSignature } from './windows'

/**
 * Smallest gap, in milliseconds, between two progress messages sent to the page during a download.
 */
const PROGRESS_INTERVAL_MS = 250
/**
 * How long the state stays at `installing` after the quit was asked for, before the user is taken
 * to have stayed.
 */
const QUIT_WAIT_MS = 5000

/** A check or a second download leaves these alone. */
const BUSY: readonly UpdateState[] = ['downloading', 'ready', 'installing']

export interface UpdaterSystem {
  packaged: boolean
  version: string
  platform: NodeJS.Platform
  osVersion: () => string // may fail
  execPath: string
  tempFolder: string
  site: string // host of the product's web site
  requestManifest: (route: string) => Promise<ApiResult>
  fetch: (url: string, options: RequestInit) => Promise<Response>
  run: Run
  capture: Capture
  launch: (command: string, args: readonly string[]) => void
  quit: () => void
  onWillQuit: (listener: () => void) => void
  track: (name: 'update_available', props: { latest: string }) => void
}

export type Updater = ReturnType<typeof createUpdater>

/**
 * The closure holds one update: `asset` is what the last answered check offered, `downloaded` the
 * file whose digest matched, and `armed` tells that the replacement is hooked to the quit. `check`
 * sets the first, `download` the second, and `install` prepares the file before it asks to quit.
 * An application that is not packaged stays in state `dev`, since `check` and `download` return at
 * once and `install` finds no file.
 */
export function createUpdater(system: UpdaterSystem) {
  const { platform, site } = system
  let status: UpdateStatus = { state: system.packaged ? 'idle' : 'dev', current: system.version }
  let asset: UpdateAsset | null = null
  let downloaded: string | null = null
  let checking: Promise<void> | null = null
  let armed = false
  let announced: string | null = null

  const isBusy = () => BUSY.includes(status.state)

  /** The message lasts as long as the state it explains; the other fields stay until replaced. */
  function setStatus(change: Partial<UpdateStatus>) {
    // Leaves the old message out of the copy, so an `error` with its text followed by `checking`
    // shows no stale explanation. Each change makes a new object, so a status already handed out
    // stays as it was.
    const { message: _said, ...kept } = status
    status = { ...kept, ...change }
  }
  function emit(change: Partial<UpdateStatus>) {
    setStatus(change)
    sendToPage('updates:status', status)
  }

  async function check(): Promise<UpdateStatus> {
    if (!system.packaged || isBusy()) return status
    // Calls made while a check runs share its promise, so one request goes out. `finally` clears
    // it after a failure too, and the next call asks again.
    checking ??= fetchManifest().finally(() => {
      checking = null
    })
    await checking
    return status
  }

  async function fetchManifest() {
    emit({ state: 'checking' })
    const osVersion = systemVersion()
    const query = `platform=${platform}&os=${encodeURIComponent(osVersion)}`
    const answer = await system.requestManifest(`/download/latest?${query}`)
    // Returns before `asset` is touched: what an earlier check offered can still be downloaded
    // after this one failed.
    if (!answer.ok) {
      const offline = answer.code === 'OFFLINE' || answer.code === 'TIMEOUT'
      return emit(
        offline
          ? { state: 'offline', message: tUpdater('offline') }
          : { state: 'error', message: tUpdater('checkFailed') },
      )
    }
    // `asset` is split off here, which keeps the address and the digest out of the status sent to
    // the page.
    const { asset: offered, ...found } = readManifest(answer.data, {
      platform,
      osVersion,
      current: system.version,
      trustedHosts: [site, `www.${site}`],
    })
    // Null when the manifest offers nothing, which withdraws an earlier offer.
    asset = offered
    emit(found)
    // Repeated checks that find the same version track it once; a different one is tracked again.
    if (found.state === 'available' && announced !== found.latest) {
      announced = found.latest
      system.track('update_available', { latest: found.latest.slice(0, 30) })
    }
  }

  function systemVersion() {
    try {
      // A version that cannot be read becomes empty text, and the check goes on.
      return system.osVersion()
    } catch {
      return ''
    }
  }

  async function download(): Promise<UpdateStatus> {
    if (!system.packaged || isBusy()) return status
    // Joins a check under way, or starts one when nothing is on offer yet.
    if (checking || !asset) await check()
    const chosen = asset
    if (!chosen || isBusy()) return status // the same check may have served another download
    // No `await` stands between the test above and this line: of two calls that waited for the
    // same check, the first makes the state busy and the second returns.
    emit({ state: 'downloading', percent: 0 })
    // Forgets an earlier file, so a failed download leaves `install` nothing to work with.
    downloaded = null
    let toldAt = 0
    try {
      downloaded = await downloadAsset(chosen, {
        fetch: system.fetch,
        tempFolder: system.tempFolder,
        onProgress(percent) {
          // Every percentage is kept for callers of `status`, but the page hears of it at most
          // once per interval. With progress at 0, 100 and 260 ms, the first and the third are
          // sent; `toldAt` starts at 0 so that the first goes out at once.
          setStatus({ percent })
          if (Date.now() - toldAt < PROGRESS_INTERVAL_MS) return
          toldAt = Date.now()
          emit({ percent })
        },
      })
      emit({ state: 'ready', percent: 100, message: tUpdater('ready') })
    } catch (error) {
      fail(error, tUpdater('downloadFailed'))
    }
    return status
  }

  const fail = (error: unknown, fallback: string) =>
    emit({ state: 'error', message: friendlyUpdateError(error, fallback, site) })

  async function install(): Promise<UpdateStatus> {
    // A second call during the preparation changes nothing. After a failure the state is `error`
    // and the file is still known, so `install` can be tried again without a new download.
    if (!downloaded || status.state === 'installing') return status
    // Once armed, a user who stayed and asks again goes straight to the quit: nothing is prepared
    // twice and no second listener is added.
    if (!armed) {
      emit({ state: 'installing', message: tUpdater('preparing') })
      try {
        armOnQuit(await prepare(downloaded))
      } catch (error) {
        fail(error, tUpdater('installFailed', { site }))
        return status
      }
    }
    emit({ state: 'installing', message: tUpdater('installing') })
    system.quit()
    // the user may be asked to save first, and may stay
    setTimeout(() => {
      // The replacement stays armed and runs at a later quit. `ready` still counts as busy, so no
      // new download starts meanwhile. `unref` keeps this timer from holding the process open.
      if (status.state === 'installing') emit({ state: 'ready', message: tUpdater('onQuit') })
    }, QUIT_WAIT_MS).unref()
    return status
  }

  /** Everything that can fail, while the application still runs; gives what is left to do at the end. */
  async function prepare(file: string): Promise<() => void> {
    if (platform === 'darwin') {
      const { target, writable } = await macTarget(system.execPath)
      const problem = macInstallProblem(target, writable, site)
      if (problem) throw new UpdateError(problem)
      const app = await unpackMac(file, system.run, site)
      // Checks the unpacked bundle, the same one that the swap script copies into place.
      await verifyMacSignature(app, system.run, system.capture, site)
      // Nothing starts yet: the returned function runs at the quit, and its script waits for this
      // process to end before it moves the old bundle.
      return () => system.launch('/bin/sh', macSwapArguments(process.pid, app, target))
    }
    if (platform === 'win32') {
      const read = (signed: string) => authenticode(signed, system.capture)
      await verifyWindowsSignature(file, { executable: system.execPath, site, read })
      return () => system.launch(file, ['/S', '--force-run'])
    }
    throw new UpdateError(tUpdater('unsupported', { site }))
  }

  function armOnQuit(launch: () => void) {
    armed = true
    let launched = false
    system.onWillQuit(() => {
      // Holds the launch to one, even if the listener is called again. A launch that throws is
      // reported below and does not escape into the quit.
      if (launched) return
      launched = true
      try {
        launch()
      } catch (error) {
        reportLaunch(error)
      }
    })
  }

  return {
    status: () => status,
    check,
    download,
    install,
    isArmed: () => armed,
  }
}

/**
 * One updater for the whole process, so the functions below share its status and its armed state.
 */
let own: Updater | undefined

/** Made at its first use: the shell is not set while modules load. */
const updater = () =>
  (own ??= createUpdater({
    packaged: shell().isPackaged,
    version: shell().version,
    platform: shell().platform,
    // Read at each check, not when the updater is made, so that a failure lands in the `catch` of
    // `systemVersion`.
    osVersion: () => shell().systemVersion(),
    execPath: shell().executable,
    tempFolder: shell().folder('temp'),
    site: new URL(SITE_URL).host,
    requestManifest: (route) => api.get(route, { auth: false, timeoutMs: 15_000 }),
    fetch,
    run,
    capture,
    launch: launchDetached,
    quit: () => shell().quit(),
    onWillQuit: (listener) => shell().on('willQuit', listener),
    track: trackTelemetry,
  }))

export const getUpdateStatus = () => updater().status()
export const checkForUpdate = () => updater().check()
export const downloadUpdate = () => updater().download()
export const installUpdate = () => updater().install()
export const isUpdateArmed = () => updater().isArmed()
