/** A new user's first minutes in the real window, with the local service and the keyboard. */
import { mkdtempSync, readdirSync, readFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { type RunningService, startService } from '../localService/server'
import { type App, startApp } from './app'

const folder = mkdtempSync(join(tmpdir(), 'tavelin-sign-in-'))
let service: RunningService
let app: App
let page: Page

beforeAll(async () => {
  service = await startService({ folder, passwordCost: 1024 })
  app = await startApp({ env: { TAVELIN_API_URL: service.address } })
  page = app.page
  await page.locator('.splash').waitFor({ state: 'detached' })
})
afterAll(async () => {
  await app?.kill()
  await service?.close()
})

/** The only message: each goes once its code is used. */
function emailedCode() {
  const [message = ''] = readdirSync(join(folder, 'outbox'))
  return /\d{6}/.exec(readFileSync(join(folder, 'outbox', message), 'utf8'))?.[0] ?? ''
}

const button = (name: string) => page.getByRole('button', { name, exact: true })
const heading = (name: string | RegExp) => page.getByRole('heading', { name, level: 1 }).waitFor()

test('a code by e-mail, a name, the other language, a forgotten password, and in again', async () => {
  await heading('Bienvenue sur Tavelin')
  await page.keyboard.type('Ana@Exemple.fr') // the first field has the keyboard
  await page.keyboard.press('Enter')
  await heading('Vérifiez vos e-mails')
  await page.keyboard.type(emailedCode()) // sent by itself
  await heading(/^Bienvenue/)
  await page.getByLabel('Prénom').waitFor()
  await page.keyboard.type('Ana')
  await page.keyboard.press('Enter')
  await heading(/^Bonjour Ana/)

  await button('Passer, je découvre seul').click()
  await button('Réglages').click()
  await button('English').click()
  await heading('Preferences')
  await button('Log out').click()

  await button('Use a password').click()
  await button('Forgot your password?').click()
  await page.keyboard.type('ana@exemple.fr')
  await page.keyboard.press('Enter')
  await heading('New password')
  await page.keyboard.type(emailedCode())
  await page.getByLabel('New password').fill('a lake house')
  await page.keyboard.press('Enter')
  await heading(/^Hello Ana/)
  await button('Log out').click()

  await button('Use a password').click()
  await page.getByLabel('Email').fill('ana@exemple.fr')
  await page.getByLabel('Password', { exact: true }).fill('a lake house')
  await page.keyboard.press('Enter')
  await heading(/^Hello Ana/)
  expect(readdirSync(join(folder, 'outbox'))).toEqual([])
})
