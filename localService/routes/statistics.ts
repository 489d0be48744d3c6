/**
 * Usage statistics and crash reports, sent with the user's consent and kept without their account,
 * whatever token came along. One bad entry is skipped: refusing it would lose the whole batch.
 */
import { appendFile } from 'node:fs/promises'
import { join } from 'node:path'
import type { FastifyInstance } from 'fastify'
import { type Fields, isRecord } from '../../shared/isRecord'
import { MAX_MESSAGE, scrubTrace } from '../../shared/scrubTrace'
import { CRASH_KINDS, TELEMETRY_EVENT_NAMES } from '../../shared/telemetry'
import { Failure } from '../failures'
import { fieldsOf } from '../fields'
import type { Service } from '../service'

const OLDEST = 45 * 24 * 3600 * 1000
const PROCESSES = ['main', 'renderer', 'gpu', 'utility', 'other']
const SCREENS = ['boot', 'auth', 'home', 'editor']
const CONTEXT = ['version', 'platform', 'osRelease', 'arch', 'locale']

export function statisticsRoutes(app: FastifyInstance, { store, now }: Service) {
  /** Each entry begins its own line, so that one cut short by a stop cannot spoil the next. */
  async function keep(name: string, sender: Fields, entries: Fields[]) {
    const month = new Date(now()).toISOString().slice(0, 7)
    const lines = entries.map((entry) => `\n${JSON.stringify({ ...sender, ...entry })}`)
    await appendFile(join(store.statistics, `${name}-${month}.jsonl`), lines.join(''), { mode: 0o600 })
  }

  app.post('/telemetry', async (request) => {
    const { sender, entries } = batch(fieldsOf(request), 'events', 100)
    const events = entries
      .filter((event) => isEvent(event, now()))
      .map(({ name, at, props }) => ({ name, at, props }))
    await keep('events', sender, events)
    return { accepted: events.length }
  })

  app.post('/telemetry/crash', async (request) => {
    const { sender, entries } = batch(fieldsOf(request), 'reports', 10)
    const reports = entries.filter(isReport).map(cleanReport)
    await keep('crashes', sender, reports)
    return { accepted: reports.length }
  })
}

function batch(fields: Fields, list: 'events' | 'reports', max: number) {
  const { installId, sessionId, context, [list]: entries } = fields
  const isSender =
    isUuid(installId) &&
    isUuid(sessionId) &&
    isRecord(context) &&
    CONTEXT.every((name) => isText(context[name], 60))
  if (!isSender || !Array.isArray(entries) || entries.length < 1 || entries.length > max) {
    throw new Failure('VALIDATION')
  }
  const sender = {
    installId,
    sessionId,
    context: Object.fromEntries(CONTEXT.map((name) => [name, context[name]])),
  }
  return { sender, entries: entries.filter(isRecord) }
}

function isEvent({ name, at, props = {} }: Fields, now: number) {
  return (
    (TELEMETRY_EVENT_NAMES as readonly unknown[]).includes(name) &&
    isDate(at) &&
    Date.parse(at) > now - OLDEST &&
    isRecord(props) &&
    Object.keys(props).length <= 19 &&
    Object.entries(props).every(([key, value]) => /^[a-z][a-z0-9]{0,30}$/i.test(key) && isSimple(value))
  )
}

const isReport = ({ kind, process, message, count, at, firstAt }: Fields) =>
  (CRASH_KINDS as readonly unknown[]).includes(kind) &&
  PROCESSES.includes(process as string) &&
  typeof message === 'string' &&
  Number.isSafeInteger(count) &&
  isDate(at) &&
  isDate(firstAt)

/** Clean text passes unchanged; a sender that forgot to clean does no harm. */
function cleanReport(report: Fields): Fields {
  const { kind, process, message, stack, reason, exitCode, screen, gpu, count, at, firstAt } = report
  return {
    kind,
    process,
    message: scrubTrace(message, { max: MAX_MESSAGE }),
    ...(typeof stack === 'string' && { stack: scrubTrace(stack) }),
    ...(typeof reason === 'string' && /^[a-z][\w-]{0,39}$/i.test(reason) && { reason }),
    ...(Number.isSafeInteger(exitCode) && { exitCode }),
    ...(SCREENS.includes(screen as string) && { screen }),
    ...(typeof gpu === 'string' && { gpu: scrubTrace(gpu, { max: 200 }) }),
    count,
    at,
    firstAt,
  }
}

const isUuid = (value: unknown) => typeof value === 'string' && /^[0-9a-f-]{36}$/.test(value)
const isText = (value: unknown, max: number) => typeof value === 'string' && value.length <= max
const isDate = (value: unknown): value is string =>
  typeof value === 'string' && value.length <= 40 && !Number.isNaN(Date.parse(value))
const isSimple = (value: unknown) =>
  typeof value === 'boolean' || Number.isFinite(value) || isText(value, 200)
