/** The AI architect. This service has none yet, and says so. */
import type { FastifyInstance } from 'fastify'
import { Failure } from '../failures'
import type { Service } from '../service'

export function aiRoutes(app: FastifyInstance, { sessions }: Service) {
  for (const route of ['/ai/command', '/ai/image']) {
    app.post(route, { bodyLimit: 20 * 2 ** 20 }, async (request) => {
      sessions.of(request)
      throw new Failure('NOT_OFFERED')
    })
  }

  app.post('/ai/cancel', async (request) => {
    sessions.of(request)
    return { state: 'unknown' }
  })
}
