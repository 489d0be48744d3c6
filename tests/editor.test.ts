/**
 * A house body modelled by hand in the real window, with pointer and keys alone, and judged by the project
 * file that it leaves on the disk.
 */
import { readFileSync } from 'node:fs'
import type { Page } from 'playwright-core'
import { PerspectiveCamera, Vector3 } from 'three'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { readProjectDocument } from '../src/model/project/read'
import { comparableText } from '../src/model/project/testing'
import { startApp } from './app'
import { type SignedInApp, startSignedIn } from './signedIn'

let app: SignedInApp
let page: Page

beforeAll(async () => {
  app = await startSignedIn()
  page = app.page
})
afterAll(() => app?.end())

type Place = readonly [x: number, y: number, z?: number]

/** Where a point of the model lies in the window, as a new project is first shown. */
async function onScreen([x, y, z = 0]: Place): Promise<[number, number]> {
  const box = await page.locator('.editor-canvas').boundingBox()
  if (!box) throw new Error('The 3D view does not show')
  const camera = new PerspectiveCamera(35, box.width / box.height, 0.05, 5000)
  const middle = new Vector3(0, 0, 1.5)
  const distance = (new Vector3(10, 10, 3).length() / 2 / Math.sin((35 * Math.PI) / 360)) * 1.08
  camera.up.set(0, 0, 1)
  camera.position.set(0.62, -0.78, 0.55).normalize().multiplyScalar(distance).add(middle)
  camera.lookAt(middle)
  camera.updateMatrixWorld()
  const place = new Vector3(x, y, z).project(camera)
  return [box.x + ((place.x + 1) / 2) * box.width, box.y + ((1 - place.y) / 2) * box.height]
}

async function point(place: Place) {
  const [x, y] = await onScreen(place)
  await page.mouse.move(x - 3, y - 3)
  await page.mouse.move(x, y)
}

async function click(place: Place) {
  await point(place)
  await page.mouse.down()
  await page.mouse.up()
}

async function type(value: string) {
  await page.keyboard.type(value)
  await page.keyboard.press('Enter')
}

interface SavedProject {
  name: string
  definitions: { name: string; v?: number[]; f?: unknown[]; i?: unknown[] }[]
}

async function projectFile(name: string): Promise<string> {
  const answer = await page.evaluate(() => window.tavelin?.projects.list())
  const entry = answer?.ok && answer.data.find((project) => project.name === name)
  if (!entry) throw new Error(`No project named ${name}: ${JSON.stringify(answer)}`)
  return entry.path
}

async function save(): Promise<SavedProject> {
  await page.keyboard.press('ControlOrMeta+s')
  await page.getByText('● Modified').waitFor({ state: 'detached' })
  return JSON.parse(readFileSync(await projectFile('New project'), 'utf8'))
}

test('model a body with an opening, copy it, paint it, save it, take it all back and again', async () => {
  await page.getByText('Blank project').click()
  await page.getByRole('button', { name: 'Create' }).click()
  await page.getByText('Where to start?').waitFor()
  await page.waitForTimeout(600) // the view takes no press that may belong to a double-click on the card

  await page.keyboard.press('r')
  await click([-2, -1.5])
  await point([1, 1])
  await type('4m;3m')
  await page.keyboard.press('p')
  await point([0, 0])
  await type('2.5m')

  await page.keyboard.press('r')
  await click([-1, -1.5, 0.5])
  await click([0, -1.5, 1.5])
  await page.keyboard.press('p')
  await point([-0.5, -1.5, 1])
  await type('-3m')
  await app.screenshot('editor-hole')

  await page.keyboard.press('Space')
  await page.keyboard.press('ControlOrMeta+a')
  await page.keyboard.press('g')
  await page.keyboard.press('m')
  await page.keyboard.down('ControlOrMeta')
  await click([2, -1.5, 2.5])
  await page.keyboard.up('ControlOrMeta')
  await point([4, -1.5, 2.5])
  await type('5m')
  await type('x2')

  await page.keyboard.press('Space')
  const [x, y] = await onScreen([1, -1.5, 2])
  await page.mouse.dblclick(x, y)
  await page.keyboard.press('b')
  await click([1, -1.5, 2])
  await app.screenshot('editor-painted')

  const saved = await save()
  const text = JSON.stringify(saved.definitions)
  expect(saved.definitions).toHaveLength(4) // the project and three bodies
  expect(text).toContain('"brique"')

  const undo = page.getByRole('button', { name: /^Undo/ })
  while (await undo.isEnabled()) await page.keyboard.press('ControlOrMeta+z')
  expect(JSON.stringify((await save()).definitions)).not.toContain('"brique"')
  const redo = page.getByRole('button', { name: /^Redo/ })
  while (await redo.isEnabled()) await page.keyboard.press('ControlOrMeta+Shift+z')
  expect(JSON.stringify((await save()).definitions)).toBe(text)
})

/** What the file holds, whatever ids reading it has given. */
const modelled = (project: SavedProject) => comparableText(readProjectDocument(project).model)

test('the project opens again as it was, from its card', async () => {
  const before = await save()
  await page.getByRole('button', { name: 'Home' }).click()
  await page.clock.install() // for the next test, which hasn't a minute
  await app.reload()
  await page.locator('.splash').waitFor({ state: 'detached' })
  await page.getByText('New project').first().dblclick()
  await page.getByText('3 objects').waitFor()
  await app.screenshot('editor-reopened')
  await page.keyboard.press('r')
  await click([-4, -4])
  await click([-3, -3])
  await page.getByText('● Modified').waitFor()
  await page.keyboard.press('ControlOrMeta+z')
  expect(modelled(await save())).toBe(modelled(before))
})

test('work that was never saved is offered back after the application was killed', async () => {
  await page.keyboard.press('r')
  await click([-4, -4])
  await click([-3, -3])
  await page.getByText('● Modified').waitFor()
  await page.evaluate(() => window.tavelin?.settings.update({ autoSave: false }))
  await page.clock.fastForward('01:00')
  await expect
    .poll(() => page.evaluate(() => window.tavelin?.recovery.info()), { timeout: 20_000 })
    .toMatchObject({
      data: { name: 'New project' },
    })
  const { userData, serviceAddress } = app
  await app.kill()
  const next = await startApp({ userData, env: { TAVELIN_API_URL: serviceAddress } })
  app = { ...next, serviceAddress, end: app.end }
  page = next.page
  await page.getByRole('button', { name: 'Recover' }).click()
  await page.getByText('● Modified').waitFor()
  await page.getByText('3 objects').waitFor()
  const undo = page.getByRole('button', { name: /^Undo/ })
  expect(await undo.isEnabled()).toBe(false)
  await app.screenshot('editor-recovered')
  expect(JSON.stringify((await save()).definitions[0])).toContain('"f":[{')
  await app.kill()
})
