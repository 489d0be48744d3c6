/**
 * One sign-in through the system's browser: the code that ends it, the link that may carry the code back,
 * and the state that the waiting call, the link and the typed code share.
 */
import type { ApiResult } from '../../shared/bridge/results'
import type { UserRecord } from '../../shared/tavelin-api'

/** Capital letters and digits that nobody takes for one another. */
const OAUTH_CODE_ALPHABET = 'ABCDEFGHJKMNPQRSTVWXYZ23456789'
const OAUTH_CODE_LENGTH = 8
const CODE = new RegExp(`^[${OAUTH_CODE_ALPHABET}]{${OAUTH_CODE_LENGTH}}$`)

export const SIGN_IN_STATE = /^[\w-]{16,128}$/

export function normalizeOAuthCode(input: unknown): string | null {
  if (typeof input !== 'string' || input.length > 32) return null
  const code = input.toUpperCase().replace(/[\s-]/g, '')
  return CODE.test(code) ? code : null
}

/** `tavelin://auth?state=…&code=…`; browsers and systems also hand it over as `tavelin:auth?…`. */
export function parseAuthDeepLink(url: string): { state: string; code: string | null } | null {
  if (!URL.canParse(url)) return null
  const { protocol, host, pathname, searchParams } = new URL(url)
  const target = (host || pathname).replace(/^\/+|\/+$/g, '').toLowerCase()
  const state = searchParams.get('state') ?? ''
  if (protocol !== 'tavelin:' || target !== 'auth' || !SIGN_IN_STATE.test(state)) return null
  return { state, code: normalizeOAuthCode(searchParams.get('code')) }
}

export type SignInOutcome = ApiResult<{ user: UserRecord }>

export class PendingOAuth {
  cancelled = false
  outcome: SignInOutcome | null = null // the first one given stays
  private linkCode: string | null = null
  private woken = false
  private endSleep: (() => void) | null = null
  private readonly claims = new Set<Promise<unknown>>()

  constructor(readonly state: string) {}

  get ended() {
    return this.cancelled || this.outcome !== null
  }

  cancel() {
    this.cancelled = true
    this.wake()
  }

  finish(outcome: SignInOutcome) {
    this.outcome ??= outcome
    this.wake()
  }

  receiveLinkCode(code: string) {
    this.linkCode = code
    this.wake()
  }

  takeLinkCode(): string | null {
    const code = this.linkCode
    this.linkCode = null
    return code
  }

  /** Waits `ms` or until `wake`, whichever comes first. A `wake` before the sleep ends it at once. */
  async sleep(ms: number) {
    if (!this.woken && !this.ended) {
      await new Promise<void>((resolve) => {
        const timer = setTimeout(resolve, ms)
        this.endSleep = () => {
          clearTimeout(timer)
          resolve()
        }
      })
      this.endSleep = null
    }
    this.woken = false
  }

  wake() {
    this.woken = true
    this.endSleep?.()
  }

  /** Lets others wait for a code that is being exchanged. */
  async claiming<T>(claim: Promise<T>): Promise<T> {
    this.claims.add(claim)
    try {
      return await claim
    } finally {
      this.claims.delete(claim)
    }
  }

  claimsSettled = () => Promise.allSettled(this.claims)
}

export const createPendingOAuth = (state: string) => new PendingOAuth(state)
