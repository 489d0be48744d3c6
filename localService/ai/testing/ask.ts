/** Sentences to the service, in both languages, over its own address. */
import { randomUUID } from 'node:crypto'
import { mkdtemp, readdir, readFile, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { type RunningService, startService } from '../../server'
import type { Action } from '../build/actions'
import { EMPTY } from './scenes'

let folder: string
let service: RunningService
/**
 * Undefined until the sign-in below has finished, so its two requests go out without an
 * Authorization header.
 */
let token: string

// Signs in as a user would, and the order matters: asking for the code writes a message to the
// outbox, the six digits are read from it, and verifying them yields the token. The folder is new,
// so the first message found is the one just requested.
beforeAll(async () => {
  folder = await mkdtemp(join(tmpdir(), 'tavelin-architect-'))
  service = await startService({ folder })
  const email = 'ana@exemple.fr'
  await post('/auth/email-code', { email })
  const [message = ''] = await readdir(join(folder, 'outbox'))
  const code = /\d{6}/.exec(await readFile(join(folder, 'outbox', message), 'utf8'))?.[0]
  token = (await post('/auth/email-code/verify', { email, code })).token
})

// The service is closed first, so that it no longer uses the folder when that is removed.
afterAll(async () => {
  await service.close()
  await rm(folder, { recursive: true })
})

/**
 * The status is not checked: an error with a JSON body is returned like any other answer, and an
 * empty body becomes null.
 */
export async function post(route: string, body: object, language = 'fr') {
  const headers = {
    'Content-Type': 'application/json',
    'Accept-Language': language,
    ...(token && { Authorization: `Bearer ${token}` }),
  }
  const answer = await fetch(service.address + route, { method: 'POST', headers, body: JSON.stringify(body) })
  return JSON.parse((await answer.text()) || 'null')
}

interface Asked {
  /**
   * May be undefined explicitly, because the helpers below pass on a case's context even if it has
   * none; ask then takes EMPTY.
   */
  context?: object | undefined
  mode?: 'build' | 'ask'
  history?: object[]
}

export async function ask(prompt: string, language: string, asked: Asked = {}) {
  const { context = EMPTY, mode = 'build', history = [] } = asked
  // A fresh id for each call keeps two requests with the same sentence distinct.
  const request = { prompt, mode, schemaVersion: 2, requestId: randomUUID(), context, history }
  const answer = (await post('/ai/command', request, language)) as {
    actions: Action[]
    message: string
    model: string
  }
  // Without this, toEqual would fail on the additional key in each action that carries one.
  return { ...answer, actions: answer.actions.map(({ asked: _, ...action }) => action as Action) } // askedPlace.test.ts looks at those
}

export const house = (brief: object) => ({ type: 'house', brief })
export const VIEW = { type: 'camera', view: 'iso', fit: true }

/** What is done, in both languages. */
export function testBuilt(cases: { fr: string; en: string; context?: object; actions: object[] }[]) {
  // Registers one test per case, so it has to be called while a test file is loading. Both
  // sentences must lead to the same actions, in the same order.
  for (const { fr, en, context, actions } of cases) {
    test(`built: ${fr}`, async () => {
      expect((await ask(fr, 'fr', { context })).actions).toEqual(actions)
      expect((await ask(en, 'en', { context })).actions).toEqual(actions)
    })
  }
}

/** Nothing is done; the answer says why, or asks. */
export function testSaid(
  cases: { name: string; fr: [string, string]; en: [string, string]; asked?: Asked }[],
) {
  for (const { name, fr, en, asked } of cases) {
    test(`said: ${name}`, async () => {
      // The keys fr and en serve as the language of the request. The message is compared first, so
      // a failure shows what was answered.
      for (const [language, [prompt, part]] of Object.entries({ fr, en })) {
        const { actions, message } = await ask(prompt, language, asked)
        expect(message).toContain(part)
        expect(actions).toEqual([])
      }
    })
  }
}

/** What is built keeps to the limits, and the answer names them, and every word that it made nothing of. */
export function testNamed(
  cases: { prompt: string; language?: 'en'; context?: object; built: object; said: string }[],
) {
  for (const { prompt, language = 'fr', context, built, said } of cases) {
    test(`named: ${prompt}`, async () => {
      const { actions, message } = await ask(prompt, language, { context })
      // Only the first action is compared, so others, such as a camera move, may follow. With no
      // action at all this fails, as undefined does not equal the expected object.
      expect(actions[0]).toEqual(built)
      expect(message).toContain(said)
    })
  }
}
