import { beforeEach, describe, expect, test } from 'vitest'
import { createFakeShell } from '../shell/fake'
import { type Answer, refuse, startTestService } from './testService'

const service = await startTestService()
const { setShell } = await import('../shell')
const { api, apiRaw, configureApi } = await import('./api')
const { setLang } = await import('./i18n')

const ROUTE = 'GET /thing'
let token: string | null = 'token-a'
let signOuts = 0

setShell(createFakeShell())
configureApi({ token: async () => token, unauthorized: () => void signOuts++ })

beforeEach(() => {
  token = 'token-a'
  signOuts = 0
  service.received.length = 0
})

const never: Answer = () => {}
const cutOff: Answer = (response) => {
  response.writeHead(200, { 'content-length': 1000 })
  response.write('{"half":')
  setTimeout(() => response.destroy(), 20)
}
const noAnswer: Answer = (response) => response.destroy()
const oversized: Answer = (response) => {
  response.writeHead(200, { 'content-length': 300 * 1024 * 1024 })
  response.write('{')
}

const TOO_LATE = { ok: false, code: 'TIMEOUT' }
const CASES: { name: string; answer: Answer; json: object; raw: object }[] = [
  {
    name: 'late',
    answer: never,
    json: { ...TOO_LATE, error: 'Le serveur met trop de temps à répondre. Réessayez.' },
    raw: { ...TOO_LATE, error: 'Le transfert a pris trop de temps. Réessayez.' },
  },
  {
    name: 'cut off',
    answer: cutOff,
    json: { ok: false, code: 'OFFLINE', error: 'Connexion interrompue. Vérifiez votre accès à Internet.' },
    raw: { ok: false, code: 'OFFLINE', error: 'Connexion interrompue. Vérifiez votre accès à Internet.' },
  },
  {
    name: 'no answer at all',
    answer: noAnswer,
    json: { ok: false, code: 'OFFLINE', error: 'Connexion impossible. Vérifiez votre accès à Internet.' },
    raw: { ok: false, code: 'OFFLINE', error: 'Connexion impossible. Vérifiez votre accès à Internet.' },
  },
  {
    name: 'oversized',
    answer: oversized,
    json: { ok: false, code: 'OFFLINE', error: 'Connexion interrompue. Vérifiez votre accès à Internet.' },
    raw: { ok: false, code: 'OFFLINE', error: 'Connexion interrompue. Vérifiez votre accès à Internet.' },
  },
  {
    name: 'not JSON',
    answer: refuse(200, '<html>'),
    json: { ok: true, data: null },
    raw: { ok: false, error: 'Réponse du serveur illisible' },
  },
  {
    name: 'empty',
    answer: refuse(204, ''),
    json: { ok: true, data: null },
    raw: { ok: true, data: null },
  },
  {
    name: 'a failure of the wrong shape',
    answer: refuse(500, { error: { text: 'x' }, code: 7 }),
    json: { ok: false, status: 500, error: expect.stringContaining('a rencontré un problème') },
    raw: { ok: false, status: 500, error: expect.stringContaining('a rencontré un problème') },
  },
  {
    name: 'too many requests',
    answer: refuse(429, {}, { 'retry-after': '3600' }),
    json: { ok: false, status: 429, error: 'Trop de requêtes. Réessayez dans 3600 s.' },
    raw: { ok: false, status: 429, error: 'Trop de requêtes : patientez un instant puis réessayez.' },
  },
  {
    name: "the service's own words win",
    answer: refuse(413, { error: 'Trop grand !', code: 'QUOTA' }, { 'retry-after': '3' }),
    json: { ok: false, status: 413, error: 'Trop grand !', code: 'QUOTA' },
    raw: { ok: false, status: 413, error: 'Trop grand !', code: 'QUOTA' },
  },
  {
    name: 'too large',
    answer: refuse(413),
    json: { ok: false, status: 413, error: 'Envoi trop volumineux.' },
    raw: { ok: false, status: 413, error: 'Projet trop volumineux pour le cloud.' },
  },
]

describe('an answer that is', () => {
  for (const { name, answer, json, raw } of CASES) {
    test(name, async () => {
      service.on(ROUTE, answer)
      const timeoutMs = name === 'late' ? 60 : 5000
      expect(await api.get('/thing', { timeoutMs })).toEqual(json)
      expect(await apiRaw('GET', '/thing', { timeoutMs })).toEqual(raw)
    })
  }
})

test('each request says who asks, and carries a body only when it has one', async () => {
  service.on('POST /thing', {})
  service.on('DELETE /thing', {})
  setLang('en')
  await api.post('/thing')
  setLang('fr')
  await api.delete('/thing')
  const [post, remove] = service.received
  expect(post).toMatchObject({
    text: '{}',
    headers: {
      authorization: 'Bearer token-a',
      'content-type': 'application/json',
      'accept-language': 'en',
      'x-tavelin-client': 'app',
      'user-agent': `Tavelin/0.9.3 (${process.platform})`,
    },
  })
  expect(remove?.text).toBe('')
  expect(remove?.headers).not.toHaveProperty('content-type')
})

test('a cancelled request is cancelled, whenever that happens', async () => {
  const cancelled = { ok: false, code: 'CANCELLED', error: 'Demande annulée.' }
  service.on(ROUTE, never)
  expect(await api.get('/thing', { signal: AbortSignal.abort() })).toEqual(cancelled)
  expect(service.received).toHaveLength(0)
  for (const answer of [never, cutOff]) {
    service.on(ROUTE, answer)
    const abort = new AbortController()
    setTimeout(() => abort.abort(), 10)
    expect(await api.get('/thing', { signal: abort.signal })).toEqual(cancelled)
  }
})

test('a refused token signs out only the session that sent it', async () => {
  service.on(ROUTE, refuse(401))
  await api.get('/thing')
  await apiRaw('GET', '/thing')
  expect(signOuts).toBe(2)

  await api.get('/thing', { auth: false }) // a wrong password
  token = null
  await apiRaw('GET', '/thing')
  expect(signOuts).toBe(2)

  token = 'token-a'
  service.on(ROUTE, (response) => {
    token = 'token-b' // signed in again while the answer was on its way
    response.writeHead(401).end()
  })
  await api.get('/thing')
  token = 'token-a'
  await apiRaw('GET', '/thing')
  expect(signOuts).toBe(2)
})
