/**
 * Signing in. Every way ends in `storeAuth` or `claimOAuth`, the only places where an answer of the
 * service becomes a session; the page sees the user's record and never the token.
 *
 * The browser way: the provider's page opens, the service is asked how it goes, and the session comes
 * only for the one-time code that the browser's last page shows. A link brings that code, or the user
 * types it; both may arrive at once, and the first to succeed decides.
 */
import type { ApiResult } from '../../shared/bridge/results'
import { isRecord } from '../../shared/isRecord'
import type { AccountRecord, SessionCheck } from '../../shared/tavelin-api'
import { shell } from '../shell'
import { api } from './api'
import { focusWindow, sendToPage } from './appWindow'
import { fail } from './errors'
import { tFiles } from './locales/files'
import { tIpc } from './locales/ipc'
import {
  createPendingOAuth,
  normalizeOAuthCode,
  type PendingOAuth,
  parseAuthDeepLink,
  SIGN_IN_STATE,
  type SignInOutcome,
} from './oauth'
import { clearSession, isUser, loadSession, refreshInBackground, saveSession } from './session'

/** The only addresses that a browser sign-in may open. */
const SIGN_IN_PAGES = ['https://accounts.google.com/', 'https://appleid.apple.com/']
const DEADLINE_MS = 15 * 60_000 // ten minutes at the provider, then five for the code

/** The sign-in in progress in the system browser, at most one. */
export let pendingOAuth: PendingOAuth | null = null

const now = () => new Date().toISOString()

export async function storeAuth(answer: ApiResult): Promise<SignInOutcome> {
  if (!answer.ok) return answer
  const { token, user } = isRecord(answer.data) ? answer.data : {}
  if (typeof token !== 'string' || !token || !isUser(user)) return fail(tFiles('badResponse'))
  await saveSession({ token, user, savedAt: now() })
  return { ok: true, data: { user } }
}

/**
 * The stored session, checked with the service. While that takes time the user may sign out or in
 * again: what the service says then only counts for the session it was asked about.
 */
export async function checkSession(): Promise<ApiResult<SessionCheck>> {
  const signedOut = { ok: true, data: null } as const
  const asked = await loadSession()
  if (!asked) return signedOut
  const answer = await api.get<AccountRecord>('/account')
  const refused = !answer.ok && (answer.status === 401 || answer.code === 'SUSPENDED')
  const stored = await loadSession()
  const another = stored && stored.token !== asked.token
  if (another && (refused || stored.user.id !== asked.user.id)) return checkSession()
  if (refused) {
    await clearSession()
    return answer.code === 'SUSPENDED' ? answer : signedOut
  }
  if (!stored) return signedOut
  if (!answer.ok || !isUser(answer.data?.user)) {
    return { ok: true, data: { user: stored.user, account: null, offline: true } }
  }
  const { user } = answer.data
  await saveSession({ ...stored, user, savedAt: now() })
  refreshInBackground()
  return { ok: true, data: { user, account: answer.data, offline: false } }
}

/** True when the URL is a sign-in link, even one that nobody here waits for. */
export function handleAuthDeepLink(url: string): boolean {
  const link = parseAuthDeepLink(url)
  if (!link) return false
  if (pendingOAuth?.state === link.state) {
    if (link.code) pendingOAuth.receiveLinkCode(link.code)
    else pendingOAuth.wake()
  }
  return true
}

let cancellations = 0

/** Ends a sign-in also while the service is still asked for its page. */
export function cancelOAuth() {
  cancellations += 1
  pendingOAuth?.cancel()
}

export async function startOAuth(provider: unknown, newsletter: boolean): Promise<SignInOutcome> {
  if (provider !== 'google' && provider !== 'apple') return fail(tIpc('unknownProvider'), 'VALIDATION')
  const cancelledBefore = cancellations
  const started = await api.post(
    '/auth/oauth/start',
    { provider, client: 'app', flow: 'code', ...(newsletter ? { newsletter } : {}) },
    { auth: false },
  )
  if (cancellations !== cancelledBefore) return fail(tIpc('signInCancelled'), 'CANCELLED')
  if (!started.ok) return started
  const { url, state } = isRecord(started.data) ? started.data : {}
  const expected = typeof url === 'string' && SIGN_IN_PAGES.some((page) => url.startsWith(page))
  if (!expected || typeof state !== 'string' || !SIGN_IN_STATE.test(state)) {
    return fail(tIpc('unexpectedSignInUrl'), 'OAUTH')
  }
  pendingOAuth?.cancel()
  const pending = createPendingOAuth(state)
  pendingOAuth = pending
  try {
    await shell().openLink(url)
    return await followSignIn(pending)
  } finally {
    if (pendingOAuth === pending) pendingOAuth = null
  }
}

export async function submitOAuthCode(typed: unknown): Promise<ApiResult<null>> {
  const pending = pendingOAuth
  if (!pending || pending.cancelled) return fail(tIpc('noSignIn'), 'OAUTH')
  const code = normalizeOAuthCode(typed)
  if (!code) return fail(tIpc('codeFormat'), 'VALIDATION')
  const outcome = await claimOAuth(pending, code)
  return outcome.ok ? { ok: true, data: null } : outcome
}

/** Exchanges the one-time code for a session. */
const claimOAuth = (pending: PendingOAuth, code: string): Promise<SignInOutcome> =>
  pending.claiming(exchangeCode(pending, code))

async function exchangeCode(pending: PendingOAuth, code: string): Promise<SignInOutcome> {
  const answer = await api.post(
    '/auth/oauth/claim',
    { state: pending.state, code },
    { auth: false, timeoutMs: 15_000 },
  )
  if (pending.outcome) return pending.outcome
  if (pending.cancelled) return fail(tIpc('signInCancelled'), 'CANCELLED')
  const outcome = await storeAuth(answer)
  if (outcome.ok) {
    pending.finish(outcome)
    focusWindow()
  } else if (outcome.status === 410 || outcome.status === 403) {
    pending.finish(fail(outcome.error, outcome.code ?? 'OAUTH'))
  }
  return outcome // any other refusal: the code can be typed again
}

async function followSignIn(pending: PendingOAuth): Promise<SignInOutcome> {
  const deadline = Date.now() + DEADLINE_MS
  let ready = false
  while (!pending.ended && Date.now() < deadline) {
    const linkCode = pending.takeLinkCode()
    if (linkCode) {
      await claimOAuth(pending, linkCode)
      continue
    }
    const poll = await api.get(`/auth/oauth/poll?state=${encodeURIComponent(pending.state)}`, {
      auth: false,
      timeoutMs: 8000,
    })
    if (pending.ended) break
    const { status, error } = poll.ok && isRecord(poll.data) ? poll.data : {}
    if (status === 'error' || status === 'expired') {
      await pending.claimsSettled() // a code under way may have used the request up: its outcome decides
      if (pending.ended) break
      if (status === 'expired') return fail(tIpc('signInExpired'), 'OAUTH')
      return fail(typeof error === 'string' && error ? error : tIpc('signInFailed'), 'OAUTH')
    }
    if (status === 'ready' && !ready) {
      ready = true
      sendToPage('auth:oauth-ready')
    }
    await pending.sleep(ready ? 3000 : 1500)
  }
  if (!pending.ended) await pending.claimsSettled()
  if (pending.outcome) return pending.outcome
  return pending.cancelled
    ? fail(tIpc('signInCancelled'), 'CANCELLED')
    : fail(tIpc('signInTimeout'), 'TIMEOUT')
}
