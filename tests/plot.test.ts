/** From an address to a house on its real ground, in the running application, with made-up public services. */
import { mkdirSync, writeFileSync } from 'node:fs'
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

/** What the project holds, in the words of the window. */
async function project() {
  const counts = await app.page.getByText(/^[\d,]+ faces? · /).textContent()
  const panel = app.page.locator('.terrain-panel')
  return [counts, (await panel.count()) ? await panel.innerText() : 'no terrain']
}

test('a house stands on its real plot: each step can be taken back, and all is there after reopening', async () => {
  const { page } = app
  await page.getByText('Your plot: cadastre').click()
  await press('Create')
  await findAddress('12 rue des Lilas Toulouse')
  await expect.poll(() => chosen().count()).toBe(1)
  await clickNeighbour()
  await expect.poll(() => chosen().count()).toBe(2)
  await app.screenshot('plot-picker')

  const steps = [await project()]
  const step = async (does: () => Promise<void>, told: RegExp) => {
    await does()
    await says(told)
    await page.keyboard.press('Escape') // what was built is selected
    steps.push(await project())
  }
  await step(
    () => picker().getByRole('button', { name: 'Build the terrain' }).click(),
    /Real terrain created · .* · \d+ existing buildings/,
  )
  await step(async () => {
    await press('New house')
    await press('Build the house')
  }, /“House” built · Graded platform/)
  await step(() => press('On a plinth'), /Siting: on a plinth .* 1 house reset/)
  await step(() => press('Terraced platform'), /Siting: terraced platform .* 1 house reset/)
  await step(async () => {
    await press('Under a house')
    await page.locator('.terrain-panel').getByRole('button', { name: 'Dig', exact: true }).click()
  }, /Basement .* dug/)
  await app.screenshot('plot-cellar')

  const [last, ...before] = steps.reverse()
  for (const state of before) {
    await page.keyboard.press('ControlOrMeta+z')
    await expect.poll(project).toEqual(state)
  }
  for (const _ of before) await page.keyboard.press('ControlOrMeta+Shift+z')
  await expect.poll(project).toEqual(last)
  await page.keyboard.press('ControlOrMeta+s')
  await says(/^Saved$/)
  await press('Home')
  await page.locator('.project-card').getByText('My plot').click()
  await expect.poll(project).toEqual(last)
  await press('On a plinth') // the platform is still that of its house
  await says(/Siting: on a plinth .* 1 house reset/)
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

test('an outline comes from a file; without internet the picker says so, and the map comes back with it', async () => {
  const { page } = app
  const documents = path.join(app.userData, 'home', 'Documents')
  mkdirSync(documents, { recursive: true })
  const corners = '1.4442,43.6045 1.4447,43.6045 1.4447,43.6049 1.4442,43.6049'
  const outline = `<LinearRing><coordinates>${corners}</coordinates></LinearRing>`
  const placemark = `<Placemark><name>Meadow</name><Polygon>${outline}</Polygon></Placemark>`
  writeFileSync(path.join(documents, 'meadow.kml'), `<kml><Document>${placemark}</Document></kml>`)

  await press('Real terrain')
  const importFile = () => picker().getByRole('button', { name: 'Google Earth (KML)' }).click()
  await importFile()
  await page.getByText('meadow.kml').waitFor()
  await page.keyboard.press('Escape')
  await page.getByText('meadow.kml').waitFor({ state: 'detached' })
  await importFile() // the picker is still there
  await page.getByText('meadow.kml').dblclick()
  await chosen().getByText('Meadow').waitFor()

  await page.context().setOffline(true)
  await picker().getByText('Map', { exact: true }).click()
  await says('Map unavailable: no internet connection.')
  await page.context().setOffline(false)
  await page.getByText('Map unavailable').waitFor({ state: 'detached' })
  await picker().getByRole('button', { name: 'Build the terrain' }).click()
  await says(/Real terrain created · /)
})
