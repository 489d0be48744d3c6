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
