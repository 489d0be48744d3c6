/** From an address to a house on its real ground, in the running application, with made-up public services. */
import { writeFileSync } from 'node:fs'
import path from 'node:path'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { Model } from '../src/model/document/model'
import { writeProjectDocument } from '../src/model/project/write'
import { launch } from './app'
import { startGeodata } from './geodata/server'
import { type Faults, startFaults } from './serviceFaults'
import { type SignedInApp, startSignedIn } from './signedIn'

let app: SignedInApp
let services: Faults
let geodata: Awaited<ReturnType<typeof startGeodata>>

beforeAll(async () => {
  geodata = await startGeodata()
  services = await startFaults(geodata.address)
  app = await startSignedIn({ env: { TAVELIN_GEODATA_URL: services.address } })
})
afterAll(async () => {
  await app?.end()
  await services.close()
  await geodata.stop()
})

const press = (name: string | RegExp) => app.page.getByRole('button', { name, exact: true }).first().click()
const says = (text: string | RegExp) => app.page.getByText(text).first().waitFor()
const picker = () => app.page.getByRole('dialog', { name: 'Real terrain' })
const chosen = () => picker().locator('.terrain-parcel')

async function findAddress(address: string) {
  await picker().getByRole('textbox', { name: 'Address, town or coordinates' }).fill(address)
  await picker().locator('.terrain-result').first().click()
}

/** The plot beside the one in the middle of the map. */
async function clickNeighbour() {
  await picker().getByText('Click one or more plots').waitFor()
  const map = await picker().locator('.parcel-map-canvas').boundingBox()
  if (map) await app.page.mouse.click(map.x + map.width / 2 + 100, map.y + map.height / 2 + 80)
}

test('the user finds an address, picks two plots and builds a house on them', async () => {
  const { page } = app
  await page.getByText('Your plot: cadastre').click()
  await press('Create')
  await findAddress('12 rue des Lilas Toulouse')
  await expect.poll(() => chosen().count()).toBe(1)
  await clickNeighbour()
  await expect.poll(() => chosen().count()).toBe(2)
  await app.screenshot('plot-picker')
  await picker().getByRole('button', { name: 'Build the terrain' }).click()
  await says(/Real terrain created · .* · \d+ existing buildings/)
  await picker().waitFor({ state: 'detached' })

  await press('New house')
  await press('Build the house')
  await says(/“House” built · /)
  await app.screenshot('plot-house')
})

test('answers that come late change neither a newer choice nor another project', async () => {
  const { page } = app
  await press('Real terrain')
  services.next('GET /apicarto.ign.fr', { delayMs: 1500 })
  await findAddress('3 rue des Lilas Bordeaux')
  await findAddress('3 rue des Lilas Nantes')
  await chosen().getByText('Nantes').waitFor()
  await new Promise((done) => setTimeout(done, 1700))
  expect(await chosen().allTextContents()).toEqual([expect.stringContaining('Nantes')])

  const build = () => picker().getByRole('button', { name: 'Build the terrain' }).click()
  services.next('POST /data.geopf.fr/altimetrie', { delayMs: 1500 }, 99)
  await build()
  await page.getByRole('progressbar').waitFor()
  await page.keyboard.press('Escape')
  await says('Build cancelled: nothing was added to the project.')

  await build()
  await page.getByRole('progressbar').waitFor()
  const other = path.join(app.userData, 'Other.tavelin')
  const empty = writeProjectDocument(new Model(), { name: 'Other', createdAt: '', app: '' })
  writeFileSync(other, JSON.stringify(empty))
  launch(app.userData, { args: [other] }) // hands the file to the running application
  await page.getByRole('progressbar').waitFor({ state: 'detached' })
  await new Promise((done) => setTimeout(done, 1700))
  await page.keyboard.press('Escape')
  await says('0 faces · 0 objects')
})
