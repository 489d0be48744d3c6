/**
 * Anonymous usage statistics: events of a closed list with a few simple values, kept in a queue that
 * survives restarts. Everything here may be called at any time and never throws; without the user's
 * consent nothing is recorded or sent.
 */
import { randomUUID } from 'node:crypto'
import os from 'node:os'
import { isRecord } from '../../../shared/isRecord'
import { shell } from '../../shell'
import { readJsonFile, userDataPath, writePrivateFile } from '../files'
import { cleanProps, isTelemetryEvent } from './clean'
import { currentContext } from './context'
import { loadQueue, persistTelemetrySync, scheduleWrite } from './queueFile'
import { flushLast, flushTelemetry } from './send'
import { FLUSH_INTERVAL_MS, MAX_QUEUE, type Props, telemetry } from './state'

const HOUR_MS = 3_600_000
const GIB = 1024 ** 3

let periodicFlush: NodeJS.Timeout | undefined

export function trackTelemetry(name: unknown, props?: unknown) {
  if (telemetry.enabled === false || telemetry.closed || !isTelemetryEvent(name)) return
  try {
    const all = { ...cleanProps(props), ...(name === 'app_open' ? launchProps() : {}) }
    telemetry.queue.push({
      s: telemetry.sessionId,
      c: currentContext(),
      name,
      at: new Date().toISOString(),
      ...(Object.keys(all).length ? { props: all } : {}),
    })
    telemetry.queue = telemetry.queue.slice(-MAX_QUEUE)
    scheduleWrite()
  } catch {
    // losing an event is better than failing the user's action
  }
}

/** The first opening tells how the launch went; the next ones are reloads of the page. */
function launchProps(): Props {
  if (telemetry.appOpenSeen) return { reloaded: true }
  telemetry.appOpenSeen = true
  return {
    startupMs: Math.min(HOUR_MS, Math.round(process.uptime() * 1000)),
    firstLaunch: telemetry.firstLaunch,
    launches: telemetry.state?.launches ?? 1,
  }
}

/** The hardware, once per launch. */
export function trackConfig(props: unknown) {
  if (telemetry.configSeen) return
  telemetry.configSeen = true
  const known = cleanProps(props)
  if (typeof known?.gpu === 'string' && known.gpu.trim()) telemetry.gpu = known.gpu.trim().slice(0, 200)
  const memory = os.totalmem()
  const cores = os.cpus().length
  trackTelemetry('app_config', {
    ...known,
    ...(memory ? { ramGb: Math.max(1, Math.round(memory / GIB)) } : {}),
    ...(cores ? { cores } : {}),
  })
}

export async function initTelemetry({ enabled }: { enabled: () => Promise<boolean> }) {
  try {
    const previousVersion = await openState()
    telemetry.enabled = await enabled().catch(() => true)
    telemetry.ready = true
    if (!telemetry.enabled) return setTelemetryEnabled(false)
    await loadQueue()
    if (previousVersion && previousVersion !== shell().version && /^\d+\.\d+\.\d+/.test(previousVersion)) {
      trackTelemetry('update_installed', { from: previousVersion.slice(0, 30) })
    }
    periodicFlush = setInterval(flushTelemetry, FLUSH_INTERVAL_MS).unref()
    scheduleWrite()
  } catch {
    telemetry.ready = true // consent stays unknown: what is recorded waits for the next launch
  }
}

/** Counts this launch, and gives the version of the one before. */
async function openState(): Promise<string | null> {
  const file = userDataPath('telemetry.json')
  const read = await readJsonFile(file)
  const saved = isRecord(read) ? read : {}
  const known = typeof saved.installId === 'string' && /^[\da-f-]{36}$/.test(saved.installId)
  const lastVersion = typeof saved.lastVersion === 'string' ? saved.lastVersion : null
  telemetry.firstLaunch = !known
  telemetry.state = {
    installId: known ? String(saved.installId) : randomUUID(),
    createdAt: typeof saved.createdAt === 'string' ? saved.createdAt : new Date().toISOString(),
    lastVersion: shell().version,
    launches: (Number.isInteger(saved.launches) ? Number(saved.launches) : 0) + 1,
  }
  await writePrivateFile(file, JSON.stringify(telemetry.state, null, 2))
  return lastVersion
}

export function setTelemetryEnabled(value: boolean) {
  telemetry.enabled = value
  if (value) return
  telemetry.queue = []
  telemetry.crashes.clear()
  persistTelemetrySync() // deletes the file
}

export const telemetryActive = () => telemetry.ready && telemetry.enabled === true && !telemetry.closed

/** The last send, which carries `app_quit`; what it cannot take along waits for the next launch. */
export async function shutdownTelemetry(timeoutMs = 1500) {
  if (telemetry.closed) return
  if (telemetry.enabled) trackTelemetry('app_quit', { sessionMs: Math.round(process.uptime() * 1000) })
  const active = telemetryActive()
  telemetry.closed = true
  clearInterval(periodicFlush)
  if (active) {
    await Promise.race([flushLast(timeoutMs), new Promise((resolve) => setTimeout(resolve, timeoutMs + 200))])
  }
  persistTelemetrySync()
}

export { persistTelemetrySync }
