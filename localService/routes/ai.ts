/** The virtual architect, one answer a request. It reads no pictures, and says so. */
import type { FastifyInstance, FastifyRequest } from 'fastify'
import type { AiReply } from '../../shared/tavelin-api'
import { answer } from '../architect/answer'
import { Exchanges } from '../architect/exchanges'
import { readAiRequest, readRequestId } from '../architect/request'
import { Failure, languageOf } from '../failures'
import { fieldsOf } from '../fields'
import type { Service } from '../service'

const LARGEST_IMAGE = 20 * 2 ** 20

export function aiRoutes(app: FastifyInstance, { sessions, model, now }: Service) {
  const exchanges = new Exchanges<AiReply>(now)
  app.addHook('preClose', async () => exchanges.cancelAll()) // or closing would wait for their answers
  const keyOf = (request: FastifyRequest) =>
    `${sessions.of(request).account.id} ${readRequestId(fieldsOf(request))}`

  app.post('/ai/command', async (request) => {
    const key = keyOf(request)
    const asked = readAiRequest(fieldsOf(request))
    return exchanges.answer(key, (signal) => answer(asked, languageOf(request), { model, signal }))
  })

  app.post('/ai/cancel', async (request) => ({ state: exchanges.cancel(keyOf(request)) }))

  app.post('/ai/image', { bodyLimit: LARGEST_IMAGE }, async (request) => {
    sessions.of(request)
    throw new Failure('NOT_OFFERED', {
      fr: 'L’architecte local ne sait pas lire une photo : dessinez les pièces dans l’Esquisse, ou décrivez la maison en une phrase.',
      en: 'The local architect can’t read a photo: draw the rooms in Sketch, or describe the house in one sentence.',
    })
  })
}
