/**
 * A generated house leaves through the real export dialog in every format, and programs that others wrote read it
 * back.
 */
import { existsSync, mkdtempSync, readFileSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import path from 'node:path'
import sharp from 'sharp'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { buildHouseModel } from '../src/arch/house/build/buildHouseModel'
import { planHouse } from '../src/arch/house/planner/planHouse'
import { seededBrief } from '../src/arch/house/testing/briefs'
import { flattenModel } from '../src/exchange/write/flatten'
import { Model, ROOT_ID } from '../src/model/document/model'
import { writeProjectDocument } from '../src/model/project/write'
import { launch } from './app'
import { dropFiles } from './dropFiles'
import { isMissing, judge } from './judge'
import { type SignedInApp, startSignedIn } from './signedIn'

const folder = mkdtempSync(path.join(tmpdir(), 'tavelin-exports-'))
const exported = (ending: string) => path.join(folder, `Chalet.${ending}`)
const house = houseOfSolids()
let app: SignedInApp

beforeAll(async () => {
  app = await startSignedIn({ env: { TAVELIN_TEST_EXPORT_DIR: folder } })
  const file = path.join(app.userData, 'house.tavelin')
  writeFileSync(file, JSON.stringify(writeProjectDocument(house, { name: 'Chalet', createdAt: '', app: '' })))
  launch(app.userData, { args: [file] }) // hands the file to the running application
  await app.page.locator('.editor-canvas').waitFor()
  await app.page.getByRole('button', { name: 'Export' }).waitFor()
})
afterAll(() => app?.end())

/** The ground and the way to the garage are sheets, which no printer can print: hidden, they stay out. */
function houseOfSolids(): Model {
  const model = new Model()
  buildHouseModel(model, ROOT_ID, planHouse({ ...seededBrief(3), pool: false }))
  model.transact('', () => {
    for (const { instances } of [...model.definitions.values()]) {
      for (const { id, name, definitionId } of [...instances.values()]) {
        const shown = name || model.def(definitionId).name
        if (/^(Terrain|Rampe)/.test(shown)) model.updateInstance(id, { hidden: true })
      }
    }
  })
  return model
}

async function exportAs(card: string, ending: string, says = `Export complete: Chalet.${ending}`) {
  const { page } = app
  await page.keyboard.press('ControlOrMeta+e')
  const dialog = page.getByRole('dialog', { name: 'Export' })
  await dialog.getByRole('button', { name: card }).click()
  await app.screenshot(`export-${ending}`)
  await dialog.getByRole('button', { name: 'Export', exact: true }).click()
  await page.getByText(says).waitFor()
  await dialog.waitFor({ state: 'detached' })
}

test('the view becomes a picture of the width that was asked for', async () => {
  await exportAs('PNG image', 'png')
  const { width } = await sharp(exported('png')).metadata()
  expect(width).toBe(1920)
})

test('the house is written in every format, with its pictures', async () => {
  await exportAs('OBJ', 'obj')
  await exportAs('glTF', 'glb')
  await exportAs('STL', 'stl')
  await exportAs('Collada', 'dae')
  const pictures = readFileSync(exported('mtl'), 'utf8').match(/^map_Kd .*/gm) ?? []
  expect(pictures.length).toBeGreaterThan(5)
  for (const line of pictures) expect(existsSync(path.join(folder, line.slice(7))), line).toBe(true)
})

test('the plans are written beside it, under their own name', async () => {
  await exportAs('PDF plans', 'pdf', 'Plans exported: ')
  expect(readFileSync(path.join(folder, 'Chalet - Plans.pdf'), 'latin1')).toMatch(/^%PDF-1\.7.*%%EOF\n$/s)
})

test('what went out comes in again, with its pictures', async () => {
  const { page } = app
  const pictures = [...readFileSync(exported('mtl'), 'utf8').matchAll(/^map_Kd (.*)$/gm)].map(
    ([, name]) => name!,
  )
  const files = [exported('obj'), exported('mtl'), ...pictures.map((name) => path.join(folder, name))]
  await dropFiles(page, Object.fromEntries(files.map((file) => [path.basename(file), readFileSync(file)])))
  const dialog = page.getByRole('dialog', { name: 'Import a 3D model' })
  await dialog.getByText('Width × depth × height').waitFor()
  await app.screenshot('import-ready')
  await dialog.getByRole('button', { name: 'Import', exact: true }).click()
  await page.getByText('“Chalet” imported').waitFor()
  await app.screenshot('import-done')
})

test.skipIf(isMissing('assimp'))('assimp reads every format in the size of the model', () => {
  const triangles = flattenModel(house)
  const corners = triangles.flatMap(({ a, b, c }) => [a, b, c])
  const size = (['x', 'y', 'z'] as const).map((axis) => {
    const values = corners.map((corner) => corner[axis])
    return Math.max(...values) - Math.min(...values)
  })
  const [x = 0, y = 0, z = 0] = size
  const sizes = { obj: [x, z, y], glb: [x, z, y], dae: [x, z, y], stl: size.map((metres) => 1000 * metres) }
  for (const [ending, expected] of Object.entries(sizes)) {
    const report = judge('assimp', 'info', exported(ending)).stdout
    const numbers = (label: string) =>
      (new RegExp(`${label} point +\\((.*)\\)`).exec(report)?.[1] ?? '').split(' ').map(Number)
    const most = numbers('Maximum')
    for (const [i, least] of numbers('Minimum').entries()) {
      expect((most[i] ?? 0) - least, ending).toBeCloseTo(expected[i] ?? 0, 2)
    }
    expect(report, ending).toMatch(new RegExp(`Faces: +${triangles.length}\\n`))
  }
})

test.skipIf(isMissing('admesh'))('admesh finds every solid closed and outside out', () => {
  const report = judge('admesh', exported('stl')).stdout
  const count = (label: string) => Number(new RegExp(`${label} +: +(\\d+)`).exec(report)?.[1])
  for (const fault of [
    'Total disconnected facets',
    'Degenerate facets',
    'Facets reversed',
    'Normals fixed',
  ]) {
    expect(count(fault), fault).toBe(0)
  }
})
