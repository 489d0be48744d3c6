/**
 * Houses as people live with them for months: changed by hand, saved and opened again, built anew with a longer
 * room, given a garden, then their plot, then more of its surroundings. After each step the model, the plans, the
 * bill and the ground must agree, and all that was done by hand must still be there.
 */
import { mkdtempSync, readdirSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import path from 'node:path'
import type { Page } from 'playwright-core'
import { PerspectiveCamera, Vector3 } from 'three'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { houseInstancesIn } from '../src/arch/house/readHouse'
import { readHandWork } from '../src/arch/rebuild/handWork'
import { collectModelWalls } from '../src/arch/services/handEdits/modelWalls'
import { listWallOpenings } from '../src/arch/walls/wallOpenings'
import { findDimensionChains } from '../src/drawings/testing/readChains'
import { readPdf } from '../src/drawings/testing/readPdf'
import { multiplyMat4, transformPoint } from '../src/geometry/mat4'
import { vec3 } from '../src/geometry/vec3'
import type { Model } from '../src/model/document/model'
import { gardenElementsIn, groundFaults } from '../src/site/garden/testing/groundFaults'
import { findTerrain } from '../src/site/terrain/lookup'
import { startGeodata } from './geodata/server'
import { pressRoom } from './pressRoom'
import { savedProject } from './savedProject'
import { type SignedInApp, startSignedIn } from './signedIn'

const prints = mkdtempSync(path.join(tmpdir(), 'tavelin-months-'))
let geodata: Awaited<ReturnType<typeof startGeodata>>
let app: SignedInApp
let page: Page

beforeAll(async () => {
  geodata = await startGeodata()
  const env = { TAVELIN_GEODATA_URL: geodata.address, TAVELIN_TEST_EXPORT_DIR: prints }
  app = await startSignedIn({ env })
  page = app.page
})
afterAll(async () => {
  await app?.end()
  await geodata.stop()
})

const press = (name: string | RegExp) => page.getByRole('button', { name, exact: true }).first().click()

function houseIn(model: Model) {
  const [id = ''] = houseInstancesIn(model)
  const { transform, definitionId } = model.instance(id)
  const walls = collectModelWalls(model, definitionId).map((wall) => ({
    ...wall,
    openings: listWallOpenings(model, wall.id),
  }))
  return { id, transform, walls }
}

// ---- What must hold after each step ----

/** What the user did, wherever it stands now. */
function handWork(model: Model): string[] {
  const { walls, parts, items } = readHandWork(model, houseIn(model).id)!
  const openings = walls.flatMap((wall) => wall.openings)
  const sizes = openings.flatMap(({ isChanged, now }) => {
    const size = now ? [now.x1 - now.x0, now.z1 - now.z0].map((value) => value.toFixed(2)) : ['filled in']
    return isChanged ? size.join(' × ') : []
  })
  const changes = [
    ...parts,
    ...walls.flatMap((wall) => wall.parts),
    ...openings.flatMap(({ leaf }) => leaf ?? []),
  ]
  const paints = new Set([
    ...changes.flatMap((change) => change.paints.map(({ to }) => String(to))),
    ...walls.flatMap(({ coats }) => coats.map(({ to }) => to)),
  ])
  const devices = items.map(({ before, now }) => `${before?.kind} ${now ? 'moved' : 'taken away'}`)
  return [...sizes, ...paints, ...devices].sort()
}

/** Openings whose width, and distance to the next one in their wall, no chain of dimensions shows. */
function planFaults(model: Model, pdf: Uint8Array): string[] {
  const chains = readPdf(pdf).flatMap((sheet) =>
    findDimensionChains(sheet).map(({ labels }) => labels.map((label) => Number(label.replace(',', '.')))),
  )
  return houseIn(model).walls.flatMap(({ name, openings }) => {
    if (!name.startsWith('Mur ') || openings.length === 0) return []
    const edges = openings.flatMap(({ x0, x1 }) => [x0, x1]).sort((a, b) => a - b)
    const lengths = edges.slice(1).map((edge, i) => edge - edges[i]!)
    const isShown = [lengths, lengths.toReversed()].some((wanted) =>
      chains.some((chain) =>
        chain.some((_, at) => wanted.every((length, i) => Math.abs(length - chain[at + i]!) < 0.011)),
      ),
    )
    return isShown ? [] : [`${name}: ${lengths.map((length) => length.toFixed(2)).join(' | ')}`]
  })
}

async function print(): Promise<Uint8Array> {
  await press('Export')
  const dialog = page.getByRole('dialog', { name: 'Export' })
  await dialog.getByText('PDF plans').click()
  await dialog.getByRole('button', { name: 'Export', exact: true }).click()
  await dialog.waitFor({ state: 'detached' })
  const [name = ''] = readdirSync(prints)
  const plans = readFileSync(path.join(prints, name))
  rmSync(path.join(prints, name))
  return plans
}

async function agreed(step: string): Promise<Model> {
  const { model } = await savedProject(page)
  const { walls } = houseIn(model)
  const count = (wanted: string) =>
    walls.flatMap(({ openings }) => openings).filter(({ kind }) => kind === wanted).length
  await page.getByRole('tab', { name: 'Take-off' }).click()
  const bill = await page.locator('.side-content').innerText()
  expect({
    step,
    windows: Number(/Windows\s+(\d+)/.exec(bill)?.[1]),
    doors: Number(/Doors\s+(\d+)/.exec(bill)?.[1]),
    plans: planFaults(model, await print()),
    ground: findTerrain(model) ? groundFaults(model) : [],
  }).toEqual({ step, windows: count('window'), doors: count('door'), plans: [], ground: [] })
  return model
}

// ---- What the user does ----

/** A place on a wall that one sees from where a new house is shown. */
interface Spot {
  level: number
  wall: 'Mur sud' | 'Mur est'
  opening?: number // the middle of one, else a place on the wall itself
  along?: number
}

/** Where the places lie in the window. */
async function onScreen(spots: readonly Spot[]): Promise<[number, number][]> {
  const { model, info } = await savedProject(page)
  const { transform, walls } = houseIn(model)
  const { position, target } = (info.editor as { camera: Record<'position' | 'target', number[]> }).camera
  const box = (await page.locator('.editor-canvas').boundingBox())!
  const camera = new PerspectiveCamera(35, box.width / box.height, 0.05, 5000)
  camera.up.set(0, 0, 1)
  camera.position.fromArray(position)
  camera.lookAt(new Vector3().fromArray(target))
  camera.updateMatrixWorld()
  return spots.map(({ level, wall: name, opening, along = 0 }) => {
    const wall = walls.find((other) => other.level === level && other.name.startsWith(name))!
    const { x0, x1, z0, z1 } = wall.openings[opening ?? -1] ?? { x0: along, x1: along, z0: 0.4, z1: 0.8 }
    const middle = vec3((x0 + x1) / 2, 0, (z0 + z1) / 2)
    const { x, y } = new Vector3()
      .copy(transformPoint(multiplyMat4(transform, wall.m), middle))
      .project(camera)
    return [box.x + ((x + 1) / 2) * box.width, box.y + ((1 - y) / 2) * box.height]
  })
}

async function ask(request: string) {
  const count = await page.locator('.ai-exchange').count()
  await page.getByLabel('Request for the AI').fill(request)
  await page.keyboard.press('Enter')
  await page.locator('.ai-exchange').nth(count).locator('.ai-answer').waitFor()
  await page.keyboard.press('Escape')
  await page.keyboard.press('Escape')
}

async function takeOutSocket() {
  await page.getByRole('tab', { name: 'Outliner' }).click()
  const socket = page.locator('.outliner').getByRole('button', { name: /^Socket / })
  const list = page.locator('.side-content')
  for (let top = 0; (await socket.count()) === 0; top += 600)
    await list.evaluate((e, y) => e.scrollTo(0, y), top)
  await socket.first().click()
  await page.keyboard.press('Delete')
}

async function lengthenRoom(name: string) {
  const [[x, y] = [0, 0]] = await onScreen([{ level: 0, wall: 'Mur sud', along: 0.3 }])
  await page.keyboard.press('Space')
  await page.mouse.click(x, y)
  await page
    .locator('.tool-bar')
    .getByRole('button', { name: /^Sketch/ })
    .click()
  await press('Load the house')
  await pressRoom(page, name)
  const width = page.getByLabel('Width (m)')
  await width.fill(String(Number(await width.inputValue()) + 0.85))
  await page.keyboard.press('Enter')
  await press(/^Rebuild/)
  await page.locator('.sketch-dialog').waitFor({ state: 'detached' }) // nothing is lost, so nothing is asked
}

async function chooseTerrain(surroundings: string) {
  await page
    .locator('.tool-bar')
    .getByRole('button', { name: /^Real terrain/ })
    .click()
  const picker = page.getByRole('dialog', { name: 'Real terrain' })
  if (surroundings === '20 m') {
    await picker
      .getByRole('textbox', { name: 'Address, town or coordinates' })
      .fill('12 rue des Lilas Toulouse')
    await picker.locator('.terrain-result').first().click()
  }
  await picker.locator('.terrain-parcel').waitFor()
  await picker.getByText(surroundings, { exact: true }).click()
  await picker.getByRole('button', { name: 'Build the terrain' }).click()
  await picker.waitFor({ state: 'detached' })
}

const HOUSES = {
  'Single storey': {
    longer: 'Office',
    changes: [
      { level: 0, wall: 'Mur sud', opening: 2, request: '30 cm wider' },
      { level: 0, wall: 'Mur sud', opening: 2, request: 'move it 15 cm to the right' },
      { level: 0, wall: 'Mur sud', opening: 1, request: 'remove it' },
      { level: 0, wall: 'Mur sud', opening: 0, request: 'paint it red' },
      { level: 0, wall: 'Mur est', opening: 0, request: '25 cm wider' },
      { level: 0, wall: 'Mur est', along: 4, request: 'add a window 80 x 95 at 1 m from the floor' },
      { level: 0, wall: 'Mur est', along: 0.6, request: 'paint this wall green' },
    ],
  },
  'Two storeys': {
    longer: 'Living room',
    changes: [
      { level: 1, wall: 'Mur sud', opening: 0, request: '30 cm wider' },
      { level: 1, wall: 'Mur sud', opening: 0, request: 'move it 15 cm to the right' },
      { level: 0, wall: 'Mur sud', opening: 1, request: 'remove it' },
      { level: 1, wall: 'Mur sud', opening: 1, request: 'paint it red' },
      { level: 0, wall: 'Mur est', opening: 0, request: '25 cm wider' },
      { level: 1, wall: 'Mur est', along: 4, request: 'add a window 80 x 95 at 1 m from the floor' },
      { level: 1, wall: 'Mur est', along: 0.6, request: 'paint this wall green' },
    ],
  },
} satisfies Record<string, { longer: string; changes: (Spot & { request: string })[] }>
/** Each house has a test file of its own, so that they live side by side. */
export function testMonths(storeys: keyof typeof HOUSES) {
  const { longer, changes } = HOUSES[storeys]
  test(`${storeys}: what was changed by hand stays through months of work, on paper and in the bill too`, {
    timeout: 400_000,
  }, async () => {
    await page.keyboard.press('Control+n')
    await press(/^New house/)
    await press(storeys)
    await press('Build the house')
    await press('Expert')
    await page.getByRole('tab', { name: 'Info' }).click()
    await press('Electrics and plumbing')
    await page.getByText('X-ray view turned on').first().waitFor()
    await page.keyboard.press('x')
    const places = await onScreen(changes)
    for (const [i, { request }] of changes.entries()) {
      await page.keyboard.press('i')
      await page.mouse.click(...places[i]!)
      await ask(request)
    }
    for (const key of ['z', 'z', 'Shift+z', 'Shift+z']) await page.keyboard.press(`Control+${key}`)
    await takeOutSocket()
    const changed = await agreed('changed by hand')
    const work = handWork(changed)
    expect(work).toHaveLength(changes.length) // one was changed twice, and a socket has gone
    await app.screenshot(`months-${changes[0]!.level}-changed`)

    await press('Home')
    await page.locator('.project-card').first().click()
    expect(handWork(await agreed('opened again'))).toEqual(work)
    await lengthenRoom(longer)
    expect(handWork(await agreed('built anew'))).toEqual(work)

    await page.keyboard.press('Control+k')
    await ask('Create a garden with a hedge')
    const planted = await agreed('with a garden')
    const garden = (model: Model) => {
      const [x, y] = houseIn(model).transform.slice(12) as [number, number]
      return gardenElementsIn(model).map(({ name, transform }) => [
        name,
        transform[12] - x,
        transform[13] - y,
      ])
    }
    const kinds = (model: Model) =>
      [...new Set(gardenElementsIn(model).map(({ name }) => name.replace(/ \d+$/, '')))].sort()
    let onPlot: ReturnType<typeof garden> | null = null
    for (const surroundings of ['20 m', '40 m']) {
      await chooseTerrain(surroundings)
      const model = await agreed(`on its plot, with ${surroundings} around it`)
      expect(handWork(model)).toEqual(work)
      expect(kinds(model)).toEqual(kinds(planted)) // the plot is smaller, and the garden comes within it
      onPlot ??= garden(model)
      expect(garden(model)).toEqual(onPlot)
    }
    await app.screenshot(`months-${changes[0]!.level}-plot`)
  })
}
