import { expect, test, vi } from 'vitest'
import { runCancellable } from '../cancellation'
import { type Network, pause, type RequestPolicy, request, withNetwork } from './network'

const PATIENT: RequestPolicy = {
  retries: 2,
  busyWaitMs: 1000,
  reconnectMs: 400,
  slow: 'cadastreSlow',
  offline: 'cadastreOffline',
  unavailable: 'cadastreUnavailable',
}
const GIVES_UP_OFFLINE = { ...PATIENT, reconnectMs: null }

type Step = Response | Error
const busy = (status: number, retryAfter?: string) =>
  new Response('busy', { status, headers: retryAfter ? { 'Retry-After': retryAfter } : {} })
const fine = () => new Response('fine')
const broken = new TypeError('fetch failed')
const late = new DOMException('late', 'TimeoutError')

const CASES: { name: string; steps: Step[]; waits: number[]; ends: string; policy?: RequestPolicy }[] = [
  {
    name: 'busy until the end',
    steps: [busy(503), busy(503), busy(503)],
    waits: [1000, 2000],
    ends: '(503)',
  },
  { name: 'busy, with a short wish', steps: [busy(429, '3'), fine()], waits: [3000], ends: 'fine' },
  { name: 'busy, with a long wish', steps: [busy(429, '30'), fine()], waits: [1000], ends: 'fine' },
  { name: 'a fault of the service', steps: [busy(500)], waits: [], ends: '(500)' },
  { name: 'a time limit is final', steps: [late], waits: [], ends: 'trop de temps' },
  { name: 'a connection that comes back', steps: [broken, broken, fine()], waits: [400, 800], ends: 'fine' },
  { name: 'no connection', steps: [broken, broken, broken], waits: [400, 800], ends: 'Connexion impossible' },
  {
    name: 'no second try',
    steps: [broken],
    waits: [],
    ends: 'Connexion impossible',
    policy: GIVES_UP_OFFLINE,
  },
]

for (const { name, steps, waits, ends, policy = PATIENT } of CASES) {
  test(`request: ${name}`, async () => {
    const waited: number[] = []
    const left = [...steps]
    const network: Partial<Network> = {
      async fetch() {
        const step = left.shift()
        if (!step || step instanceof Error) throw step
        return step
      },
      wait: async (ms) => void waited.push(ms),
    }
    const outcome = withNetwork(network, () => request('https://a', (answer) => answer.text(), {}, policy))
    expect(await outcome.catch((error: Error) => error.message)).toContain(ends)
    expect([waited, left]).toEqual([waits, []])
  })
}

test('a cancelled job stops in its request or its wait, and leaves other jobs alone', async () => {
  const [first, second] = [new AbortController(), new AbortController()]
  const fetch = vi.fn<Network['fetch']>(async (_url, { signal }) => {
    await new Promise((_done, fail) => signal?.addEventListener('abort', () => fail(signal.reason)))
    return fine()
  })
  const asking = withNetwork({ fetch }, () =>
    runCancellable(first.signal, () => request('https://a', (answer) => answer.text(), {}, PATIENT)),
  )
  const waiting = runCancellable(first.signal, () => pause(60_000))
  const other = runCancellable(second.signal, () => pause(5))
  first.abort()
  await expect(asking).rejects.toMatchObject({ code: 'CANCELLED' })
  await expect(waiting).rejects.toMatchObject({ code: 'CANCELLED' })
  await expect(runCancellable(first.signal, () => pause(0))).rejects.toMatchObject({ code: 'CANCELLED' })
  await other
  expect(fetch).toHaveBeenCalledOnce()
})

/** A server that never ends its answer, and counts what was taken of it. */
const endless = (type: string) => {
  const taken = { megabytes: 0 }
  const body = new ReadableStream({
    pull(stream) {
      taken.megabytes++
      stream.enqueue(new Uint8Array(1024 ** 2))
    },
  })
  return { taken, answer: new Response(body, { headers: { 'Content-Type': type } }) }
}
for (const [type, limit] of [
  ['image/jpeg', 64],
  ['application/json', 32],
] as const) {
  test(`an answer without end is given up: ${type}`, async () => {
    const { taken, answer } = endless(type)
    const asked = withNetwork({ fetch: async () => answer }, () =>
      request('https://a', (response) => response.arrayBuffer(), {}, PATIENT),
    )
    await expect(asked).rejects.toThrow('trop de temps')
    expect(taken.megabytes).toBeLessThan(limit + 5)
  })
}

const REDIRECTIONS = [
  { to: 'https://b.example/new', ends: 'fine' },
  { to: '/new', ends: 'fine' },
  { to: 'http://b.example/new', ends: '(302)' },
  { to: 'https://192.168.1.1/', ends: '(302)' },
  { to: 'https://2130706433/', ends: '(302)' },
  { to: 'https://[::1]/', ends: '(302)' },
  { to: 'https://localhost/', ends: '(302)' },
  { to: 'https://printer.local/', ends: '(302)' },
]
for (const { to, ends } of REDIRECTIONS) {
  test(`redirected to ${to}`, async () => {
    const fetch = vi.fn<Network['fetch']>(async (url) =>
      url === 'https://a.example/' ? new Response('', { status: 302, headers: { Location: to } }) : fine(),
    )
    const asked = withNetwork({ fetch }, () =>
      request('https://a.example/', (answer) => answer.text(), {}, PATIENT),
    )
    expect(await asked.catch((error: Error) => error.message)).toContain(ends)
    expect(fetch).toHaveBeenCalledTimes(ends === 'fine' ? 2 : 1)
  })
}
