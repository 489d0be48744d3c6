/**
 * One user, two computers, one cloud copy: what each of them sees when the two have gone different ways.
 * The first speaks French, the second English.
 */
import { mkdtempSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Locator, Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { type RunningService, startService } from '../localService/server'
import { type SignedInApp, startSignedIn } from './signedIn'

const NAME = 'Maison du lac'

let service: RunningService
let first: SignedInApp
let second: SignedInApp

beforeAll(async () => {
  // A new temporary folder for each run, so the cloud starts empty.
  service = await startService({ folder: mkdtempSync(join(tmpdir(), 'tavelin-cloud-')) })
  const serviceAddress = service.address
  first = await startSignedIn({ serviceAddress, language: 'fr' })
  second = await startSignedIn({ serviceAddress, language: 'en' })
})
afterAll(async () => {
  // The question marks matter when `beforeAll` stopped halfway and some of these were not set.
  // Both apps end before the service that they talk to.
  await Promise.all([first?.end(), second?.end()])
  await service?.close()
})

const press = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true }).click()
/**
 * A text may stand in several places at once, and Playwright refuses to wait on an ambiguous
 * match, hence `first`.
 */
const said = (page: Page, text: string | RegExp) => page.getByText(text).first().waitFor()
const question = (page: Page, text: string | RegExp) =>
  page.getByRole('alertdialog', { name: text }).waitFor()

/** One more rectangle on the ground, saved; an upload follows by itself a few seconds later. */
async function drawAndSave(page: Page, at: number) {
  // `at` is a share of the canvas width: on a canvas 1000 wide that starts at 0, 0.4 puts the
  // corners at x 400 and 440. Calls in this test use different shares, so that the rectangles
  // start in different places.
  const box = await page.locator('.editor-canvas').boundingBox()
  if (!box) throw new Error('The 3D view does not show')
  await page.getByRole('button', { name: /^(Annuler|Undo)/ }).waitFor()
  await page.waitForTimeout(600) // the second press of a double-click on a card draws nothing
  await page.locator('.editor-loading').waitFor({ state: 'detached' })
  await page.keyboard.press('r')
  // Two clicks, 40 pixels apart both ways, set opposite corners of the rectangle.
  for (const step of [0, 40]) {
    const [x, y] = [box.x + box.width * at + step, box.y + box.height * 0.6 + step]
    // Starting 3 pixels off makes the pointer really travel to the point before it is pressed.
    await page.mouse.move(x - 3, y - 3)
    await page.mouse.move(x, y)
    await page.mouse.down()
    await page.mouse.up()
  }
  // The mark has to appear before the save. Otherwise the wait for it to go away, below, could
  // succeed before the drawing had counted as a change.
  await said(page, /● (Modifié|Modified)/)
  await page.keyboard.press('ControlOrMeta+s')
  await page.getByText(/● (Modifié|Modified)/).waitFor({ state: 'detached' })
}

async function cardMenu(list: Page | Locator, project: string, item: string) {
  // `hasText` also matches part of a text, so "Maison du lac" finds the card of "Maison du lac
  // (cloud)" too. Callers pass a narrower `list` when both may be present.
  const card = list.locator('.project-card', { hasText: project }).first()
  // by keyboard: the menu closes when cards that arrive late push it away from under the pointer
  await card.getByRole('button', { name: 'Actions' }).press('Enter')
  await card.getByRole('menuitem', { name: item }).press('Enter')
}

/** As when the user comes back from another window. */
const lookAgain = (page: Page) => page.evaluate(() => window.dispatchEvent(new Event('focus')))

/**
 * The upload time serves as the version, and null means that the cloud holds no copy. Reading the
 * first item is enough as long as this user has one project there.
 */
async function cloudVersion(page: Page) {
  const answer = await page.evaluate(() => window.tavelin?.cloud.list())
  // A failed list must not pass for an empty cloud, which null stands for.
  if (!answer?.ok) throw new Error(`No list of cloud copies: ${JSON.stringify(answer)}`)
  return answer.data.items[0]?.uploadedAt ?? null
}

/** Uploads follow a save by themselves, after a few seconds. */
async function nextCloudVersion(page: Page, former: string | null) {
  // The poll checks the value but does not return it, so it is read once more afterwards.
  await expect.poll(() => cloudVersion(page), { timeout: 60_000, interval: 200 }).not.toBe(former)
  return cloudVersion(page)
}

