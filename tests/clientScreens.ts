/**
 * Every screen and dialog that surrounds the editor, seen as a user sees them. Each is judged for contrast, names
 * for screen readers and text that does not fit; the pictures stay in `tests/screenshots/`. Every window that they
 * are seen in has a test file of its own, so that several run side by side.
 */
import { mkdtempSync, readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import axe from 'axe-core'
import type { Page } from 'playwright-core'
import sharp from 'sharp'
import { expect, onTestFinished, test } from 'vitest'
import { startService } from '../localService/server'
import { tAppAccount } from '../src/app/texts/appAccount'
import { tAppAuth } from '../src/app/texts/appAuth'
import { tAppHome } from '../src/app/texts/appHome'
import { tAppProjects } from '../src/app/texts/appProjects'
import { setLanguage } from '../src/i18n/language'
import { tAppOnboarding } from '../src/i18n/texts/appOnboarding'
import { tAppShell } from '../src/i18n/texts/appShell'
import { tAppWorkshop } from '../src/workspace/workshop/texts'
import { type App, startApp } from './app'
import { GARDEN_BENCH } from './gardenBench'

/**
 * These are set when the test starts and shared by the functions below, so one test file can serve
 * one window at a time.
 */
let outbox: string // of the service's e-mails
let app: App
let page: Page

const button = (name: string) => page.getByRole('button', { name, exact: true })
const press = (name: string) => button(name).first().click()
const field = (label: string) => page.getByLabel(label, { exact: true })
/** The newest login code; a message about a forgotten password has none for an unknown address. */
function emailedCode(): string {
  const messages = readdirSync(outbox).map((name) => readFileSync(join(outbox, name), 'utf8'))
  // Takes a run of exactly six digits standing alone. Messages without one give undefined and are
  // passed over; with none at all the result is an empty text.
  return messages.map((message) => /\b\d{6}\b/.exec(message)?.[0]).find(Boolean) ?? ''
}

interface Look {
  language: 'fr' | 'en'
  width: number
  height: number
}

/**
 * Filled by `see` and compared once at the end, so a single run reports the faults of all screens
 * and not just the first.
 */
const faults: string[] = []
let look: Look

/**
 * Takes the picture, then looks for three kinds of fault in the page: what axe refuses, what is
 * cut off and what still moves. It does not fail by itself but adds to `faults`, so the walk goes
 * on.
 */
async function see(screen: string) {
  await page.waitForTimeout(250) // a focus ring or a colour may still be on its way
  await app.screenshot(`screen-${look.language}-${look.width}-${screen}`)
  // half a megabyte, sent once for each load of the page
  if (!(await page.evaluate(() => 'axe' in window))) await page.evaluate(`${axe.source};0`)
  // This function runs in the page. Elements cannot be handed back from there, so each fault
  // becomes a line of text with the first 120 characters of its markup.
  const found = await page.evaluate(async () => {
    const { axe } = window as unknown as { axe: typeof import('axe-core') }
    const { violations } = await axe.run({ runOnly: ['wcag2a', 'wcag2aa'] })
    const refusals = violations.flatMap(({ id, nodes }) =>
      nodes.map(({ html, any }) => `${id}: ${html.slice(0, 120)} ${any[0]?.message ?? ''}`),
    )
    // Just what can be seen counts: a hidden element may well have no room for its text.
    const shown = [...document.querySelectorAll<HTMLElement>('.app-screens *, .modal *, .welcome *')].filter(
      (element) => element.checkVisibility({ visibilityProperty: true }),
    )
    // The upper limit for dialogs: where the screens begin, or the top of the window when there
    // are none.
    const top = document.querySelector('.app-screens')?.getBoundingClientRect().top ?? 0
    const cut = shown.filter((element) => {
      const style = getComputedStyle(element)
      // Text that ends in an ellipsis was shortened on purpose and is let through.
      const hides = style.overflowX === 'hidden' && style.textOverflow !== 'ellipsis'
      const box = element.getBoundingClientRect()
      // Buttons, fields and dialogs must stay within the width of the window; dialogs must also
      // fit in height. Other elements may lie below the fold, since the page scrolls.
      const leaves =
        (element.matches('button, input, .modal') && (box.left < 0 || box.right > innerWidth)) ||
        (element.matches('.modal') && (box.top < top || box.bottom > innerHeight))
      // Both widths are rounded to whole pixels, hence the tolerance of 1: with 100 available, 101
      // passes and 102 is a fault.
      return leaves || (hides && element.scrollWidth > element.clientWidth + 1)
    })
    // who asks for less motion gets changes of a millisecond, which may be on their way on a busy computer
    const moving = document
      .getAnimations()
      .filter(({ effect }) => Number(effect?.getComputedTiming().endTime) > 1)
    return [
      ...refusals,
      ...cut.map((element) => `cut off: ${element.outerHTML.slice(0, 120)}`),
      ...moving.map(({ effect }) => `moves: ${(effect as KeyframeEffect).target?.outerHTML.slice(0, 120)}`),
    ]
  })
  faults.push(...found.map((fault) => `${look.width}, ${screen}: ${fault}`))
}

async function restart() {
  await app.reload()
  await page.locator('.splash').waitFor({ state: 'detached' })
}

/**
 * Starts from the sign-in screen with an address that the service does not know yet, and ends on
 * the home screen of a new account. The steps build on one another, for instance on the address
 * staying in its field.
 */
async function signInSteps(email: string) {
  await see('sign-in')
  // Not an e-mail address, so the app refuses it and its message can be seen.
  await field(tAppAuth('email')).fill('ana')
  await page.keyboard.press('Enter')
  await page.getByText(tAppAuth('invalidEmail')).waitFor()
  await see('sign-in-refused')
  await field(tAppAuth('email')).fill(email)
  await press(tAppAuth('usePassword'))
  await see('sign-in-password')
  // Registering and resetting a password are visited for their screens and then left; the account
  // itself is made with the code sent by e-mail.
  await press(tAppAuth('tabRegister'))
  await see('sign-in-register')
  await press(tAppAuth('tabLogin'))
  await press(tAppAuth('forgotPassword'))
  await see('sign-in-forgot')
  await page.keyboard.press('Enter')
  await field(tAppAuth('codeByEmail')).waitFor()
  await see('sign-in-reset')
  // Goes back from the reset to the first form, where Enter asks for a login code.
  await press(tAppAuth('changeEmail'))
  await press(tAppAuth('back'))
  await press(tAppAuth('otherMethods'))
  await page.keyboard.press('Enter')
  await field(tAppAuth('code6')).waitFor()
  // Read once the field for the code shows, when the message has been asked for.
  const code = emailedCode()
  // The wrong code must really be wrong: should the true one happen to be 000000, 111111 is typed.
  await field(tAppAuth('code6')).fill(code === '000000' ? '111111' : '000000')
  await page.getByRole('alert').waitFor()
  await see('sign-in-code')
  await field(tAppAuth('code6')).fill(code)
  // A name is asked for because the account is new.
  await field(tAppAuth('firstName')).waitFor()
  await see('sign-in-name')
  await field(tAppAuth('firstName')).fill('Marie-Antoinette')
  await field(tAppAuth('lastName')).fill('de La Tour-Maubourg')
  await page.keyboard.press('Enter')
  await page.getByRole('heading', { level: 1, name: 'Marie-Antoinette' }).waitFor()
}

const LONG = 'Maison de famille au bord du lac, variante avec grand garage, atelier et piscine'

/** Files as years of work leave them: many, with long names, one damaged, one without a picture. */
async function fillProjects() {
  const colours = ['#8fb0c9', '#c9a38f', '#a9c98f', '#c9c38f', '#b08fc9']
  const picture = async (background: string) => {
    const image = sharp({ create: { width: 320, height: 240, channels: 3, background } })
    return `data:image/png;base64,${(await image.png().toBuffer()).toString('base64')}`
  }
  const pictures = await Promise.all(colours.map(picture))
  // The pictures are made here with sharp and handed to the page as an argument, where the
  // function has no other way to reach them.
  const damaged = await page.evaluate(
    async ({ pictures, LONG }) => {
      const { projects, cloud } = window.tavelin ?? (undefined as never)
      // Eleven projects: the long name, Villa and nine numbered ones.
      const names = [LONG, 'Villa', ...Array.from({ length: 9 }, (_, at) => `Projet ${at + 1}`)]
      let path = ''
      for (const [at, name] of names.entries()) {
        const file = await projects.newPath(name)
        if (!file.ok) throw new Error(file.error)
        path = file.data
        // There are five pictures, so the remainder 5 finds none: among the indexes 0 to 10 that
        // is index 5, Projet 4, which is left without a picture.
        await projects.write(path, { name, thumbnail: pictures[at % 6], updatedAt: new Date().toISOString() })
        // The long one and Villa also go to the cloud, so that its section has cards to show.
        if (at < 2) await cloud.upload(path)
      }
      return path
    },
    { pictures, LONG },
  )
  // Written straight to the disk, past the app: JSON that breaks off in the middle, in place of
  // the last project, Projet 9.
  writeFileSync(damaged, '{ "name": "Pro')
}

const card = (name: string) => page.locator('.project-card', { hasText: name }).first()
async function cardMenu(name: string, item: string) {
  await card(name).hover()
  await card(name)
    .getByRole('button', { name: tAppProjects('actions') })
    .click()
  await page.getByRole('menuitem', { name: item }).click()
}

/**
 * Needs an account that has just been made: the welcome and the empty list of projects are seen
 * first, and `fillProjects` ends that state for good.
 */
async function homeSections() {
  await button(tAppOnboarding('skipAlone')).waitFor()
  await see('welcome')
  await press(tAppOnboarding('skipAlone'))
  await page.locator('#modeles').scrollIntoViewIfNeeded()
  await see('sample-models')
  await press(tAppHome('whatsNew'))
  await press(tAppShell('olderVersions'))
  await see('whats-new')
  await press(tAppShell('gotIt'))
  await see('projects-none')

  await page.getByText(tAppProjects('tplBlank')).click()
  await field(tAppProjects('projectName')).fill('Maison / jardin')
  await see('new-project')
  // Leaves without creating anything, so the list is still empty when the files are added.
  await page.keyboard.press('Escape')

  await fillProjects()
  // The files did not come from a screen of the app; as when the user returns to the window, this
  // makes the list read them.
  await page.evaluate(() => window.dispatchEvent(new Event('focus')))
  await card('Villa').waitFor()
  await see('projects')
  await card(LONG).hover()
  await card(LONG)
    .getByRole('button', { name: tAppProjects('actions') })
    .click()
  await see('project-menu')
  await page.getByRole('menuitem', { name: tAppProjects('rename') }).click()
  // Another project already has this name, so the renaming is refused.
  await field(tAppProjects('newName')).fill('Villa')
  await page.keyboard.press('Enter')
  // The refusal may show as a message, as a field marked invalid or as both, and `first` keeps two
  // matches from being an error.
  await page
    .locator('.modal')
    .getByRole('alert')
    .or(page.locator('.modal [aria-invalid=true]'))
    .first()
    .waitFor()
  await see('rename-refused')
  await page.keyboard.press('Escape')
  // the keyboard goes on from where the dialog was asked for
  expect(await page.evaluate(() => document.activeElement?.ariaLabel)).toBe(tAppProjects('actions'))
  // Puts one project in the trash, so that the dialog has something to list.
  await cardMenu(LONG, tAppProjects('trash'))
  await see('trash')
  await page.keyboard.press('Escape')
  await page.locator('.projects-block').last().scrollIntoViewIfNeeded()
  // The content scrolls inside its own element, so scrolling the window would not reach the end.
  await page.locator('.home-content').evaluate((content) => content.scrollTo(0, content.scrollHeight))
  await see('cloud')
  await page.getByPlaceholder(tAppProjects('searchProject')).fill('zzz')
  await page.getByText(tAppProjects('noMatch')).waitFor()
  await see('projects-no-match')

  await press(tAppHome('navAccount'))
  await button(tAppAccount('save')).waitFor()
  await see('account')
  await press(tAppAccount('password'))
  await field(tAppAccount('newPassword')).fill('court')
  await page.keyboard.press('Enter')
  await see('change-password')
  await page.keyboard.press('Escape')
  await press(tAppAccount('deleteAccountLink'))
  await see('delete-account')
  // The account must survive this dialog, since the support requests and the gallery still need
  // it.
  await page.keyboard.press('Escape')

  await press(tAppHome('navSettings'))
  await see('settings')
  await page.locator('.home-content').evaluate((content) => content.scrollTo(0, content.scrollHeight))
  await see('settings-end')

  await press(tAppHome('navSupport'))
  await see('support-none')
  await press(tAppHome('newRequest'))
  // Sent with nothing filled in, for the picture of the refusal; the same form is then filled in
  // and sent.
  await press(tAppHome('send'))
  await see('new-request-refused')
  await field(tAppHome('subject')).fill(LONG)
  await page.getByLabel(tAppHome('message')).fill(`${LONG}\n\n${LONG}`)
  await press(tAppHome('send'))
  // The field for a reply appears once the request exists.
  await field(tAppHome('replyLabel')).waitFor()
  await see('support')
}

/** More than a page of models, with texts as long as the service takes them. */
async function fillGallery() {
  const picture = sharp({ create: { width: 512, height: 512, channels: 3, background: '#9fc4e8' } })
  const thumbnail = `data:image/png;base64,${(await picture.png().toBuffer()).toString('base64')}`
  const tags = Array.from({ length: 8 }, (_, at) => `mot-clé ${at + 1}`)
  // LONG is exactly 80 characters, so `padEnd` adds nothing to it; a shorter text would be filled
  // up with dots to the same length.
  const long = { title: LONG.padEnd(80, '.'), description: `${LONG}\n`.repeat(20), tags }
  // Published one after the other, so the order is known. Index 24, the last of the 25, gets the
  // long texts; for the others `at === 24 && long` is false, which adds nothing when spread.
  await page.evaluate(
    async (publications) => {
      for (const publication of publications) await window.tavelin?.workshop.publish(publication)
    },
    Array.from({ length: 25 }, (_, at) => ({ ...GARDEN_BENCH, thumbnail, ...(at === 24 && long) })),
  )
}

/**
 * Both empty pages are seen before `fillGallery`, since nothing is unpublished afterwards.
 */
async function gallery() {
  await press(tAppHome('navWorkshop'))
  await page.getByText(tAppWorkshop('noResults')).waitFor()
  await see('gallery-none')
  await press(tAppWorkshop('mine'))
  await page.getByText(tAppWorkshop('nothingYet')).waitFor()
  await see('publications-none')
  await fillGallery()
  await press(tAppWorkshop('browse'))
  await page.locator('.workshop-card img').first().waitFor()
  await see('gallery')
  await press(tAppWorkshop('next'))
  // The counter shows that the second page has arrived before the search changes the list again.
  await page.getByText('2 / 2').waitFor()
  // This word is part of LONG, so the search brings up the model with the long texts, whichever
  // page it was on.
  await field(tAppWorkshop('searchLabel')).fill('atelier')
  await page.locator('.workshop-card', { hasText: LONG }).click()
  await see('gallery-item')
  await press(tAppWorkshop('report'))
  await see('gallery-report')
  // The first Escape closes the report, the second the model beneath it.
  await page.keyboard.press('Escape')
  await page.keyboard.press('Escape')
  await press(tAppWorkshop('mine'))
  await page.locator('.publication').first().waitFor()
  await see('publications')
  await press(tAppWorkshop('edit'))
  await see('publication-edit')
  await page.keyboard.press('Escape')
}

/**
 * Leaves a backup behind as a crash would, then keeps the editor from loading, so both the offer
 * to recover and the screen of a failed editor can be seen.
 */
async function crashAndRecovery() {
  await page.evaluate(() => window.tavelin?.recovery.write({ name: 'Villa' }, { name: 'Villa', path: null }))
  // Set before the restart, so that the script of the editor cannot have been loaded by the time
  // it is needed.
  await page.route('**/EditorScreen*.js', (route) => route.abort())
  await restart()
  await page.getByText(tAppShell('recoverTitle')).waitFor()
  await see('recovery')
  await press(tAppShell('recover'))
  await button(tAppShell('reopenBackup')).waitFor()
  await see('editor-crash')
  // Lifted before trying again: with the script still blocked, reopening would fail the same way.
  await page.unroute('**/EditorScreen*.js')
  await press(tAppShell('reopenBackup'))
  await page.getByText('Villa').first().waitFor()
}

export function testScreens(seen: Look) {
  test(`${seen.language}, ${seen.width} × ${seen.height}`, async () => {
    look = seen
    // The tests find buttons and fields by the texts of the app, looked up in this process. The
    // language here must therefore match the one that the app gets through LANG.
    setLanguage(look.language)
    const folder = mkdtempSync(join(tmpdir(), 'tavelin-screens-'))
    const service = await startService({ folder })
    outbox = join(folder, 'outbox')
    app = await startApp({ env: { TAVELIN_API_URL: service.address, LANG: `${look.language}_FR.UTF-8` } })
    // Registered before the walk begins, so that the app and the service also end when a step
    // fails. The app goes first, as it still talks to the service.
    onTestFinished(async () => {
      await app.kill()
      await service.close()
    })
    page = app.page
    // With less motion asked for, `see` can report whatever still lasts longer than a millisecond.
    await page.emulateMedia({ reducedMotion: 'reduce' })
    await page.setViewportSize(look)
    await page.locator('.splash').waitFor({ state: 'detached' })

    await signInSteps(`marie-antoinette.de.la.tour-maubourg@cabinet-architectes.example.org`)
    await homeSections()
    await gallery()
    await crashAndRecovery()
    // Checked last, when the pictures of the whole walk have been taken, even if the first screen
    // had a fault.
    expect(faults).toEqual([])
  })
}
