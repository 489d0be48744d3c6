/** A house drawn as rooms in the real window, built, drawn further in its place, and taken back. */
import { writeFileSync } from 'node:fs'
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { editOpening } from '../src/arch/edits/openings'
import { houseInstancesIn, readHouseProgram } from '../src/arch/house/readHouse'
import type { HouseProgram } from '../src/arch/house/records'
import { collectModelWalls } from '../src/arch/services/handEdits/modelWalls'
import { listWallOpenings } from '../src/arch/walls/wallOpenings'
import { multiplyMat4, translationXYZ } from '../src/geometry/mat4'
import type { Model } from '../src/model/document/model'
import { writeProjectDocument } from '../src/model/project/write'
import { pressRoom } from './pressRoom'
import { savedProject } from './savedProject'
import { type SignedInApp, startSignedIn } from './signedIn'

let app: SignedInApp
let page: Page

beforeAll(async () => {
  app = await startSignedIn()
  page = app.page
})
afterAll(() => app?.end())

type Place = readonly [x: number, y: number]

const SCALE = 34 // pixels a metre, as an empty sheet is shown
const press = (name: string | RegExp) => page.getByRole('button', { name, exact: true }).click()
const showLevel = (name: string) => page.locator('.sketch-top').getByText(name).click()
const drawnRooms = () => page.locator('.sketch-label-name').allTextContents()

async function onSheet([x, y]: Place): Promise<Place> {
  const box = await page.locator('.sketch-canvas').boundingBox()
  const origin = await page.locator('.sketch-canvas svg > g[transform]').first().getAttribute('transform')
  const [left = 0, top = 0] = origin?.match(/-?[\d.]+/g)?.map(Number) ?? []
  return [(box?.x ?? 0) + left + x * SCALE, (box?.y ?? 0) + top - y * SCALE]
}

async function drag(from: Place, to: Place) {
  const [start, end] = [await onSheet(from), await onSheet(to)]
  await page.mouse.move(...start)
  await page.mouse.down()
  await page.mouse.move(...end, { steps: 5 })
  await page.mouse.up()
}

async function draw(kind: string, from: Place, to: Place) {
  await page.locator('.sketch-palette').getByRole('button', { name: kind, exact: true }).click()
  await drag(from, to)
}

async function build(name: string | RegExp) {
  await press(name)
  await page.locator('.sketch-dialog').waitFor({ state: 'detached' })
}

/** The programmes of the houses that the saved project holds. */
async function savedHouses(): Promise<HouseProgram[]> {
  const { model } = await savedProject(page)
  return [...model.root.instances.keys()].flatMap((id) => readHouseProgram(model, id) ?? [])
}

async function widenKitchen(width: string) {
  await showLevel('Ground floor')
  await pressRoom(page, 'Kitchen')
  await page.getByLabel('Width (m)').fill(width)
  await page.keyboard.press('Enter')
}

test('draw rooms on two floors, mend what is told, build, move a wall, rebuild in place, undo', async () => {
  await page.getByRole('button', { name: /^Sketch Draw/ }).click()
  await press('Create')
  await press('Start with the living room')
  await drag([0, 0], [6, 5])
  await draw('Kitchen', [6, 0], [10, 5])
  await draw('Bathroom', [3, 5], [6, 8])
  await draw('Entrance', [0, 5], [3, 8])
  await draw('Office', [5, 4], [10, 8]) // over its neighbours
  const fix = page.locator('.sketch-issue[data-severity="error"] .button')
  await fix.first().waitFor()
  while (await fix.count()) {
    const left = await fix.count()
    await fix.first().click()
    await expect.poll(() => fix.count()).not.toBe(left)
  }
  await showLevel('Upper floor')
  await draw('Bedroom', [0, 0], [10, 5])
  await expect.poll(drawnRooms).toEqual(['Bedroom 1', 'Staircase'])
  await app.screenshot('sketch-drawn')
  await build('Build the house')
  const [first, ...others] = await savedHouses()
  expect(others).toEqual([])
  expect(first?.levels.map(({ rooms }) => rooms.length > 1)).toEqual([true, true])

  for (const [step, width] of ['4.5', '5', '5.5'].entries()) {
    await page.locator('.tool-bar').getByRole('button', { name: 'Sketch' }).click()
    if (step === 1) await press('Load the house') // the other times, from the sketch that was kept
    await widenKitchen(width)
    await build(/^Rebuild/)
    const houses = await savedHouses()
    expect(houses.map(({ origin }) => origin)).toEqual([first?.origin])
    const kitchen = houses[0]?.levels[0]?.rooms.find(({ usage }) => usage === 'kitchen')
    expect(kitchen && kitchen.rect[2] - kitchen.rect[0]).toBeCloseTo(Number(width))
  }
  await app.screenshot('sketch-rebuilt')

  const undo = page.getByRole('button', { name: /^Undo/ })
  while (await undo.isEnabled()) await page.keyboard.press('ControlOrMeta+z')
  expect(await savedHouses()).toEqual([])
})

function windowsIn(model: Model) {
  const [house = ''] = houseInstancesIn(model)
  return collectModelWalls(model, model.instance(house).definitionId).flatMap(({ id, name, level }) => {
    const windows = listWallOpenings(model, id).filter(({ kind }) => kind === 'window')
    return windows.map((opening) => ({ id, wall: `${level} ${name}`, opening }))
  })
}

test('opened again, the sketch rebuilds its house, keeps windows that were changed, and names a wall that it can’t keep', async () => {
  const openSketch = () => page.locator('.tool-bar').getByRole('button', { name: 'Sketch' }).click()
  await openSketch()
  await build('Build the house')
  const { file, model, info, instanceIds } = await savedProject(page)
  const altered = model.transact('by hand', () => {
    const windows = ['0 Mur sud', '0 Mur est'].map(
      (place) => windowsIn(model).find(({ wall }) => wall.startsWith(place))!,
    )
    for (const { id, opening } of windows) editOpening(model, id, opening, { width: 0.77 })
    const [house = ''] = houseInstancesIn(model)
    const walls = collectModelWalls(model, model.instance(house).definitionId)
    const { id, m } = walls.find(({ name }) => name.startsWith('Mur ouest'))!
    model.updateInstance(id, { transform: multiplyMat4(translationXYZ(-0.4, 0), m) })
    return windows.map(({ wall }) => wall)
  })
  const editor = JSON.parse(JSON.stringify(info.editor))
  editor.sketch.replace = instanceIds.get(editor.sketch.replace)
  await page.getByRole('button', { name: 'Home' }).click()
  writeFileSync(file, JSON.stringify(writeProjectDocument(model, { ...info, app: 'Tavelin', editor })))
  await page.locator('.project-card').first().click()

  await openSketch()
  await widenKitchen('6.5')
  await press(/^Rebuild/)
  const dialog = page.getByRole('dialog', { name: 'Rebuild the house?' })
  const losses = () => dialog.getByRole('listitem').allTextContents()
  await expect.poll(losses).toEqual(['1 altered wall can’t be kept (West wall)'])
  await app.screenshot('sketch-losses')
  await dialog.getByRole('button', { name: 'Rebuild' }).click()
  await page.locator('.sketch-dialog').waitFor({ state: 'detached' })

  const rebuilt = (await savedProject(page)).model
  expect(houseInstancesIn(rebuilt)).toHaveLength(1)
  const changed = windowsIn(rebuilt).filter(({ opening: { x0, x1 } }) => Math.abs(x1 - x0 - 0.77) < 0.001)
  expect(changed.map(({ wall }) => wall)).toEqual(altered)
})
