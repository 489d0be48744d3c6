import { afterEach, expect, test } from 'vitest'
import { neverEnds, type Play, refuses, says, startModelServer, staysSilent } from '../testing/modelServer'
import { readModelSettings } from './settings'

const SCHEMA = { type: 'object' }
const open: { close(): void }[] = []
afterEach(() => {
  for (const one of open.splice(0)) one.close()
})

async function playing(...plays: Play[]) {
  const server = await startModelServer(...plays)
  open.push(server)
  const ask = (limitMs = 10_000, signal = new AbortController().signal) =>
    server.model.ask({ messages: [{ role: 'user', content: 'Hello' }], schema: SCHEMA, limitMs, signal })
  return { ...server, ask }
}

test('a server that takes no schema is asked without one, and once only', async () => {
  const { ask, asked } = await playing(refuses(400, "'response_format.type' must be 'text'"), says('Hello'))
  expect([await ask(), await ask()]).toEqual(['Hello', 'Hello'])
  expect(asked.map(({ body }) => 'response_format' in body)).toEqual([true, false, false])
})

test.each([
  { name: 'after the moment that a busy server names', wait: '1', times: 2, answer: 'Hello' },
  { name: 'not at all where that is long', wait: '60', times: 1, answer: 'busy' },
])('asked again $name', async ({ wait, times, answer }) => {
  const { ask, asked } = await playing(refuses(429, 'slow down', { 'retry-after': wait }), says('Hello'))
  expect(await ask().catch((fault) => fault.kind)).toBe(answer)
  expect(asked).toHaveLength(times)
})

const trickles: Play = (response) => {
  const timer = setInterval(() => response.write(' '), 10)
  response.on('close', () => clearInterval(timer))
}

test.each([
  { name: 'silence', play: staysSilent },
  { name: 'an answer that trickles in', play: trickles },
  { name: 'a server that is busy', play: refuses(429, 'slow down', { 'retry-after': '0.04' }) },
])('the time given holds, and a cancel as well: $name', async ({ play }) => {
  const { ask, asked } = await playing(play, staysSilent)
  await expect(ask(1000)).rejects.toMatchObject({ kind: 'late' }) // a busy machine has asked by then
  await expect.poll(() => asked.at(-1)?.hasLeft()).toBe(true)
  const stop = new AbortController()
  const answer = ask(10_000, stop.signal)
  setTimeout(() => stop.abort(), 100)
  await expect(answer).rejects.toMatchObject({ name: 'AbortError' })
  await expect.poll(() => asked.at(-1)?.hasLeft()).toBe(true)
})

test('the key goes to the address that was set, and not where that leads', async () => {
  const other = await playing(says('Hello'))
  const { ask, asked } = await playing(refuses(307, '', { location: `${other.url}/chat/completions` }))
  await expect(ask()).rejects.toMatchObject({ kind: 'unable' })
  expect(asked[0]?.headers.authorization).toBe('Bearer secret')
  expect(other.asked).toHaveLength(0)
})

test('an endless answer is left', async () => {
  const { ask, asked } = await playing(neverEnds)
  await expect(ask()).rejects.toMatchObject({ kind: 'unreadable' })
  await expect.poll(() => asked[0]?.hasLeft()).toBe(true)
})

test.each([
  { set: 'http://127.0.0.1:1234/v1/', asks: 'http://127.0.0.1:1234/v1/chat/completions' },
  { set: ' https://a.example/v1/chat/completions', asks: 'https://a.example/v1/chat/completions' },
  { set: 'https://a.example/open?version=2', asks: 'https://a.example/open/chat/completions?version=2' },
  { set: '', asks: undefined },
])('the address $set', ({ set, asks }) => {
  expect(readModelSettings({ TAVELIN_MODEL_URL: set })?.url.href).toBe(asks)
})

test.each(['localhost:1234', 'file:///etc', 'https://me:secret@a.example'])('no address: %s', (set) => {
  expect(() => readModelSettings({ TAVELIN_MODEL_URL: set })).toThrow(/TAVELIN_MODEL_URL(?!.*secret)/)
})
