/** A generated house gets its services in the real window, and its take-off becomes a file for spreadsheets. */
import { mkdtempSync, readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import path from 'node:path'
import { expect, test } from 'vitest'
import { buildHouseModel } from '../src/arch/house/build/buildHouseModel'
import { planHouse } from '../src/arch/house/planner/planHouse'
import { Model, ROOT_ID } from '../src/model/document/model'
import { writeProjectDocument } from '../src/model/project/write'
import { launch } from './app'
import { startSignedIn } from './signedIn'

test('select a house, equip it, see its networks, save its take-off', async () => {
  const folder = mkdtempSync(path.join(tmpdir(), 'tavelin-take-off-'))
  const app = await startSignedIn({ language: 'fr', env: { TAVELIN_TEST_EXPORT_DIR: folder } })
  const { page } = app
  const press = (name: string) => page.getByRole('button', { name, exact: true }).click()
  const project = path.join(app.userData, 'Villa.tavelin')
  writeFileSync(project, houseProject())
  launch(app.userData, { args: [project] }) // hands the file to the running application

  await press('Expert')
  await page.keyboard.press('ControlOrMeta+a')
  await press('Électricité et plomberie')
  await page.getByText('Vue transparente activée').waitFor()
  await app.screenshot('house-services')

  await page.getByRole('tab', { name: 'Métré' }).click()
  await press('Exporter CSV')
  const file = 'Villa — métré.csv'
  await expect.poll(() => readdirSync(folder)).toEqual([file])
  const text = readFileSync(path.join(folder, file), 'utf8')
  expect(text).toMatch(/\r\nEau froide;[1-9]\d*,\d\d\r\n/)
  expect(text).toContain('\r\nPlomberie / sanitaire;Chauffe-eau;u;1\r\n')
  expect(text).toContain('\r\nNote de calcul;Repère;')
  await app.end()
})

function houseProject(): string {
  const model = new Model()
  buildHouseModel(model, ROOT_ID, planHouse({ area: 90, levels: 1 }))
  return JSON.stringify(writeProjectDocument(model, { name: 'Villa', createdAt: '', app: '' }))
}
