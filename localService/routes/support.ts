/** Support requests. Nobody answers them here: they stay open, for their owner to read. */
import type { FastifyInstance } from 'fastify'
import type { SupportTicket } from '../../shared/tavelin-api'
import { Failure } from '../failures'
import { fieldsOf, text } from '../fields'
import type { Service } from '../service'
import { newId, type Ticket } from '../store'

const CATEGORIES = ['question', 'bug', 'ai', 'workshop', 'other']

export function supportRoutes(app: FastifyInstance, { store, sessions, now }: Service) {
  app.get('/support/tickets', async (request) => {
    const { account } = sessions.of(request)
    const own = store.tickets.all().filter((ticket) => ticket.owner === account.id)
    own.sort((a, b) => b.updatedAt.localeCompare(a.updatedAt))
    return { items: own.map(({ owner: _, ...ticket }): SupportTicket => ticket) }
  })

  app.post('/support/tickets', async (request) => {
    const { account } = sessions.of(request)
    const fields = fieldsOf(request)
    const at = new Date(now()).toISOString()
    const ticket: Ticket = {
      id: newId(),
      owner: account.id,
      subject: text(fields, 'subject', { min: 3, max: 120 }),
      status: 'open',
      category: CATEGORIES.find((category) => category === fields.category) ?? 'other',
      updatedAt: at,
      messages: [{ from: 'user', message: text(fields, 'message', { min: 10, max: 4000 }), at }],
    }
    return store.turns.run(account.id, async () => {
      if (!store.accounts.get(account.id)) throw new Failure('SESSION_EXPIRED')
      await store.tickets.save(ticket)
      return { id: ticket.id }
    })
  })

  app.post<{ Params: { id: string } }>('/support/tickets/:id/messages', async (request) => {
    const { account } = sessions.of(request)
    const message = text(fieldsOf(request), 'message', { min: 1, max: 4000 })
    if (store.tickets.get(request.params.id)?.owner !== account.id) throw new Failure('NOT_FOUND')
    const at = new Date(now()).toISOString()
    await store.tickets.change(request.params.id, (ticket) => {
      if (ticket.status === 'closed') throw new Failure('TICKET_CLOSED')
      const messages = [...ticket.messages, { from: 'user' as const, message, at }]
      return { ...ticket, status: 'open', updatedAt: at, messages }
    })
    return {}
  })
}
