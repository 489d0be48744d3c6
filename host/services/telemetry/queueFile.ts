/**
 * What waits to be sent, kept for the next launch. The file is small, so it is always written in one go:
 * the last moments of the process, when no later turn is certain, need no way of their own.
 */
import fs from 'node:fs'
import path from 'node:path'
import { isRecord } from '../../../shared/isRecord'
import { readJsonFile, userDataPath } from '../files'
import { isTelemetryEvent } from './clean'
import {
  type CrashRecord,
  MAX_AGE_MS,
  MAX_PENDING_CRASHES,
  MAX_QUEUE,
  type TelemetryEvent,
  telemetry,
} from './state'

const WRITE_DELAY_MS = 3000

const queueFile = () => userDataPath('telemetry-queue.json')
let scheduled = false

export function scheduleWrite() {
  if (!telemetry.ready || scheduled) return
  scheduled = true
  setTimeout(() => {
    scheduled = false
    persistTelemetrySync()
  }, WRITE_DELAY_MS).unref()
}

/** Never fails: a full or read-only disk only loses what waits. */
export function persistTelemetrySync() {
  if (!telemetry.ready) return
  const { enabled, queue, crashes } = telemetry
  try {
    const file = queueFile()
    if (enabled === false || (!queue.length && !crashes.size)) {
      fs.rmSync(file, { force: true })
      return
    }
    const content = { v: 1, events: queue.slice(-MAX_QUEUE), crashes: [...crashes.values()] }
    const temporary = `${file}.tmp-${process.pid}` // always the same: a full disk must not collect them
    fs.mkdirSync(path.dirname(file), { recursive: true, mode: 0o700 })
    fs.writeFileSync(temporary, JSON.stringify(content), { mode: 0o600 })
    fs.renameSync(temporary, file)
  } catch {
    // the queue stays in memory until the next write
  }
}

export async function loadQueue() {
  const stored = await readJsonFile(queueFile())
  if (!isRecord(stored)) return
  const events = Array.isArray(stored.events) ? stored.events.filter(isStoredEvent) : []
  telemetry.queue = [...events, ...telemetry.queue].slice(-MAX_QUEUE)
  for (const crash of Array.isArray(stored.crashes) ? stored.crashes : []) {
    const room = telemetry.crashes.size < MAX_PENDING_CRASHES
    if (room && isStoredCrash(crash) && !telemetry.crashes.has(crash.key)) {
      telemetry.crashes.set(crash.key, crash)
    }
  }
}

const isRecent = (at: unknown) => typeof at === 'string' && Date.now() - Date.parse(at) <= MAX_AGE_MS

const isStoredEvent = (event: unknown): event is TelemetryEvent =>
  isRecord(event) &&
  isTelemetryEvent(event.name) &&
  isRecord(event.c) &&
  typeof event.s === 'string' &&
  isRecent(event.at)

const isStoredCrash = (crash: unknown): crash is CrashRecord =>
  isRecord(crash) &&
  typeof crash.key === 'string' &&
  isRecord(crash.c) &&
  Number.isInteger(crash.count) &&
  isRecent(crash.at)
