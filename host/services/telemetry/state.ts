/**
 * What statistics and crash reports share: one queue file, one consent, one send at a time. Only the
 * files of this folder touch it.
 */
import { randomUUID } from 'node:crypto'
import type { CrashReport, TelemetryEventName } from '../../../shared/telemetry'

export const MAX_QUEUE = 500
export const FLUSH_INTERVAL_MS = 30_000
export const MAX_AGE_MS = 40 * 24 * 3600 * 1000 // the service refuses anything older than 45 days
export const MAX_PENDING_CRASHES = 30

/** `telemetry.json`: the anonymous identity of this installation. */
interface TelemetryState {
  installId: string
  createdAt: string
  lastVersion: string | null
  launches: number
}

export interface TelemetryContext {
  version: string
  platform: 'darwin' | 'win32' | 'linux'
  osRelease: string
  arch: string
  locale: string
}

export type Props = Record<string, boolean | number | string>

export interface TelemetryEvent {
  s: string // session
  c: TelemetryContext
  name: TelemetryEventName
  at: string
  props?: Props
}

export type CrashProcess = 'main' | 'renderer' | 'gpu' | 'utility' | 'other'

/** Identical errors, grouped until the service has accepted them. */
export interface CrashRecord extends CrashReport {
  key: string
  s: string
  c: TelemetryContext
  process: CrashProcess
  reason?: string
  exitCode?: number
  gpu?: string
  count: number
  at: string // latest occurrence
  firstAt: string
}

export const telemetry = {
  enabled: null as boolean | null, // the user's consent; null until the setting has been read
  ready: false, // start-up is over, well or not
  closed: false,
  state: null as TelemetryState | null,
  firstLaunch: false,
  sessionId: randomUUID() as string,
  context: null as TelemetryContext | null,
  queue: [] as TelemetryEvent[], // oldest first
  crashes: new Map<string, CrashRecord>(),
  crashKeys: new Set<string>(), // distinct errors of this launch
  crashSentAt: new Map<string, number>(),
  gpu: null as string | null,
  appOpenSeen: false,
  configSeen: false,
}
