/** Channels of signing in. None of these requests carries the token of whoever is signed in already. */

import { isRecord } from '../../shared/isRecord'
import type { SignInProviders } from '../../shared/tavelin-api'
import { api } from '../services/api'
import { clearSession } from '../services/session'
import { cancelOAuth, checkSession, startOAuth, storeAuth, submitOAuthCode } from '../services/signIn'
import { handle } from './channel'

const post = (route: string, body: object) => api.post(route, body, { auth: false })

export function registerAuthChannels() {
  handle('auth:session', checkSession)
  handle('auth:login', async (_sender, credentials) => {
    const { email, password } = credentials ?? {}
    return storeAuth(await post('/auth/login', { email, password }))
  })
  handle('auth:register', async (_sender, body) => {
    const { email, password, firstName, lastName, newsletter } = body ?? {}
    const account = { email, password, firstName, lastName, newsletter: newsletter === true, source: 'app' }
    return storeAuth(await post('/auth/register', account))
  })
  handle('auth:logout', async () => {
    await clearSession()
    return { ok: true, data: null }
  })
  handle('auth:providers', () =>
    api.get<SignInProviders>('/auth/providers', { auth: false, timeoutMs: 8000 }),
  )

  handle('auth:email-code', (_sender, email) => post('/auth/email-code', { email: email ?? '' }))
  handle('auth:email-verify', async (_sender, body) => {
    const { email, code, firstName, lastName, newsletter } = body ?? {}
    const request = { email, code, firstName, lastName, source: 'app', newsletter: newsletter === true }
    const answer = await post('/auth/email-code/verify', request)
    const stored = await storeAuth(answer)
    if (!stored.ok) return stored
    const created = answer.ok && isRecord(answer.data) && answer.data.created === true
    return { ok: true, data: { ...stored.data, created } }
  })
  handle('auth:forgot', (_sender, email) => post('/auth/password/forgot', { email: email ?? '' }))
  handle('auth:reset', async (_sender, body) => {
    const { email, code, password } = body ?? {}
    return storeAuth(await post('/auth/password/reset', { email, code, password }))
  })

  handle('auth:oauth', (_sender, provider, options) => startOAuth(provider, options?.newsletter === true))
  handle('auth:oauth-code', (_sender, code) => submitOAuthCode(code))
  handle('auth:oauth-cancel', () => {
    cancelOAuth()
    return { ok: true, data: null }
  })
}
