/** Channels of the signed-in user's account. */

import { isRecord } from '../../shared/isRecord'
import type { AccountRecord } from '../../shared/tavelin-api'
import { api } from '../services/api'
import { fail } from '../services/errors'
import { tIpc } from '../services/locales/ipc'
import { clearSession, loadSession, saveSession } from '../services/session'
import { handle } from './channel'

export function registerAccountChannels() {
  handle('account:get', () => api.get<AccountRecord>('/account'))
  handle('account:update', (_sender, patch) => api.patch<AccountRecord>('/account', patch ?? {}))

  handle('account:password', async (_sender, body) => {
    const { currentPassword, newPassword } = body ?? {}
    const asked = await loadSession()
    const answer = await api.post('/account/password', { currentPassword, newPassword })
    const token = answer.ok && isRecord(answer.data) ? answer.data.token : null
    const session = await loadSession() // the user may have signed out, or in as someone else
    if (typeof token === 'string' && session && session.user.id === asked?.user.id) {
      await saveSession({ ...session, token, savedAt: new Date().toISOString() })
    }
    return answer
  })

  handle('account:newsletter', (_sender, choice) => {
    const subscribed = choice?.subscribed
    if (typeof subscribed !== 'boolean') return fail(tIpc('invalidChoice'), 'VALIDATION')
    const via = choice?.via === 'prompt' ? 'prompt' : 'account'
    return api.put<AccountRecord>('/account/newsletter', { subscribed, source: 'app', via })
  })

  handle('account:delete', async (_sender, body) => {
    const { confirm, password } = body ?? {}
    const asked = await loadSession()
    const answer = await api.post('/account/delete', {
      confirm: String(confirm ?? ''),
      ...(typeof password === 'string' ? { password } : {}),
    })
    const session = await loadSession()
    if (answer.ok && session?.user.id === asked?.user.id) await clearSession()
    return answer
  })
}
