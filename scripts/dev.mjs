/** `npm run dev`: the application as `npm start` opens it, with the page served by vite and reloading. */
import { setUp } from './setup.mjs'

setUp()
const { createServer } = await import('vite')
const server = await createServer()
await server.listen()
server.printUrls()
process.env.TAVELIN_DEV_SERVER = server.resolvedUrls?.local[0] ?? ''
await import('./start.mjs')
