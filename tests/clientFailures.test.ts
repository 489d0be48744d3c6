/** What the user sees when the service refuses, breaks off or is out of reach, in both languages. */
import { mkdtempSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { type RunningService, startService } from '../localService/server'
import { type Fault, type Faults, startFaults } from './serviceFaults'
import { PERSON, type SignedInApp, startSignedIn } from './signedIn'

let service: RunningService
let faults: Faults
let app: SignedInApp
let page: Page

beforeAll(async () => {
  service = await startService({ folder: mkdtempSync(join(tmpdir(), 'tavelin-failures-')) })
  // The faults stand between the app and the real service: the app is given their address, and
  // they are given that of the service. That is why the service starts first and, below, closes
  // last.
  faults = await startFaults(service.address)
  app = await startSignedIn({
    serviceAddress: faults.address,
    language: 'fr',
    env: { BROWSER: 'true', XDG_CURRENT_DESKTOP: 'X-Generic', DISPLAY: '' }, // links open nothing
  })
  page = app.page
  // Gives the later tests a project card from which something can be sent to the cloud.
  await page.evaluate(async () => {
    const { projects } = window.tavelin ?? (undefined as never)
    const path = await projects.newPath('Villa')
    if (path.ok) await projects.write(path.data, { name: 'Villa' })
  })
})
afterAll(async () => {
  await app?.end()
  await faults?.close()
  await service?.close()
})

const press = (name: string | RegExp) => page.getByRole('button', { name, exact: true }).click()
const heading = (name: string | RegExp) => page.getByRole('heading', { name, level: 1 }).waitFor()

/** The newest error, which then goes. */
async function errorShown() {
  const toast = page.locator('.toast[role="alert"]').last()
  // Closed after reading, so that the next call cannot pick up this message again.
  const text = await toast.locator('span').innerText()
  await toast.locator('.toast-close').click()
  // French typography puts non-breaking spaces before some signs and units. As plain spaces, "12
  // s." compares equal to the expected text.
  return text.replace(/[\u00a0\u202f]/g, ' ')
}

async function restart() {
  await app.reload()
  await page.locator('.splash').waitFor({ state: 'detached' })
}

async function signIn(password = PERSON.password) {
  const field = page.getByLabel(/^(Mot de passe|Password)$/)
  // `isVisible` answers at once without waiting, so the sign-in screen must already be showing
  // when this is called; the tests wait for its heading first.
  if (!(await field.isVisible())) await press(/^(Utiliser un mot de passe|Use a password)$/)
  await page.getByLabel(/^E-?mail$/).fill(PERSON.email)
  await field.fill(password)
  await page.keyboard.press('Enter')
}

/**
 * Words that come with an error code are shown as the service wrote them, which is why `fr` and
 * `en` are the same wherever a fault has a body.
 */
const OWN_WORDS = { error: 'Un mot du service.', code: 'VALIDATION' }
const SEND = 'PUT /cloud/projects'
/**
 * A row without `request` fails the saving of the account; the rows with SEND fail an upload. `fr`
 * and `en` are the sentences that the user should read.
 */
const FAILURES: { name: string; request?: string; fault: Fault; fr: string; en: string }[] = [
  {
    name: 'too many requests',
    fault: { status: 429, headers: { 'Retry-After': '12' } },
    fr: 'Trop de requêtes. Réessayez dans 12 s.',
    en: 'Too many requests. Try again in 12 s.',
  },
  {
    name: 'its own words',
    fault: { status: 400, body: OWN_WORDS },
    fr: OWN_WORDS.error,
    en: OWN_WORDS.error,
  },
  {
    name: 'a suspended account, while it works',
    fault: { status: 403, body: { error: 'Compte suspendu.', code: 'SUSPENDED' } },
    fr: 'Compte suspendu.',
    en: 'Compte suspendu.',
  },
  {
    name: 'maintenance',
    fault: { status: 503 },
    fr: 'Serveur Tavelin momentanément indisponible (maintenance ou forte affluence). Réessayez dans quelques minutes.',
    en: 'Tavelin server temporarily unavailable (maintenance or heavy traffic). Try again in a few minutes.',
  },
  {
    name: 'no connection',
    fault: { connection: 'refused' },
    fr: 'Connexion impossible. Vérifiez votre accès à Internet.',
    en: 'Unable to connect. Check your internet access.',
  },
  {
    name: 'a project too large',
    request: SEND,
    fault: { status: 413 },
    fr: 'Projet trop volumineux pour le cloud.',
    en: 'Project too large for the cloud.',
  },
  {
    name: 'no room left in the cloud',
    request: SEND,
    fault: { status: 413, body: { error: 'Espace cloud plein.', code: 'QUOTA' } },
    fr: 'Espace cloud plein.',
    en: 'Espace cloud plein.',
  },
]

// Seven failures in two languages give fourteen sentences. They are compared together at the end,
// so one run shows each sentence that differs.
test('every refusal is one sentence in the language of the user, who stays signed in', async () => {
  const shown: Record<string, string> = {}
  const expected: Record<string, string> = {}
  for (const language of ['fr', 'en'] as const) {
    // The names are matched in both languages because the round before, or the start, decides
    // which one the screen is in.
    await press(/^(Réglages|Settings)$/)
    await press(language === 'fr' ? 'Français' : 'English')
    // `sentence` gathers what is left of the row, `fr` and `en`, to be picked by language below.
    for (const { name, request = 'PATCH /account', fault, ...sentence } of FAILURES) {
      // Set before anything is pressed, so that the request which the presses lead to is the one
      // that fails.
      faults.next(request, fault)
      if (request === SEND) {
        await press(/^(Projets|Projects)$/)
        await page.locator('.project-card').first().hover()
        await press('Actions')
        await page.getByRole('menuitem', { name: /^(Envoyer dans le cloud|Send to the cloud)$/ }).click()
      } else {
        await press(/^(Compte|Account)$/)
        // A different name for each failure gives the form a change to save. It begins with Ana
        // like the greeting that later tests wait for.
        await page.getByLabel(/^(Prénom|First name)$/).fill(`Ana ${name}`)
        await press(/^(Enregistrer|Save)$/)
      }
      shown[`${name}, ${language}`] = await errorShown()
      expected[`${name}, ${language}`] = sentence[language]
    }
  }
  expect(shown).toEqual(expected)
})

// Relies on the test before it, which ends with the app in English.
test('a token that counts no more leads to the sign-in screen, whatever asked for it', async () => {
  const refused = {
    status: 401,
    body: { error: 'Session expired: please log in again.', code: 'SESSION_EXPIRED' },
  }
  faults.next('GET /support/tickets', refused)
  // Asked straight from the page without a button, to show that a screen need not handle the
  // refusal itself.
  await page.evaluate(() => window.tavelin?.support.list())
  await heading('Welcome to Tavelin')
  await app.screenshot('failure-session-ended')
  // The app's own sentence and not the one in `refused`: for an expired session the text of the
  // service is not passed on.
  expect(await errorShown()).toBe('Your session has expired, please log in again.')

  // No fault is set here, so the real service turns the password down. The user stays on the
  // sign-in screen and can try again.
  await signIn('not the right one')
  await page.getByRole('alert').getByText('Incorrect email or password.').waitFor()
  await signIn()
  await heading(/^Hello Ana/)

  // The same refusal, this time in the middle of an upload that the user asked for.
  faults.next(SEND, refused)
  await page.locator('.project-card').first().hover()
  await press('Actions')
  await page.getByRole('menuitem', { name: 'Send to the cloud' }).click()
  await heading('Welcome to Tavelin')
  // After a restart the sign-in screen must still be there: the refused session is not taken up
  // again.
  await restart()
  await heading('Welcome to Tavelin')
  await signIn()
  await heading(/^Hello Ana/)
})

test('at start, a service out of reach lets the user work, and a suspended account does not', async () => {
  // A failing answer is treated at start like no answer: the user stays signed in and is told that
  // the app is offline.
  faults.next('GET /account', { status: 500 })
  await restart()
  await heading(/^Hello Ana/)
  await page.getByText('Offline').waitFor()
  await app.screenshot('failure-offline')

  const sentence = 'This account is suspended: contact support.'
  faults.next('GET /account', { status: 403, body: { error: sentence, code: 'SUSPENDED' } })
  await restart()
  await heading('Welcome to Tavelin')
  expect(await errorShown()).toBe(sentence)
  // The suspension was a planted answer, so the account itself is intact and signing in works
  // again.
  await signIn()
  await heading(/^Hello Ana/)
})

test('a cancelled AI request says so, and its cancellation is sent again when it was lost', async () => {
  const requestId = crypto.randomUUID()
  // Remembers how long the log already is, so that requests of earlier tests stay out of the
  // count.
  const before = faults.requests.length
  faults.next('POST /ai/command', { status: 409, body: { error: 'Request cancelled.', code: 'CANCELLED' } })
  faults.next('POST /ai/cancel', { connection: 'lost' })
  // This function runs in the page and cannot see the variables of the test, so the id is handed
  // over as an argument.
  const answers = await page.evaluate(async (requestId) => {
    const { ai } = window.tavelin ?? (undefined as never)
    const command = await ai.command({
      requestId,
      prompt: 'a house',
      mode: 'build',
      schemaVersion: 2,
      context: {},
      history: [],
    })
    return [command, await ai.cancel(requestId)]
  }, requestId)
  // The second cancellation gets its answer from the real service, so just the type of its state
  // is checked.
  expect(answers).toMatchObject([
    { ok: false, code: 'CANCELLED' },
    { ok: true, data: { state: expect.any(String) } },
  ])
  const sent = faults.requests.slice(before).filter((line) => line.startsWith('POST /ai'))
  // One command, which is not repeated after its refusal, and two cancellations: the lost one and
  // the one sent again.
  expect(sent).toEqual(['POST /ai/command', 'POST /ai/cancel', 'POST /ai/cancel'])
})

test('signing in with the browser: a wrong code may be typed again, one that came too late ends it', async () => {
  const state = 'a'.repeat(32)
  const body = { password: true, emailCode: true, google: true, apple: true }
  // The answers are all planted before logging out, because the sign-in screen that follows draws
  // on the list of providers.
  faults.next('GET /auth/providers', { status: 200, body }, 100)
  faults.next('POST /auth/oauth/start', {
    status: 200,
    body: { url: 'https://accounts.google.com/o', state },
  })
  faults.next('GET /auth/oauth/poll', { status: 200, body: { status: 'ready' } }, 100)
  // The two answers are used in this order: the first code typed is merely wrong, the second has
  // expired.
  faults.next('POST /auth/oauth/claim', { status: 400, body: { error: 'Incorrect code.', code: 'BAD_CODE' } })
  faults.next('POST /auth/oauth/claim', {
    status: 410,
    body: { error: 'Code expired.', code: 'CODE_EXPIRED' },
  })
  await press('Log out')
  await app.screenshot('sign-in-providers')
  await press(/Google/)
  const code = page.locator('[data-first-field]')
  // Eight characters are enough to send the code: no key or button follows.
  await code.fill('ABCDEFGH')
  await page.getByRole('alert').getByText('Incorrect code.').waitFor()
  await app.screenshot('sign-in-browser-code')
  await code.fill('')
  await code.fill('BCDEFGHJ')
  // Unlike a wrong code, an expired one closes this step, and the user is back at the start of
  // signing in.
  await page.getByRole('alert').getByText('Code expired.').waitFor()
  await heading('Welcome to Tavelin')
})
