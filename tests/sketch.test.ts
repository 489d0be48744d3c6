/** A house drawn as rooms in the real window, built, drawn further in its place, and taken back. */
import { readFileSync } from 'node:fs'
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { readHouseProgram } from '../src/arch/house/readHouse'
import type { HouseProgram } from '../src/arch/house/records'
import { readProjectDocument } from '../src/model/project/read'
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
  await page.keyboard.press('Control+s')
  await page.getByText('● Modified').waitFor({ state: 'detached' })
  const answer = await page.evaluate(() => window.tavelin?.projects.list())
  const file = answer?.ok && answer.data[0]?.path
  const { model } = readProjectDocument(JSON.parse(readFileSync(file || '', 'utf8')))
  return [...model.root.instances.keys()].flatMap((id) => readHouseProgram(model, id) ?? [])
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
    await showLevel('Ground floor')
    const label = await page.locator('.sketch-label-name', { hasText: 'Kitchen' }).boundingBox()
    await page.mouse.click((label?.x ?? 0) + 5, (label?.y ?? 0) + 5)
    await page.getByLabel('Width (m)').fill(width)
    await page.keyboard.press('Enter')
    await build(/^Rebuild/)
    const houses = await savedHouses()
    expect(houses.map(({ origin }) => origin)).toEqual([first?.origin])
    const kitchen = houses[0]?.levels[0]?.rooms.find(({ usage }) => usage === 'kitchen')
    expect(kitchen && kitchen.rect[2] - kitchen.rect[0]).toBeCloseTo(Number(width))
  }
  await app.screenshot('sketch-rebuilt')

  const undo = page.getByRole('button', { name: /^Undo/ })
  while (await undo.isEnabled()) await page.keyboard.press('Control+z')
  expect(await savedHouses()).toEqual([])
})
