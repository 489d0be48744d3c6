/**
 * For tests: a small local server in the place of the product's service. Import the modules under test
 * after it has started, since they read its address while loading.
 */
import { createServer, type IncomingHttpHeaders, type ServerResponse } from 'node:http'
import type { AddressInfo } from 'node:net'

interface Received {
  route: string // method and path: "GET /account"
  headers: IncomingHttpHeaders
  text: string
  body: unknown // parsed, or null
}

/** An answer: a record is sent as JSON with status 200; a function writes it by itself. */
export type Answer = object | ((response: ServerResponse, request: Received) => unknown)

export async function startTestService() {
  const received: Received[] = []
  const answers = new Map<string, Answer>()
  const server = createServer(async (request, response) => {
    const chunks: Buffer[] = []
    for await (const chunk of request) chunks.push(chunk)
    const text = Buffer.concat(chunks).toString()
    const route = `${request.method} ${request.url}`
    const seen = {
      route,
      headers: request.headers,
      text,
      body: text.startsWith('{') ? JSON.parse(text) : null,
    }
    received.push(seen)
    const answer = answers.get(route) ?? answers.get(route.replace(/\?.*|\/p_[\w-]+$/, ''))
    if (typeof answer === 'function') await answer(response, seen)
    else if (answer) send(response, 200, answer)
    else send(response, 404, {})
  })
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve))
  server.unref()
  const address = `http://127.0.0.1:${(server.address() as AddressInfo).port}`
  process.env.TAVELIN_API_URL = `${address}/` // the final slash is dropped

  return {
    address,
    received,
    /** What the requests were, since the last time this was asked. */
    routes: () => received.splice(0).map(({ route }) => route),
    on(route: string, answer: Answer) {
      answers.set(route, answer)
    },
  }
}

export function send(response: ServerResponse, status: number, body: unknown, headers = {}) {
  response.writeHead(status, { 'content-type': 'application/json', ...headers })
  response.end(typeof body === 'string' ? body : JSON.stringify(body))
}

/** Refuses with a status, and the fields of the service's failures. */
export const refuse =
  (status: number, body: unknown = {}, headers = {}): Answer =>
  (response) =>
    send(response, status, body, headers)

/** A token as the service makes them, good for this long. */
export const tokenFor = (ms: number, name = 'a') =>
  `${name}.${Buffer.from(JSON.stringify({ exp: (Date.now() + ms) / 1000 })).toString('base64url')}.s`
