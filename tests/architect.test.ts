/** The virtual architect in the real window, answered by the local service. */
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { type SignedInApp, startSignedIn } from './signedIn'

let app: SignedInApp
let page: Page

beforeAll(async () => {
  app = await startSignedIn()
  page = app.page
  await page.keyboard.press('ControlOrMeta+n')
  await page.locator('.start-bar').waitFor()
  await page.keyboard.press('ControlOrMeta+k')
})
afterAll(() => app?.end())

async function ask(request: string) {
  const count = await page.locator('.ai-exchange').count()
  await page.getByLabel('Request for the AI').fill(request)
  await page.keyboard.press('Enter')
  const answer = page.locator('.ai-exchange').nth(count).locator('.ai-answer')
  await answer.waitFor()
  return answer.innerText()
}

const objects = async () => Number(/(\d+) objects?/.exec(await page.locator('.status-bar').innerText())?.[1])

test('what is asked for is built, and taken back in one step', async () => {
  await ask('A 100 m² house')
  expect(await ask('Add a 5 m round pool with a timber deck')).toMatch(/1 object created/)
  await page.getByText('Undo what the AI did').click()
  await page.getByText('Undo what the AI did').waitFor({ state: 'detached' })
  expect(await ask('How many bedrooms are there?')).toMatch(/Advice/)
  expect(await ask('Remove the house')).toMatch(/Undo what the AI did/)
  await expect.poll(objects).toBe(0)
})
