/** What the application asks about itself. This service announces nothing and holds no update. */
import type { FastifyInstance } from 'fastify'
import { version } from '../../package.json'
import type { RemoteConfig } from '../../shared/tavelin-api'

const CONFIG: RemoteConfig = {
  banner: { enabled: false, message: '', level: 'info', link: '' },
  maintenance: { enabled: false, message: '' },
}

export function productRoutes(app: FastifyInstance) {
  app.get('/app/config', async () => CONFIG)
  app.get('/download/latest', async () => ({ version, mac: {}, win: {} }))
}
