/**
 * Crash reports: scrubbed of personal data before anything is kept, and grouped, so that an error that
 * repeats a thousand times is one record with a count.
 */
import os from 'node:os'
import { firstFrame, MAX_MESSAGE, MAX_STACK, scrubTrace } from '../../../shared/scrubTrace'
import type { CrashKind } from '../../../shared/telemetry'
import { currentContext } from './context'
import { scheduleWrite } from './queueFile'
import { flushSoon } from './send'
import { type CrashProcess, type CrashRecord, MAX_PENDING_CRASHES, telemetry } from './state'

const MAX_CRASH_KEYS = 30 // distinct errors of one launch

interface CrashInput {
  kind: CrashKind
  process: CrashProcess
  message: string
  stack?: string | undefined
  reason?: string | undefined
  exitCode?: number | undefined
  screen?: string | undefined
}

export function reportMainError(kind: 'main-error' | 'main-rejection', error: unknown) {
  const isError = error instanceof Error
  const message = isError
    ? `${error.name}: ${error.message}`
    : typeof error === 'string'
      ? error
      : 'Erreur sans message'
  reportCrash({ kind, process: 'main', message, stack: isError ? error.stack : undefined })
}

/** Never throws: it is called where something has already gone wrong. */
export function reportCrash(input: CrashInput) {
  if (telemetry.enabled === false || telemetry.closed) return
  try {
    if (!record(input)) return
    scheduleWrite()
    flushSoon()
  } catch {
    // a report that fails must not hide the error that it is about
  }
}

function record(input: CrashInput): boolean {
  const person = { home: optional(os.homedir), usernames: [optional(() => os.userInfo().username) ?? ''] }
  const message = scrubTrace(input.message, { ...person, max: MAX_MESSAGE }).trim() || '(sans message)'
  const stack = input.stack && scrubTrace(input.stack, { ...person, max: MAX_STACK })
  const shape = message.replace(/\d+/g, '#').slice(0, 200)
  const key = [input.kind, input.process, shape, firstFrame(stack ?? '')].join('|')
  const at = new Date().toISOString()

  const known = telemetry.crashes.get(key)
  if (known) {
    known.count += 1
    known.at = at
    return true
  }
  const { crashKeys, crashes } = telemetry
  const tooMany = !crashKeys.has(key) && crashKeys.size >= MAX_CRASH_KEYS
  if (tooMany || crashes.size >= MAX_PENDING_CRASHES) return false
  crashKeys.add(key)
  const report: CrashRecord = {
    key,
    s: telemetry.sessionId,
    c: currentContext(),
    kind: input.kind,
    process: input.process,
    message,
    count: 1,
    at,
    firstAt: at,
  }
  if (stack) report.stack = stack
  if (input.reason && /^[a-z][\w-]{0,39}$/i.test(input.reason)) report.reason = input.reason
  if (Number.isInteger(input.exitCode)) report.exitCode = Number(input.exitCode)
  if (input.screen) report.screen = input.screen
  if (telemetry.gpu) report.gpu = telemetry.gpu
  crashes.set(key, report)
  return true
}

function optional(ask: () => string): string | undefined {
  try {
    return ask()
  } catch {
    return undefined // the system cannot tell, in some containers
  }
}
