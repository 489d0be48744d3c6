/**
 * Stands between the application and a service and makes chosen requests fail, so that a test sees
 * what the user sees then. Everything else passes through unchanged.
 */
import { createServer, type IncomingMessage, request, type ServerResponse } from 'node:http'
import type { AddressInfo } from 'node:net'

export type Fault =
  | { status: number; body?: object; headers?: Record<string, string> } // the service never hears of it
  | { connection: 'refused' | 'lost' } // broken before the service hears of it, or after it has answered
  | { delayMs: number }

export interface Faults {
  address: string
  /** Fails the next requests that match, such as `PUT /cloud/projects`; a second call adds what follows. */
  next(start: string, fault: Fault, times?: number): void
  /** Every request so far, as `PUT /cloud/projects/p_1`. */
  requests: string[]
  close(): Promise<void>
}

export async function startFaults(target: string): Promise<Faults> {
  const base = target.replace(/\/$/, '')
  const planned: { start: string; fault: Fault; times: number }[] = []
  const requests: string[] = []

  const server = createServer((incoming, outgoing) => {
    const line = `${incoming.method} ${incoming.url}`
    requests.push(line)
    const plan = planned.find(({ start, times }) => times > 0 && line.startsWith(start))
    if (plan) plan.times -= 1
    const fault = plan?.fault
    if (fault && 'status' in fault) {
      incoming.resume()
      outgoing.writeHead(fault.status, { 'Content-Type': 'application/json', ...fault.headers })
      outgoing.end(JSON.stringify(fault.body ?? {}))
    } else if (fault && 'connection' in fault) {
      if (fault.connection === 'refused') incoming.socket.destroy()
      else pass(base, incoming, null, () => incoming.socket.destroy())
    } else {
      setTimeout(() => pass(base, incoming, outgoing), fault?.delayMs ?? 0)
    }
  })
  await new Promise<void>((done) => server.listen(0, '127.0.0.1', done))
  return {
    address: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    next: (start, fault, times = 1) => planned.push({ start, fault, times }),
    requests,
    close: () =>
      new Promise((done) => {
        server.close(() => done())
        server.closeAllConnections()
      }),
  }
}

/** Without `outgoing`, the service's answer is read and dropped. */
function pass(base: string, incoming: IncomingMessage, outgoing: ServerResponse | null, ended?: () => void) {
  const { method } = incoming
  const headers = { ...incoming.headers, host: new URL(base).host }
  const forwarded = request(base + incoming.url, { method, headers }, (answer) => {
    answer.once('end', () => ended?.())
    if (!outgoing) return answer.resume()
    outgoing.writeHead(answer.statusCode ?? 502, answer.headers)
    return answer.pipe(outgoing)
  })
  forwarded.once('error', () => incoming.socket.destroy())
  incoming.pipe(forwarded)
}