/** How many faces each project holds, by the name of its file. */
const facesOnDisk = (page: Page) =>
  page.evaluate(async () => {
    const { projects } = window.tavelin ?? (undefined as never)
    const list = await projects.list()
    const counts: Record<string, number> = {}
    for (const { path } of list.ok ? list.data : []) {
      // A file that cannot be read counts as 0 faces instead of stopping the count.
      const file = await projects.read(path)
      const { definitions } = (file.ok ? file.data : {}) as { definitions?: { f?: unknown[] }[] }
      // Splitting on both kinds of slash gives the file name on Windows as well. Faces are counted
      // in the first definition.
      counts[path.split(/[\\/]/).at(-1) ?? ''] = definitions?.[0]?.f?.length ?? 0
    }
    return counts
  })

test('both versions survive a conflict, and each user chooses in words of their own', async () => {
  const [here, there] = [first.page, second.page]
  await here.getByText('Projet vierge').click()
  await here.getByLabel('Nom du projet').fill(NAME)
  await press(here, 'Créer')
  await drawAndSave(here, 0.4)
  await press(here, 'Accueil')
  await cardMenu(here, NAME, 'Envoyer dans le cloud')
  await said(here, `« ${NAME} » est dans le cloud`)
  await first.screenshot('cloud-sent')

  // Read before the other computer draws, as the point from which `nextCloudVersion` notices the
  // change.
  const sent = await cloudVersion(here)
  await lookAgain(there)
  await there.getByRole('button', { name: NAME }).click()
  await drawAndSave(there, 0.5)
  const changedThere = await nextCloudVersion(here, sent)

  // saved without knowing of it: the upload that follows finds the other version
  await here.getByRole('button', { name: NAME }).first().click()
  await drawAndSave(here, 0.3)
  await question(here, `« ${NAME} » a été modifié dans le cloud depuis un autre ordinateur.`)
  await first.screenshot('cloud-conflict-fr')
  // While the question is open, the cloud still has the version from the other computer: nothing
  // has been overwritten yet.
  expect(await cloudVersion(here)).toBe(changedThere)
  await press(here, 'Récupérer la version du cloud')
  await question(here, 'Version du cloud récupérée')
  await first.screenshot('cloud-retrieved-fr')
  await press(here, 'L’ouvrir')
  // `drawAndSave` is content with an Undo button in whatever state, which the former document
  // would offer too. A disabled one shows that the retrieved version has taken its place.
  await here.getByRole('button', { name: /^Annuler/, disabled: true }).waitFor() // a document just opened
  await drawAndSave(here, 0.6)
  const changedHere = await nextCloudVersion(here, changedThere)
  // The local file has the rectangles drawn at 0.4 and 0.3. The retrieved one has those at 0.4 and
  // 0.5 from the cloud, and 0.6 drawn since.
  expect(await facesOnDisk(here)).toEqual({ [`${NAME}.tavelin`]: 2, [`${NAME} (cloud).tavelin`]: 3 })

  await drawAndSave(there, 0.7)
  await question(there, `“${NAME}” was changed in the cloud on another computer.`)
  await second.screenshot('cloud-conflict-en')
  await press(there, 'Overwrite the cloud')
  // The overwriting has to reach the cloud before the other computer deletes the copy below.
  await nextCloudVersion(there, changedHere)

  await press(here, 'Accueil')
  await here.getByRole('button', { name: `${NAME} (cloud)` }).waitFor()
  await first.screenshot('cloud-both-fr')
  await here.locator('.projects-block', { hasText: 'Dans le cloud' }).last().getByText(NAME).waitFor()
  // The last block is the one for the cloud, where the menu offers to delete the cloud copy and
  // not the local file.
  await cardMenu(here.locator('.projects-block').last(), NAME, 'Supprimer du cloud')
  await here.getByRole('dialog').getByRole('button', { name: 'Supprimer du cloud' }).click()
  await said(here, 'Projet supprimé du cloud')
  await press(there, 'Home')
  await cardMenu(there.locator('.projects-block').first(), NAME, 'Update in the cloud')
  await question(there, `“${NAME}” was deleted from the cloud on another computer.`)
  await second.screenshot('cloud-removed-en')
  await press(there, 'Stop sending it')
  await said(there, `“${NAME}” is no longer sent to the cloud.`)
  // Null shows that declining the update did not send the project again.
  expect(await cloudVersion(there)).toBeNull()
  // The local file outlives the deletion in the cloud, with the rectangles drawn at 0.4, 0.5 and
  // 0.7.
  expect(await facesOnDisk(there)).toEqual({ [`${NAME}.tavelin`]: 3 })
})
