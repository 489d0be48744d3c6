/** The photographic view, entered and left in the real window: small, since the graphics are drawn in software. */
import { mkdtempSync, readdirSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import path from 'node:path'
import sharp from 'sharp'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { vec3 } from '../src/geometry/vec3'
import { Model } from '../src/model/document/model'
import { writeProjectDocument } from '../src/model/project/write'
import { SolidBuilder } from '../src/model/solids/solidBuilder'
import { launch } from './app'
import { type SignedInApp, startSignedIn } from './signedIn'

let app: SignedInApp
let folder: string

beforeAll(async () => {
  folder = mkdtempSync(path.join(tmpdir(), 'tavelin-pictures-'))
  app = await startSignedIn({ env: { TAVELIN_TEST_EXPORT_DIR: folder } })
  await app.page.setViewportSize({ width: 800, height: 400 })
  await openHouse('Villa')
  await app.page.waitForFunction(() => '__tavelinPresentation' in window) // scripts may drive a development run
})
afterAll(() => app?.end())

const PATIENCE = { timeout: 300_000 } // for a computer without graphics card that has other things to do

/** As a double-click on its file does. */
async function openHouse(name: string) {
  const model = new Model()
  model.transact('', () => new SolidBuilder(model.root.mesh).box(vec3(-5, -4, 0), vec3(5, 4, 5), 'brique'))
  const file = path.join(folder, `${name}.tavelin`)
  writeFileSync(file, JSON.stringify(writeProjectDocument(model, { name, createdAt: '', app: '' })))
  launch(app.userData, { args: [file] })
  await app.page.getByRole('banner').getByText(name, { exact: true }).waitFor(PATIENCE)
}

const enter = () => app.page.keyboard.press('Shift+P')
const capture = () => app.page.getByRole('button', { name: 'Capture' })
const notice = () => app.page.getByText('Preparing the render')

async function takePicture() {
  await expect.poll(() => capture().isEnabled(), PATIENCE).toBe(true)
  await capture().press('Enter')
  await app.page.getByRole('menuitem', { name: 'Full HD' }).press('Enter')
}

/** Draws most of a picture where that takes a while. False with a graphics card, which draws it at once. */
async function beginPicture(): Promise<boolean> {
  if (!(await app.page.getByText('saved pictures have full quality').isVisible())) return false
  await takePicture()
  await app.page.waitForFunction(() => (document.querySelector('progress')?.value ?? 0) > 0.7, null, PATIENCE)
  return true
}

/** The editor's view, once it has come to rest. */
async function view(): Promise<string> {
  await app.page.getByRole('banner').waitFor()
  const picture = () =>
    app.page.evaluate(async () => {
      for (let i = 0; i < 3; i++) await new Promise((done) => requestAnimationFrame(done))
      return document.querySelector<HTMLCanvasElement>('.editor-canvas canvas')?.toDataURL() ?? ''
    })
  for (let last = await picture(); ; ) {
    await app.page.waitForTimeout(200)
    const next = await picture()
    if (next === last) return next
    last = next
  }
}

test('the house is photographed in the asked size, and the editor has its view back, also from halfway', async () => {
  const before = await view()
  await enter()
  await notice().waitFor()
  await app.page.keyboard.press('Escape')
  expect(await view()).toBe(before)

  await enter()
  await expect.poll(() => capture().isEnabled(), PATIENCE).toBe(true)
  await app.screenshot('presentation')
  const hour = await app.page.getByLabel('Time of day').boundingBox()
  expect(hour?.x).toBeGreaterThan(0) // the bar fits into a narrow window
  if (await beginPicture()) await app.page.keyboard.press('Escape')
  await takePicture()
  await app.page.getByText('Image saved').waitFor(PATIENCE)
  const saved = readdirSync(folder).filter((name) => name.endsWith('.png'))
  expect(saved).toEqual(['Villa — presentation.png'])
  const picture = sharp(path.join(folder, saved[0] ?? ''))
  expect(await picture.metadata()).toMatchObject({ width: 1920, height: 1080 })
  expect((await picture.stats()).entropy).toBeGreaterThan(4) // no empty sheet

  await beginPicture()
  await app.page.keyboard.press('ControlOrMeta+/') // a key of the application menu
  const shortcuts = app.page.getByRole('dialog', { name: 'Keyboard shortcuts' })
  await shortcuts.waitFor(PATIENCE)
  await app.page.keyboard.press('Escape')
  await shortcuts.waitFor({ state: 'detached' }) // until then it keeps the keys
  expect(await view()).toBe(before)
}, 900_000)

test('a project that is opened meanwhile shows in the editor', async () => {
  await enter()
  await notice().or(capture()).first().waitFor(PATIENCE) // on a busy computer the notice may have gone when one looks
  await openHouse('Chalet')
  expect(await notice().isVisible()).toBe(false)
  expect(await capture().isVisible()).toBe(false)
})

test('whoever signs out leaves no editor behind in memory', async () => {
  const { page } = app
  const editor = await page.evaluateHandle(async () => {
    const presentation = await window.__tavelinPresentation?._control()
    return new WeakRef(presentation?.editor ?? window)
  })
  await page.getByRole('button', { name: 'Home' }).click()
  await page.getByRole('button', { name: 'Log out' }).click()
  await page.locator('.editor-host').waitFor({ state: 'detached' })
  const memory = await page.context().newCDPSession(page)
  const isGone = async () => {
    await memory.send('HeapProfiler.collectGarbage')
    return editor.evaluate((kept) => kept.deref() === undefined)
  }
  await expect.poll(isGone, PATIENCE).toBe(true)
})
