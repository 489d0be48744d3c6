/** What greets a newcomer, in both languages and windows: the welcome, a sample house, the tour, help from the team. */
import { mkdtempSync, readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Page } from 'playwright-core'
import { expect, onTestFinished, test } from 'vitest'
import { startService } from '../localService/server'
import { tAppHome } from '../src/app/texts/appHome'
import { setLanguage } from '../src/i18n/language'
import { tAppOnboarding as t } from '../src/i18n/texts/appOnboarding'
import { type SignedInApp, startSignedIn } from './signedIn'

async function start(language: 'fr' | 'en', size: { width: number; height: number }) {
  setLanguage(language)
  const folder = mkdtempSync(join(tmpdir(), 'tavelin-service-'))
  let service = await startService({ folder })
  const port = Number(new URL(service.address).port)
  const app = await startSignedIn({ language, tips: true, serviceAddress: service.address })
  onTestFinished(async () => {
    await app.end()
    await service.close()
  })
  await app.page.setViewportSize(size)
  return {
    app,
    /** As the team's own tools do. */
    async changeTicket(change: (ticket: { messages: unknown[] }) => object) {
      await service.close()
      const tickets = join(folder, 'tickets')
      const [file = ''] = readdirSync(tickets)
      const ticket = JSON.parse(readFileSync(join(tickets, file), 'utf8'))
      writeFileSync(join(tickets, file), JSON.stringify({ ...ticket, ...change(ticket) }))
      service = await startService({ folder, port })
    },
  }
}

const bubble = (page: Page, title: Parameters<typeof t>[0]) =>
  page.getByRole('dialog', { name: t(title), exact: true })

/** The lit ring lies around the control, and the bubble is whole in the window. */
async function expectPointsAt(page: Page, control: string) {
  await expect
    .poll(
      () =>
        page.evaluate((control) => {
          const ring = document.querySelector('.tour-ring')?.getBoundingClientRect()
          const box = document.querySelector(control)?.getBoundingClientRect()
          const bubble = document.querySelector('.tour-bubble')?.getBoundingClientRect()
          if (!ring || !box || !bubble) return 'nothing to compare'
          const isAround =
            Math.abs(ring.left + 6 - box.left) < 1 && Math.abs(ring.bottom - 6 - box.bottom) < 1
          const isWhole =
            bubble.left >= 0 && bubble.top > 0 && bubble.right <= innerWidth && bubble.bottom <= innerHeight
          return isAround && isWhole
        }, control),
      { timeout: 20_000 }, // the 3D view draws slowly without a graphics card
    )
    .toBe(true)
}

async function takeTour({ page, screenshot }: SignedInApp, name: string) {
  await bubble(page, 'tourOrbitTitle').waitFor()
  await screenshot(`tour-${name}-orbit`)
  await page.keyboard.press('Enter')
  await bubble(page, 'tourAiTitle').waitFor()
  await expectPointsAt(page, '.ai-pill')
  await screenshot(`tour-${name}-ai`)
  await page.keyboard.press('Enter')
  await expectPointsAt(page, '[data-tour=save]')
  await page.setViewportSize({ width: 1200, height: 760 })
  await expectPointsAt(page, '[data-tour=save]')
  await screenshot(`tour-${name}-save`)
  await page.keyboard.press('Enter')
  await bubble(page, 'tourPresTitle').waitFor()
  await expectPointsAt(page, '[data-tour=presentation]')
  await screenshot(`tour-${name}-presentation`)
  await page.keyboard.press('Shift+Tab') // to "finish"
  await page.keyboard.press('Enter')
  await bubble(page, 'tourPresTitle').waitFor({ state: 'detached' })
}

test('a first start by keyboard alone: the welcome, a sample house, the tour to its end', async () => {
  const { app } = await start('fr', { width: 1100, height: 700 })
  const { page } = app
  const welcome = page.getByRole('dialog', { name: /^Que voulez-vous/ })
  await welcome.waitFor()
  await app.screenshot('welcome-fr')
  for (let i = 0; i < 4; i += 1) await page.keyboard.press('Tab') // past three cards and "skip"
  await page.keyboard.press('Enter')
  await welcome.waitFor({ state: 'detached' })
  const mas = page.getByRole('button', { name: 'Ouvrir le modèle Mas provençal' })
  await expect.poll(() => page.locator('#modeles button:focus').count()).toBe(1)
  await page.keyboard.press('Tab')
  expect(await mas.evaluate((card) => card === document.activeElement)).toBe(true)
  await page.keyboard.press('Enter')
  await takeTour(app, 'fr')
  await app.screenshot('sample-fr')
  const files = await page.evaluate(() => window.tavelin?.projects.list())
  expect(files?.ok && files.data.map(({ name }) => name)).toEqual(['Mas provençal'])

  await app.reload() // who was welcomed is not greeted again
  await page.locator('.splash').waitFor({ state: 'detached' })
  await page.getByRole('button', { name: /^Mas provençal/ }).waitFor()
  await page.waitForTimeout(500)
  expect(await welcome.count()).toBe(0)
})

test('the team is asked, told more, and answers; from there the welcome comes back', async () => {
  const { app, changeTicket } = await start('en', { width: 1480, height: 920 })
  const { page } = app
  const press = (name: string) => page.getByRole('button', { name, exact: true }).click()
  const welcome = page.getByRole('dialog', { name: /^What would you like/ })
  await welcome.waitFor()
  await app.screenshot('welcome-en')
  await page.keyboard.press('Escape')
  await press(tAppHome('navSupport'))
  await press(tAppHome('newRequest'))
  await page.getByLabel(tAppHome('subject')).fill('Roof tiles')
  await page.getByLabel(tAppHome('message')).fill('How do I change the colour of the tiles?')
  await press(tAppHome('send'))
  const reply = page.getByLabel(tAppHome('replyLabel'))
  await reply.fill('I mean the flat ones.')
  await reply.press('Enter')
  await reply.press('Enter')
  await page.locator('.support-message').nth(1).waitFor()

  const answer = 'Select the roof, then open Materials.\nThe flat tiles are under “Roofs”.'
  const at = new Date().toISOString()
  await changeTicket(({ messages }) => ({
    status: 'pending',
    messages: [...messages, { from: 'admin', message: answer, at }],
  }))
  await press(tAppHome('navSettings'))
  await press(tAppHome('navSupport'))
  await page.getByRole('button', { name: /^Roof tiles/ }).click()
  await app.screenshot('support-en')
  const messages = await page.locator('.support-message').allInnerTexts()
  expect(messages).toHaveLength(3)
  expect(messages[2]).toMatch(/^Select the roof, then open Materials\.\nThe flat tiles[\s\S]*Tavelin team · /)

  await press(tAppHome('replayWelcome'))
  await welcome.waitFor()
  await press(t('orModel'))
  await page.getByRole('button', { name: 'Open the Contemporary villa model' }).click()
  await takeTour(app, 'en')
})
