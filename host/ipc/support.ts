/** Channels of the support requests, passed on to the service. */
import type { SupportTicket } from '../../shared/tavelin-api'
import { api } from '../services/api'
import { handle } from './channel'

const TICKETS = '/support/tickets'

export function registerSupportChannels() {
  handle('support:list', () => api.get<{ items: SupportTicket[] }>(TICKETS))
  handle('support:create', (_sender, body) => {
    const { subject, message, category } = body ?? {}
    return api.post(TICKETS, { subject, message, category })
  })
  handle('support:reply', (_sender, id, message) =>
    api.post(`${TICKETS}/${encodeURIComponent(String(id))}/messages`, { message }),
  )
}
