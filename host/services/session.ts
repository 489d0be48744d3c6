/**
 * The signed-in user's session: the service's token and the user's record, sealed on disk and kept in
 * memory after the first read.
 *
 * Sealing, writing and renewing take time, and the user may sign out or in again meanwhile. So nothing
 * is stored that is no longer the current session, and `session.bin` is written and deleted in turn.
 */
import fs from 'node:fs/promises'
import { isRecord } from '../../shared/isRecord'
import type { UserRecord } from '../../shared/tavelin-api'
import { api } from './api'
import { inTurn, readJsonFile, removeFile, replacePrivateFile, userDataPath } from './files'
import { isClear, openSealed, sealMode, sealText } from './sealedStore'

interface SessionRecord {
  token: string
  user: UserRecord // as the service last returned it, with fields of its own
  savedAt: string // ISO 8601
}

const REFRESH_BEFORE_MS = 7 * 24 * 3600 * 1000

const sessionFile = () => userDataPath('session.bin')
const legacyFile = () => userDataPath('tavelin-session.json')

let cached: SessionRecord | null | undefined // undefined: not read yet
let loading: Promise<SessionRecord | null> | undefined
const listeners = new Set<() => void>()

export const isSignedIn = () => Boolean(cached)

/** Called when somebody has signed in or out. */
export const onSignInChange = (listener: () => void) => void listeners.add(listener)

function setSession(session: SessionRecord | null) {
  const before = isSignedIn()
  cached = session
  if (before !== isSignedIn()) for (const listener of listeners) listener()
}

export async function loadSession(): Promise<SessionRecord | null> {
  if (cached !== undefined) return cached
  loading ??= readSession()
  const read = await loading
  if (cached === undefined) setSession(read) // else a sign-in or sign-out came first
  return cached ?? null
}

/** Without a store that seals, the session lives in memory only and ends with the application. */
export async function saveSession(record: SessionRecord) {
  setSession(record)
  const bytes = await sealText(JSON.stringify(record))
  await inTurn(sessionFile(), async () => {
    if (cached !== record) return
    if (isClear(bytes)) await fs.rm(sessionFile(), { force: true })
    else await replacePrivateFile(sessionFile(), bytes)
  })
}

export async function clearSession() {
  setSession(null)
  await Promise.all([sessionFile(), legacyFile()].map(forget))
}

/** A file that can't be deleted is emptied: the next start must not sign the user in again. */
const forget = (file: string) =>
  removeFile(file)
    .catch(() => inTurn(file, () => fs.truncate(file)))
    .catch((error) => console.error('[session] non effacée', error))

export const sessionToken = async () => (await loadSession())?.token ?? null

/** When the token ends, in ms since 1970. Only the service judges whether it is valid. */
function tokenExpiry(token: string): number | null {
  try {
    const payload = JSON.parse(Buffer.from(token.split('.')[1] ?? '', 'base64url').toString('utf8'))
    return typeof payload.exp === 'number' ? payload.exp * 1000 : null
  } catch {
    return null
  }
}

export function shouldRefresh(token: string, now = Date.now()): boolean {
  const expiry = tokenExpiry(token)
  return expiry !== null && expiry > now && expiry - now < REFRESH_BEFORE_MS
}

/** True when a renewed token was stored. */
export async function refreshSessionIfNeeded(): Promise<boolean> {
  const before = await loadSession()
  if (!before || !shouldRefresh(before.token)) return false
  const answer = await api.post('/auth/refresh', {}, { timeoutMs: 15_000 })
  const renewed = answer.ok && isRecord(answer.data) ? answer.data : {}
  const current = await loadSession()
  if (typeof renewed.token !== 'string' || current?.token !== before.token) return false
  const user = isUser(renewed.user) ? renewed.user : current.user
  await saveSession({ token: renewed.token, user, savedAt: now() })
  return true
}

/** For callers that don't wait. One that fails, on a full disk say, is tried again at the next check. */
export const refreshInBackground = () =>
  void refreshSessionIfNeeded().catch((error) => console.error('[session] renouvellement impossible', error))

export const isUser = (value: unknown): value is UserRecord => isRecord(value) && typeof value.id === 'string'

const now = () => new Date().toISOString()

async function readSession(): Promise<SessionRecord | null> {
  try {
    const { text, reseal } = await openSealed(await fs.readFile(sessionFile()))
    const record: unknown = JSON.parse(text)
    if (!isSession(record)) throw new Error('not a session')
    if (reseal) resealLater(record)
    return record
  } catch {
    return migrateLegacySession()
  }
}

function isSession(value: unknown): value is SessionRecord {
  return isRecord(value) && typeof value.token === 'string' && isUser(value.user)
}

function resealLater(record: SessionRecord) {
  if (cached !== undefined) return
  saveSession(record).catch(() => {}) // tried again at the next start
}

/** A former launcher left its session in clear: it is taken over once and deleted. */
async function migrateLegacySession(): Promise<SessionRecord | null> {
  const legacy = await readJsonFile(legacyFile())
  if (!isRecord(legacy) || typeof legacy.token !== 'string' || !legacy.token) return null
  const text = (value: unknown) => (typeof value === 'string' ? value : '')
  const record: SessionRecord = {
    token: legacy.token,
    user: {
      id: text(legacy.userId),
      email: text(legacy.email),
      firstName: text(legacy.firstName),
      lastName: text(legacy.lastName),
      createdAt: '',
    },
    savedAt: now(),
  }
  if (cached !== undefined || (await sealMode()) === 'none') return record // kept until it can be sealed
  await saveSession(record)
    .then(() => removeFile(legacyFile()))
    .catch(() => {}) // a full disk: tried again at the next start
  return record
}
